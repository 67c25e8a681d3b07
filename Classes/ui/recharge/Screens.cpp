#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/recharge/RechargeView.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openRecharge() {
    visibleAll();  // it is built anew each time
    open(HomeSlot::rechargeView);
}

void addRechargeScreens() {
    GameSceneControl::screenClasses()
        .add<RechargeView>("RechargeView")
        .add<RechargeItemList>("RechargeItemList")
        .add<RechargeItemCell>("RechargeItemCell");
}
