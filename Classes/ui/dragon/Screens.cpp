#include "Classes/ui/main/HomeScene.h"

void HomeScene::openDragon() {
    open(HomeSlot::dragonView);
}
