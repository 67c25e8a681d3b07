#include "Classes/ui/main/HomeScene.h"

void HomeScene::openFormation2() {
    open(HomeSlot::formationView);
}
