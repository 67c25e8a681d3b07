#include "Classes/ui/main/HomeScene.h"

void HomeScene::openTalkView() {
    open(HomeSlot::talkView);
}
