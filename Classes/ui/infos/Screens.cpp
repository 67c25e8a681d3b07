#include "Classes/ui/main/HomeScene.h"

void HomeScene::openInfosList() {
    open(HomeSlot::infosList);
}
