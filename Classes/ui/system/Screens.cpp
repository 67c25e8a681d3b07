#include "Classes/ui/main/HomeScene.h"

void HomeScene::openSystemView() {
    open(HomeSlot::systemView);
}

void HomeScene::openSys() {
    openSystemView();
}
