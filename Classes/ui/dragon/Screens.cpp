#include "Classes/ui/dragon/Dragon.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openDragon() {
    open(HomeSlot::dragonView);
}

void addDragonScreens() {
    GameSceneControl::screenClasses().add<Dragon>("Dragon");
}
