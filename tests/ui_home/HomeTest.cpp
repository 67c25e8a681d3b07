#include <filesystem>

#include "Classes/control/DestinyControl.h"
#include "Classes/control/FriendControl.h"
#include "Classes/ui/destiny/DestinyExtraction.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/LockManager.h"
#include "Classes/widgets/PopUp.h"
#include "Home.h"

namespace {

// Stands for screens of other features.
template <int number>
struct Page : HomeScreen {
    static Ref<Page> create() { return createWithInit<Page>(); }
    void closing() override { ++closed; }
    inline static int closed = 0;
};

class HomeScreens : public Home {
protected:
    static void SetUpTestSuite() {
        Home::SetUpTestSuite();
        GameSceneControl::screenClasses().add<Page<1>>("HeroEquipmentBagList").add<Page<2>>("DestinyList");
    }
};

TEST_F(HomeScreens, OnePageIsOpenAtATime) {
    enter();
    const Ref<HeroCardTeam> team(home().screen<HeroCardTeam>());
    ASSERT_TRUE(team);
    home().open(HomeSlot::heroEquipmentBagList);
    EXPECT_TRUE(home().screen<Page<1>>());
    EXPECT_FALSE(home().screen<HeroCardTeam>()) << "its place is empty as soon as it begins to close";
    EXPECT_TRUE(team->parent()) << "and it leaves when its animation is over";
    Play::tap("HeroCardTeam activity");
    EXPECT_FALSE(shows("ActivityView")) << "it takes no taps meanwhile";
    team->openPrompt();
    Play::run(1);
    EXPECT_FALSE(team->parent()) << "a tip doesn't keep it";

    const HomeScreen* page = home().screen<Page<1>>();
    home().open(HomeSlot::heroEquipmentBagList);
    EXPECT_EQ(home().screen<Page<1>>(), page) << "an open one only shows again";
    home().open(HomeSlot::destinyList);
    EXPECT_EQ(Page<1>::closed, 1);
    Play::run(1);
    EXPECT_EQ(home().contentLayer->children().size(), 1u);
}

TEST_F(HomeScreens, AScreenThatTheGameLacksLeavesAllAsItIs) {
    enter();
    const HomeScreen* team = home().screen<HeroCardTeam>();
    home().openTalkView();
    EXPECT_EQ(home().screen<HeroCardTeam>(), team);
}

TEST_F(HomeScreens, APlayerWithoutAnyCardHasAHomeToo) {
    DataManager::clearData();
    enter();
    EXPECT_TRUE(home().screen<HeroCardTeam>());
    EXPECT_FALSE(shows("_captain_menu"));
}

// Whatever an opener is given reaches its page, a new one and one that is open already.
TEST_F(HomeScreens, PagesHearWhatTheyAreOpenedWith) {
    struct Extraction : DestinyExtraction {
        static Ref<Extraction> create() { return createWithInit<Extraction>(); }
        void setPenetrateLV(int level) override { levels.push_back(level); }
        void shown() override { levels.push_back(isOnStage() ? 0 : -1); }
        void timeUpdate(float) override { ++seconds; }
        std::vector<int> levels;
        int seconds = 0;
    };
    GameSceneControl::screenClasses().add<Extraction>("DestinyExtraction");
    enter();
    home().askForDestinyExtraction();
    control::DestinyControl::shareDestinyControl().receiveData(
        R"({"m":"penetrate.get_penetrate_lv","e":0,"penetrate_level":3})");
    const Ref<Extraction> page(home().screen<Extraction>());
    ASSERT_TRUE(page);
    home().openDestinyExtraction(4);
    EXPECT_EQ(page->levels, (std::vector<int>{3, 0, 4, 0}));
    EXPECT_TRUE(shows("_backBtn")) << "no page leaves the player stuck";

    // Its clock goes on after a look at the battle preparation, which the game doesn't have here.
    scenes().openFightPreparedLayer(fighttype::arena, 0);
    home().openDestinyExtraction(3);
    const Ref<Extraction> again(home().screen<Extraction>());
    Play::run(3.1f);
    EXPECT_EQ(again->seconds, 3);
}

TEST_F(HomeScreens, AnotherSurfaceShowsThePageOrTheOneBeforeItAgain) {
    enter();
    home().openFriend();
    home().openDestinyExtraction(4);  // needs more than its place
    home().wayBack()();
    EXPECT_TRUE(home().screen(HomeSlot::friendListView));
    home().openHeroCardTeam();
    EXPECT_FALSE(home().wayBack()) << "the scene begins with the team";

    gameobject::UserHero* hero = player().getUserHeroByID(501);
    home().openDestinyEquipment(hero);
    const auto wayBack = home().wayBack();
    home().openHeroCardTeam();
    wayBack();
    EXPECT_EQ(home().getView(), viewtype::destinyEquipment) << "what opens next leads back to the hero";
    EXPECT_EQ(home().getUserHero(), hero);
}

TEST_F(HomeScreens, APageThatOpensUnderAnAlertLeavesItsButtonsToIt) {
    enter();
    Alert::tell("稍等");
    home().openHeroEquipment(player().getUserHeroByID(501));
    Play::run(0.5f);
    EXPECT_TRUE(Play::tap("Alert _ok"));
    Play::run(0.5f);
    EXPECT_FALSE(Play::find("Alert"));
    EXPECT_TRUE(shows("EquipmentView"));
}

TEST_F(HomeScreens, APopUpWithoutItsLayoutLeavesTouchesToOthers) {
    enter();
    const std::size_t before = Stage::get().runningScene()->children().size();
    EXPECT_FALSE(PopUp::open<PopUp>("missing.ccbi"));
    EXPECT_EQ(Stage::get().runningScene()->children().size(), before);
}

// An update may bring a layout that lacks what the code asks for. The page is bare then, and the game goes on.
TEST_F(HomeScreens, AnEmptyLayoutCrashesNothing) {
    const char* screens[][2] = {{"FriendListView", "FriendListView.ccbi"},
                                {"FormationView", "FormationView2.ccbi"},
                                {"HeroCardTeam", "HeroCardTeam.ccbi"},
                                {"MainMenuLayer", "MainMenu.ccbi"},
                                {"WorldMap", "WorldMap.ccbi"},
                                {"FightPreparedLayer", "prepare.ccbi"}};
    for (const auto& [name, file] : screens)
        ASSERT_TRUE(Files::write(file, format(R"({"class": "%s", "layer": []})", name)));
    enter();
    EXPECT_TRUE(home().screen<HeroCardTeam>());
    Play::tap(Vec2{500, 300});
    menu().addNotice("news");
    onScreen(&PlayerBar::refresh);
    home().openFriend();
    control::FriendControl::shareFriendControl().receiveData(
        R"({"m":"friend.getFriendsList","e":0,"Friends":[{"id":"1","user_id":"1","nickname":"甲"}]})");
    Play::run(1);
    home().openFormation2();
    Play::run(1);
    scenes().openFightPreparedLayer(fighttype::arena, 0);
    Play::run(1);
    scenes().changeScene(SceneType::worldMap);
    Play::run(12);
    for (const auto& [name, file] : screens) std::filesystem::remove(Files::writableFolder() + file);
    Files::forgetPaths();
}

// ---- The team page

TEST_F(HomeScreens, TheTeamPageShowsTheTeam) {
    enter();
    const auto& cards = player().getUserHeros();
    std::int64_t points = 0;
    int leaderships = 0;
    const std::pair<const char*, const char*> places[] = {{"_captain_menu", "_captain_label"},
                                                          {"_teamer_menu_1", "_teamer_label_1"},
                                                          {"_teamer_menu_2", "_teamer_label_2"}};
    for (std::size_t i = 0; i < cards.size(); ++i) {
        points += cards[i]->getFightPoint();
        leaderships += cards[i]->getHero()->getHeroLeaderships();
        EXPECT_TRUE(shows(places[i].first));
        EXPECT_EQ(Play::text(places[i].second), cards[i]->getHero()->getHeroName());
    }
    EXPECT_FALSE(shows("_teamer_menu_3"));
    EXPECT_EQ(Play::text("_pointLabel"), std::to_string(points));
    EXPECT_EQ(Play::text("_leaderShips"), format("%d/60", leaderships));
}

TEST_F(HomeScreens, TheFeatureMenuRestsAtWholeCells) {
    enter();
    const auto team = Ref(home().screen<HeroCardTeam>());
    auto& menu = at<ScrollView>("HeroCardTeam TableView");
    struct Case {
        float from, to;
    };
    const Vec2 elsewhere{500, 400};
    for (const Case& each : {Case{-76, 0}, {-77, -153}, {-700, -765}, {-765, -765}}) {
        menu.setOffset({each.from, 0});
        team->touchEnded({0, elsewhere, elsewhere, elsewhere});
        Play::run(0.5f);
        EXPECT_EQ(menu.offset().x, each.to) << each.from;
    }
    // Its arrows stop at the fifth cell on the way.
    menu.setOffset({0, 0});
    team->touchEnded({0, elsewhere, elsewhere, elsewhere});
    for (const auto& [arrow, stop] : {std::pair{"_leftJianTou", -612.f},
                                      {"_leftJianTou", -765.f},
                                      {"_rightJianTou", -612.f},
                                      {"_rightJianTou", 0.f}}) {
        EXPECT_TRUE(Play::tap(std::string(arrow))) << arrow;
        Play::run(1.5f);
        EXPECT_EQ(menu.offset().x, stop) << arrow;
    }
    EXPECT_FALSE(shows("_rightJianTou"));
    // The guide leads back to the first features, and then points at the way on.
    menu.setOffset({-765, 0});
    EXPECT_FALSE(shows("_leftJianTou"));
    menu.setOffset({0, 0});
    EXPECT_TRUE(shows("_leftJianTou"));
}

// ---- Locks

TEST_F(HomeScreens, AFeatureOpensWithItsLevel) {
    const int needed = util::tables().getLockInfo(gameobject::lm_ZhenFa)->getLevel();
    const auto cellIsLocked = [&](int level) {
        player().setLevel(level);
        player().setTeamTableviewContentOffset(-612);
        enter();
        const bool locked =
            shows("HeroCardMenuCell[2] _LockBtn");  // formations: the sixth, the fifth is the first in view
        EXPECT_EQ(LockManager::isUnLock(gameobject::lm_ZhenFa), !locked);
        return locked;
    };
    EXPECT_TRUE(cellIsLocked(needed - 1));
    Play::tap("HeroCardMenuCell[2]");
    EXPECT_TRUE(shows(format("\"阵法将于%d级开放\"", needed)));
    EXPECT_FALSE(cellIsLocked(needed));
    EXPECT_TRUE(LockManager::isUnLock(gameobject::LockMenuType(20))) << "what no table knows is open";
}

TEST_F(HomeScreens, APadlockBurstsAtTheFirstTap) {
    enter();
    const auto locks = LockManager::create();
    const auto button = ImageItem::create(Sprite::create());
    const auto bar = Menu::create({button});
    home().add(bar);
    const auto padlocks = [&] { return bar->children().size() - 1; };
    const int needed = util::tables().getLockInfo(gameobject::lm_DouFa)->getLevel();
    player().setLevel(needed - 1);
    locks->setMenuItem(gameobject::lm_DouFa, button.get());
    locks->timeUpdate(1);
    EXPECT_EQ(padlocks(), 1u);
    EXPECT_FALSE(locks->isClickReadyUnlock(gameobject::lm_DouFa)) << "too early";
    player().setLevel(needed);
    locks->timeUpdate(1);
    EXPECT_TRUE(locks->isClickReadyUnlock(gameobject::lm_DouFa));
    Play::run(1);
    EXPECT_EQ(padlocks(), 0u);
    EXPECT_FALSE(locks->isClickReadyUnlock(gameobject::lm_DouFa)) << "the next tap opens the feature";
    locks->setMenuItem(gameobject::lm_DouFa, nullptr);
}

}  // namespace
