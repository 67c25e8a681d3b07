#include "Classes/ui/main/HomeScreen.h"

#include "Classes/ui/Order.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"

void HomeScreen::onEnter() {
    constexpr float tickSeconds = 1;
    Layer::onEnter();
    schedule(&HomeScreen::timeUpdate, tickSeconds);
}

void HomeScreen::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Cancel(HomeScene::getInstance(), &HomeScene::openHeroCardTeamMenu, "");
}

bool HomePage::init() {
    if (!HomeScreen::init()) return false;
    setTouchPriority(order::page, true);
    setTouchEnabled(true);
    return true;
}

bool HomePopUp::init() {
    if (!HomeScreen::init()) return false;
    setTouchPriority(order::menu, true);
    setTouchEnabled(true);
    return true;
}

void HomePage::onEnter() {
    HomeScreen::onEnter();
    MainMenuLayer::getInstance()._colorPartLayer->setVisible(true);
}

void HomeScreen::opened() {
    SequencePlayer::of(this)->onEnd(nullptr);
    begun();
}

void HomeScreen::leave(bool playing) {
    _isClosing = true;
    closing();
    SequencePlayer* player = SequencePlayer::of(this);
    if (!player || !playing) return close();
    player->onEnd({this, &HomeScreen::left});
    player->run("close");
}

void HomeScreen::left() {
    SequencePlayer::of(this)->onEnd(nullptr);
    close();
}
