#include "Classes/ui/main/HomeScene.h"

void HomeScene::openTuJian() {
    open(HomeSlot::iconShow);
}
