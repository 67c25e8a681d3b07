#include "Classes/ui/guide/GuideFactors.h"

#include "Classes/data/DataManager.h"
#include "Classes/fight/FightScene.h"
#include "Classes/ui/guide/PlayerGuide.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/ChoiceList.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

// ---- What a factor looks for on the stage

struct Sight {
    enum What { shown, enabled, disabled, gone };
    Sight(const char* path, What what = shown) : path(path), what(what) {}
    bool holds() const {
        const Node* node = path.shown();
        if (what == shown || what == gone) return (node != nullptr) == (what == shown);
        const auto* button = dynamic_cast<const MenuItem*>(node);
        return button && button->isEnabled() == (what == enabled);
    }
    NodePath path;
    What what;
};

struct Rule {
    std::vector<Sight> sights;  // all of them
    bool (*also)(PlayerGuide& guide) = nullptr;
    const char* succeeded = nullptr;  // a request since the step began
    bool holds(PlayerGuide& guide) const {
        return std::all_of(sights.begin(), sights.end(), [](const Sight& sight) { return sight.holds(); }) &&
               (!also || also(guide)) && (!succeeded || guide.hasSucceeded(succeeded));
    }
};

UpFightLayer* hud() {
    const FightScene* battle = FightScene::getInstance();
    return battle ? battle->upFightLayer.get() : nullptr;
}
GameSceneControl& scenes() {
    return GameSceneControl::getInstance();
}

template <bool UpFightLayer::*flag>
bool battleSays(PlayerGuide&) {
    return hud() && hud()->*flag;
}
bool isMissionBegun(PlayerGuide&) {
    return scenes().getGuideFight();
}
bool hasLevel(PlayerGuide& guide) {
    return player().getLevel() >= guide.getCurrentGuide()->getLevel();
}
bool hasChosen(PlayerGuide& guide) {
    static const NodePath path("HeroCardListView _list");
    const auto* list = dynamic_cast<const ChoiceList*>(path.shown());
    return list && int(list->chosen().size()) >= guide.getCurrentGuide()->getFactorCout();
}
bool hasSpoken(PlayerGuide& guide) {
    return guide.hasSpoken();
}
// ---- What follows when it is done

void showFirstFeatures(PlayerGuide&) {
    static const NodePath path("HeroCardTeam TableView");
    if (auto* table = dynamic_cast<ScrollView*>(path.shown())) table->setOffset({0, 0});
}

void beginFight(PlayerGuide& guide) {
    hud()->kaiZhanWaiting = false;
    if (std::exchange(hud()->guideKaiZhanStarted, true)) return;
    hud()->kaiZhanXinShou({&guide, &PlayerGuide::kaiZhanComplete});
}

void openSignIn(PlayerGuide&) {
    HomeScene* home = HomeScene::getInstance();
    if (!home || player().notNeedSignIn() || std::exchange(home->guideSignInShown, true)) return;
    home->openDailyReward();
}

// ---- The factors

struct Factor {
    int number;
    Rule done;
    std::optional<Rule> speaks;  // none: always
    void (*then)(PlayerGuide& guide) = nullptr;
};

const std::vector<Factor>& factors() {
    using enum Sight::What;
    // Where the words belong to what ends the step.
    const auto page = [](int number, std::vector<Sight> sights) {
        const Rule rule{std::move(sights)};
        return Factor{number, rule, rule};
    };
    static const char *const store = "StoreMainView StoreHeroCardView", *const detail = "HeroCardInfo";
    static const std::vector<Factor> all = {
        {0, {}, {}},
        {1, {{{"HomeScene", gone}}}, Rule{{"WorldMap"}, [](PlayerGuide&) { return scenes().dramaMissionId == 0; }}},
        {2, {{"HeroCardTeam"}}, Rule{{"HeroCardTeam"}, hasLevel}, showFirstFeatures},
        page(3, {"WorldMap SelectMapLayer", {"LevelUpResultLayer", gone}}),
        {4, {{"WorldMap SelectMapLayer"}}, {}},
        page(5, {"FightPreparedLayer"}),
        {6,
         {{},
          [](PlayerGuide&) {
              const auto* preparation = scenes().fightPreparedLayer.get();
              return preparation && preparation->getIsSetFightPrepared();
          }},
         {}},
        {7, {{"HerosFrame"}}, {}},
        {8, {{"HerosFrame HeroCardListView"}}, {}},
        {9, {{"HerosUpdate"}}, Rule{{"HerosUpdate _headMenu"}}},
        {10, {{}, hasChosen}, {}},
        {11, {{"HerosUpdate"}, nullptr, "hero.refine"}, {}},
        {12, {{"HerosEvolve"}}, {}},
        {13, {{"HerosEvolve"}, nullptr, "hero.upgrade"}, {}},
        {14,
         {{}, isMissionBegun},
         Rule{{"WorldMap"}, isMissionBegun},
         [](PlayerGuide&) { scenes().setGuideFight(false); }},
        {15,
         {{}, battleSays<&UpFightLayer::fightEnded>},
         Rule{{}, battleSays<&UpFightLayer::fightEnded>},
         [](PlayerGuide&) { hud()->fightEnded = false; }},
        page(16, {store}),
        {17, {{store, "StoreHeroCardAnimationView"}}, {}},
        {18, {{}, hasSpoken}, Rule{{store, detail}}},
        page(19, {store, {"HeroCardInfo _openGroup", disabled}}),
        {20, {{store, {"HeroCardInfo _openGroup", enabled}}}, {}},
        {21, {{store, {detail, gone}}}, {}, openSignIn},
        {22, {{}, [](PlayerGuide&) { return hud() && hud()->getSpeed() > 1; }}, {}},
        {23,
         {{}, battleSays<&UpFightLayer::kaiZhanWaiting>},
         Rule{{}, battleSays<&UpFightLayer::kaiZhanWaiting>},
         beginFight},
        {24,
         {{}, hasSpoken},
         Rule{{},
              [](PlayerGuide&) {
                  const FightScene* battle = FightScene::getInstance();
                  return battle && battle->isSpecialSkillShown;
              }}},
        {25, {{store, {"StoreHeroCardAnimationView", gone}}}, {}},
        {26, {{"FormationView"}}, {}},
        {27, {{}, [](PlayerGuide&) { return PlayerGuide::openAlert() != nullptr; }}, {}},
        {28, {{"FormationView"}, nullptr, "tactics.upgrade"}, {}},
        {29, {{}, [](PlayerGuide&) { return false; }}, {}},
        page(30, {"HomeScene"}),
        {31, {{}, [](PlayerGuide&) { return !PlayerGuide::openAlert(); }}, {}},
        {32, {{"SkillUpdate"}}, {}},
        {33, {{"SkillUpdate", {"LevelUpEffectView", gone}}, nullptr, "skill.upgrade"}, {}},
        {34, {{"UpFightLayer"}}, Rule{{}, battleSays<&UpFightLayer::kaiZhanFinished>}},
        {35, {{"DestinyExtraction"}}, {}},
        {36, {{"DestinyExtraction"}, nullptr, "penetrate.getGrid"}, {}},
        {37, {{"DestinyList TableView"}}, {}},
        {38,
         {{"DestinyList TableView"},
          [](PlayerGuide&) {
              static const NodePath path("DestinyList ChoiceList");
              const auto* list = dynamic_cast<const ChoiceList*>(path.shown());
              return list && !list->chosen().empty();
          }},
         {}},
        page(39, {"SelectMapLayer _elityLayer"}),
        page(40, {"StoreMainView StoreItemListView"}),
        page(41, {"PracticeView"}),
        page(42, {"SeaView"}),
        page(43, {"PVPView"}),
        page(44, {"TowerView"}),
        page(45, {"DestinyEquipment"}),
        {46,
         {{}, battleSays<&UpFightLayer::kaiZhanFinished>},
         Rule{{"FightScene"}},
         [](PlayerGuide&) { FightScene::getInstance()->beginFightStoryComplete(); }},
        {47, {{}, hasSpoken}, Rule{{"WinResultView"}}},
        page(48, {"BaokuView"}),
        page(49, {"WelkinView"}),
        {50, {{"Dragon"}}, {}},
    };
    return all;
}

const Factor& factorOf(PlayerGuide& guide) {
    static const Factor other{-1, {{}, hasSpoken}, {}};
    for (const Factor& factor : factors())
        if (factor.number == guide.getCurrentGuide()->getFactor()) return factor;
    return other;
}

}  // namespace

bool isFactorDone(PlayerGuide& guide) {
    return factorOf(guide).done.holds(guide);
}

void settleFactor(PlayerGuide& guide) {
    if (const auto then = factorOf(guide).then) then(guide);
}

bool isTimeToSpeak(PlayerGuide& guide) {
    const auto& speaks = factorOf(guide).speaks;
    return !speaks || speaks->holds(guide);
}
