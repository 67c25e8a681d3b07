#include "Classes/control/Screens.h"

#include "Classes/control/WelkinControl.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/practice/BaokuEctype.h"
#include "Classes/ui/practice/BaokuView.h"
#include "Classes/ui/practice/EctypeView.h"
#include "Classes/ui/practice/PVPBoxes.h"
#include "Classes/ui/practice/PVPRewardView.h"
#include "Classes/ui/practice/PVPView.h"
#include "Classes/ui/practice/PracticeView.h"
#include "Classes/ui/practice/RankCells.h"
#include "Classes/ui/practice/SeaView.h"
#include "Classes/ui/practice/TowerItemCell.h"
#include "Classes/ui/practice/TowerRankView.h"
#include "Classes/ui/practice/TowerView.h"
#include "Classes/ui/practice/WelkinView.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

void leadBackFromFightTo(int place) {
    GameSceneControl::getInstance().setIsPVP(place);
}

// Null when the player has gone back to the team before the answer came: he is left there.
HomeScene* whereAwaited() {
    HomeScene* home = HomeScene::getInstance();
    return home && !home->screen(HomeSlot::heroCardTeam) ? home : nullptr;
}

// From answers to pages.
struct Modes : Shows<control::PracticeScreens> {
    void openPVPView() override {
        HomeScene* home = HomeScene::getInstance();
        const auto* menu = home ? home->screen<PracticeView>() : nullptr;
        // Else the arena itself has asked. It may be closed by now, and stays so.
        if (menu && menu->awaitsArena()) home->openPVPView();
    }
    void openWelkinView() override {
        if (HomeScene* home = whereAwaited()) home->openWelkinView();
    }
    void openBaokuView() override {
        if (HomeScene* home = whereAwaited()) home->openBaokuView();
    }
};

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

// Today's boss must be known first; the answer opens the page.
void HomeScene::openWelkinView() {
    if (screen(HomeSlot::welkinView) || control::WelkinControl::isOpen())
        open(HomeSlot::welkinView);
    else
        control::WelkinControl::shareWelkinControl().ask("stir.todayOpen");
}

void addPracticeScreens() {
    GameSceneControl::screenClasses()
        .add<PracticeView>("PracticeView")
        .add<TowerView>("TowerView")
        .add<TowerItemCell>("TowerItemCell")
        .add<TowerRankView>("TowerRankView")
        .add<TowerRankItemCell>("TowerRankItemCell")
        .add<PVPView>("PVPView")
        .add<PVPRankView>("PVPRankView")
        .add<PVPInfoItemCell>("PVPInfoItemCell")
        .add<PVPAwardView>("PVPAwardView")
        .add<PVPInfoOpponent>("PVPInfoOpponent")
        .add<PVPRewardView>("PVPRewardView")
        .add<PVPRewardCell>("PVPRewardCell")
        .add<SeaView>("SeaView")
        .add<EctypeView>("EctypeView")
        .add<BaokuView>("BaokuView")
        .add<BaokuEctype>("BaokuEctype")
        .add<BaokuItem>("BaokuItem")
        .add<WelkinView>("WelkinView")
        .add<WelkinInfoView>("WelkinInfoView");
    static Modes modes;
}
