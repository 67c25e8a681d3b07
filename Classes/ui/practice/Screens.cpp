#include "Classes/control/Screens.h"

#include "Classes/control/DungeonControls.h"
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

// From answers to pages.
struct Modes : Shows<control::PracticeScreens> {
    void openPVPView() override {
        HomeScene* home = HomeScene::awaiting(HomeSlot::pvpView);
        // An open arena has asked for itself.
        if (home && !home->screen(HomeSlot::pvpView)) home->openPVPView();
    }
    void openWelkinView() override {
        if (HomeScene* home = HomeScene::awaiting(HomeSlot::welkinView)) home->openWelkinView();
    }
    void openBaokuView() override {
        if (HomeScene* home = HomeScene::awaiting(HomeSlot::baokuView)) home->openBaokuView();
    }
};

}  // namespace

void HomeScene::openPracticeView() {
    open(HomeSlot::practiceView);
}

void HomeScene::openPVPView() {
    open(HomeSlot::pvpView);
}

void HomeScene::openTowerView() {
    open(HomeSlot::towerView);
}

void HomeScene::openSeaView() {
    open(HomeSlot::seaView);
}

void HomeScene::openEctypeView(const gameobject::ActivityEctypal* ectypal) {
    openAs<EctypeView>(HomeSlot::ectypeView, [=](auto& view) { view.setActivityEctypal(ectypal); });
}

void HomeScene::openBaokuView() {
    open(HomeSlot::baokuView);
}

void HomeScene::askForBaokuView() {
    await(HomeSlot::baokuView);
    control::BaokuControl::shareBaokuControl().ask("equip.fightStatus");
}

void HomeScene::openBaokuEctype() {
    open(HomeSlot::baokuEctype);
}

// Today's boss must be known first; the answer opens the page. Until then, and without one, something else is there.
void HomeScene::openWelkinView() {
    if (screen(HomeSlot::welkinView) || control::WelkinControl::isOpen()) return void(open(HomeSlot::welkinView));
    if (!hasOpenScreen()) openPracticeView();
    await(HomeSlot::welkinView);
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
