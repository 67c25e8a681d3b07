#include "Classes/GameSceneControl.h"
#include "Classes/control/ActivityControl.h"
#include "Classes/ui/card/HeroCardMenuCell.h"
#include "Classes/ui/card/HeroCardTeam.h"
#include "Classes/ui/card/HeroChooser.h"
#include "Classes/ui/card/HeroSoulListView.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"

using control::player;

void HomeScene::openHeroCardTeam(float) {
    constexpr float signInDelay = 0.5f;  // after the team page is there
    constexpr int lastStepBeforeSignIn = 102;
    constexpr float drop = 40;  // the page stands so much lower than the others
    const bool isNew = !screen(HomeSlot::heroCardTeam);
    if (!open(HomeSlot::heroCardTeam, [](HomeScreen& team) { team.setY(-drop); })) return;
    if (isNew) control::ActivityControl::shareActivityControl().ask("activity.getHomeDate");
    log("DataManager::shareDataManager()->getUser()->notNeedSignIn():%d", player().notNeedSignIn());
    if (!player().notNeedSignIn() && player().getGuideID() > lastStepBeforeSignIn)
        return scheduleOnce(&HomeScene::openDailyReward, signInDelay);
    setView(viewtype::team);
    setUserHero(nullptr);
}

void HomeScene::openHerosFrame() {
    open(HomeSlot::herosFrame);
}

// All cards but those that fight.
void HomeScene::openHeroCardSellView() {
    constexpr int most = 99;
    auto* frame = screen<HeroFrame>();
    if (!frame) return;
    HeroFrame::Cards fighters;
    for (const auto* team : {&player().getDefendMembers(), &player().getFighterMembers()})
        for (auto member = team->rbegin(); member != team->rend(); ++member) fighters.push_back((*member)->getCardID());
    if (const auto& captain = player().getCaptainObj()) fighters.push_back(captain->getCardID());
    if (HeroChooser* list = frame->openHeroCardListView(EselectType::sale, most, {}, fighters, 0))
        MainMenuLayer::getInstance().bottomTurn2Confirm(list, &HeroChooser::ok, &HeroChooser::back, "出售卡牌");
}

void HomeScene::openHeroSoul(int tab) {
    const auto souls = openAs<HeroSoulListView>(HomeSlot::heroSoulListView, [=](auto& view) { view.setShowType(tab); });
    if (souls) MainMenuLayer::getInstance()._colorPartLayer->setVisible(true);
}

void HomeScene::openCardInfo(gameobject::UserHero* hero) {
    GameSceneControl::getInstance().openCardInfo(hero);
}

void addCardScreens() {
    GameSceneControl::screenClasses().add<HeroCardTeam>("HeroCardTeam").add<HeroCardMenuCell>("HeroCardMenuCell");
}
