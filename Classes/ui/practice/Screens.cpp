#include "Classes/GameSceneControl.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/practice/EctypeView.h"

namespace {

void leadBackFromFightTo(int place) {
    GameSceneControl::getInstance().setIsPVP(place);
}

}  // namespace

void HomeScene::openPracticeView() {
    open(HomeSlot::practiceView);
}

void HomeScene::openPVPView() {
    leadBackFromFightTo(returnto::map);
    open(HomeSlot::pvpView);
}

void HomeScene::openTowerView() {
    leadBackFromFightTo(returnto::map);
    open(HomeSlot::towerView);
}

void HomeScene::openSeaView() {
    open(HomeSlot::seaView);
}

void HomeScene::openEctypeView(const gameobject::ActivityEctypal* ectypal) {
    if (openAs<EctypeView>(HomeSlot::ectypeView, [=](auto& view) { view.setActivityEctypal(ectypal); }))
        leadBackFromFightTo(returnto::map);
}

void HomeScene::openBaokuView() {
    open(HomeSlot::baokuView);
}

void HomeScene::openBaokuEctype() {
    if (open(HomeSlot::baokuEctype)) leadBackFromFightTo(returnto::map);
}

void HomeScene::openWelkinView() {
    open(HomeSlot::welkinView);
}
