#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/talk/TalkCell.h"
#include "Classes/ui/talk/TalkSystem.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openTalkView() {
    if (const auto panel = cast<TalkSystem>(open(HomeSlot::talkView))) panel->openTalk();
}

void addTalkScreens() {
    GameSceneControl::screenClasses()
        .add<TalkSystem>("TalkSystem")
        .add<TalkPanel>("TalkPanel")
        .add<TalkCell>("TalkCell");
}
