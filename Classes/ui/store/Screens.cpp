#include "Classes/ui/main/HomeScene.h"

void HomeScene::openStore(int view) {
    setView(view);
    open(HomeSlot::storeMainView);
}

void HomeScene::openRecharge() {
    if (!has(HomeSlot::rechargeView)) return;
    visibleAll();  // it is built anew each time
    open(HomeSlot::rechargeView);
}
