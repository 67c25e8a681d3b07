#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/store/StoreHeroCardAnimationView.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openStore(int view) {
    setView(view);
    open(HomeSlot::storeMainView);
}

void HomeScene::showSoluCardAnimationView1(gameobject::UserHero* hero) {
    openFor(HomeSlot::cardAnimationView, hero);
}

void addStoreScreens() {
    GameSceneControl::screenClasses().add<StoreHeroCardAnimationView>("StoreHeroCardAnimationView");
}
