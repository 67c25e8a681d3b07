#include "Classes/control/DungeonControls.h"
#include "Classes/control/PVPControl.h"
#include "Classes/control/TowerControl.h"
#include "Classes/control/WelkinControl.h"
#include "Home.h"

namespace {

class Practice : public Home, public LastBox {
protected:
    Practice() { player().setLevel(60); }

    template <class Control>
    void answer(Control& control, const std::string& command, const std::string& rest) {
        control.receiveData(R"({"e":0,"m":")" + command + "\"," + rest + "}");
        Play::run(1.2f);
    }
    void tower(const std::string& command, const std::string& rest) {
        answer(control::TowerControl::shareTowerControl(), command, rest);
    }
    void arena(const std::string& command, const std::string& rest) {
        answer(control::PVPControl::sharePVPControl(), command, rest);
    }
};

TEST_F(Practice, AClimbPaysItsRewardsOnceAndKeepsEachCard) {
    enter();
    home().openTowerView();
    tower("tower.enter", R"("tower_currentfloor":4,"tower_record":9,"tower_reset":1)");
    EXPECT_EQ(Play::text("_topScore"), "9层");
    EXPECT_TRUE(shows("\"第5层\""));
    EXPECT_FALSE(shows("\"第6层\""));
    const int gold = player().getGold();
    const std::size_t cards = player().getUserHeros().size();
    tower("tower.fight", R"("items":[{"52":100,"2001":[[901,1]]}])");
    tower("tower.fight", R"("items":[{"52":150,"2001":[[902,1]]}])");
    EXPECT_EQ(player().getGold(), gold) << "they wait";
    EXPECT_EQ(Play::text("_curScore"), "6层");
    tower("tower.fight", R"("fightData":"1:1;f:1")");
    EXPECT_EQ(told, "爬塔结算!");
    EXPECT_TRUE(message.starts_with("挑战到6层,并获得奖励:") && message.find("金币x250") != message.npos) << message;
    EXPECT_EQ(player().getGold(), gold + 250);
    EXPECT_EQ(player().getUserHeros().size(), cards + 2);
    for (int floor = 0; floor < 2; ++floor) tower("tower.fight", R"("items":[{"52":2000000000}])");
    tower("tower.fight", R"("fightData":"1:1;f:1")");
    EXPECT_GT(player().getGold(), gold + 250) << "too much for one number is still a gain";
    player().setGold(gold + 250);
    told = "";
    tower("tower.fight", R"("fightData":"1:1;f:1")");
    EXPECT_EQ(told, "");
    EXPECT_EQ(player().getGold(), gold + 250);
    tower("tower.enter", R"("tower_currentfloor":9,"tower_record":9,"tower_reset":1)");
    tower("tower.fight", R"("items":[{"52":1}])");
    tower("tower.reset", R"("tower_currentfloor":0)");
    EXPECT_EQ(Play::text("_topScore"), "10层");
    tower("tower.enter", R"("tower_currentfloor":100,"tower_record":9,"tower_reset":1)");
    EXPECT_EQ(Play::text("_topScore") + Play::text("_curScore"), "100层已登顶");
    player().setVipLevel(5);
    home().openTowerView();
    Play::tap("_onekey");
    EXPECT_EQ(Play::text("ErrorAlert"), "已登顶，重置后可再登");
}

TEST_F(Practice, TheArenaOffersWhatTheMomentAllows) {
    constexpr int day = 24 * 3600;
    enter();
    home().openPVPView();
    const struct {
        int fights, bought, coolDown, settlement;
        const char *button, *price, *text;
    } cases[] = {
        {3, 0, 299, day + 3661, "_coolOpponents", "X10", "1天01:01:01"},
        {3, 0, 0, day, "_reflashOpponents", "", "1天00:00"},
        {0, 2, 0, 59, "_buyFightTimes", "X30", "00:59"},
    };
    for (const auto& [fights, bought, coolDown, settlement, button, price, text] : cases) {
        arena("oppose.getInfo", format(R"("basic":{"fight":%d,"buy":%d,"rank":3,"point":1},"opponents":{},"rank":[],)"
                                       R"("fightResidueSecond":%d,"balanceResidueSecond":%d)",
                                       fights, bought, coolDown, settlement + 1));  // a second passes
        for (const std::string one : {"_coolOpponents", "_reflashOpponents", "_buyFightTimes"})
            EXPECT_EQ(shows(one), one == button) << button << ", " << one;
        EXPECT_EQ(shows("_buyValue") ? Play::text("_buyValue") : "", price);
        EXPECT_EQ(Play::text("_describeTxt"), std::string("仙道值排名奖励结算倒计时") + text);
    }
    Clock::advance(day);
    Play::run(1.2f);
    EXPECT_EQ(Play::text("_describeTxt"), "仙道值排名奖励结算倒计时00:00");
}

TEST_F(Practice, AnArenaThatWasLeftStaysClosed) {
    enter();
    home().openPVPView();
    Play::run(1.2f);
    home().openPracticeView();
    const std::string state = R"("basic":{"fight":3},"opponents":{},"rank":[])";
    arena("oppose.getInfo", state);
    EXPECT_TRUE(shows("PracticeView") && !shows("PVPView"));
    EXPECT_EQ(Play::text("_describeTxt"), "") << "the bottom bar is the menu's by now";
    Play::tap("_pvpBtn");
    arena("oppose.getInfo", state);
    EXPECT_TRUE(shows("PVPView"));
}

TEST_F(Practice, EmptyPlacesOfTheArenaStayEmpty) {
    enter();
    home().openPVPView();
    const char* const one =
        R"({"uid":%d,"nickname":"敌%d","lose":%d,"hero_id":1,"team_info":[{"heroId":1,"cardLv":5}]})";
    const auto opponent = [&](int id, int state) {
        std::string text = one;
        for (const int value : {id, id, state}) text.replace(text.find("%d"), 2, std::to_string(value));
        return text;
    };
    arena("oppose.getInfo", R"("basic":{"fight":3},"opponents":{"0":)" + opponent(7, 1) + ",\"1\":" + opponent(8, 2) +
                                ",\"2\":" + opponent(9, 0) + "}");
    EXPECT_TRUE(shows("_winSeal[1]") && !shows("_fightBTN[1]"));
    EXPECT_TRUE(shows("_fightBTN[2]") && !shows("_winSeal[2]"));
    EXPECT_TRUE(shows("_fightBTN[3]"));
    EXPECT_FALSE(enabled("_fightBTN[3]"));
    for (const char* name : {"_headIcon[4]", "_nameLabel[4]", "_winSeal[4]", "_fightBTN[4]", "_enemyBTN[4]"})
        EXPECT_FALSE(shows(name)) << name;
}

// The server was slow, and the player went elsewhere meanwhile, or not.
TEST_F(Practice, AnAnswerOpensItsPageWhereThePlayerWaitsForIt) {
    const char* const house = R"("fightStatus":0,"residueNum":1,"buyFightNum":0)";
    const char* const boss = R"("todayOpen":2,"residueTime":3725,"residueNum":1,"bossLevel":30)";
    enter();
    const auto practice = [this] { home().openPracticeView(); };
    const auto tasks = [this] { home().openActivityView(); };
    const struct {
        std::function<void()> from, to;
    } ways[] = {{practice, nullptr}, {tasks, nullptr}, {practice, tasks}, {tasks, practice}};
    for (const auto& [from, to] : ways) {
        player().setWelkinData(nullptr);
        from();
        home().askForBaokuView();
        if (to) to();
        answer(control::BaokuControl::shareBaokuControl(), "equip.fightStatus", house);
        EXPECT_EQ(shows("BaokuView"), !to);
        from();
        home().openWelkinView();
        if (to) to();
        answer(control::WelkinControl::shareWelkinControl(), "stir.todayOpen", boss);
        EXPECT_EQ(shows("WelkinView"), !to);
    }
    // An open page asks as well, and may be left before it hears.
    home().openWelkinView();
    home().openPracticeView();
    answer(control::WelkinControl::shareWelkinControl(), "stir.todayOpen", boss);
    EXPECT_TRUE(shows("PracticeView") && !shows("WelkinView"));
}

TEST_F(Practice, ABossWhoHasLeftIsToldOnce) {
    enter();
    home().openPracticeView();
    home().openWelkinView();
    auto& control = control::WelkinControl::shareWelkinControl();
    answer(control, "stir.todayOpen", R"("todayOpen":2,"residueTime":0,"residueNum":1,"bossLevel":30)");
    EXPECT_EQ(told, "今日的天宫讨伐已经结束");
    EXPECT_FALSE(shows("WelkinView"));
    answer(control, "stir.todayOpen", R"("todayOpen":2,"residueTime":3725,"residueNum":1,"bossLevel":30)");
    EXPECT_EQ(Play::text("_reflashTime"), "01:02:04") << "a second has passed";
    Clock::advance(4000);
    Play::run(1.2f);
    EXPECT_EQ(Play::text("_reflashTime"), "00:00:00");
    answer(control, "stir.todayOpen", R"("todayOpen":2,"residueTime":100000,"residueNum":1,"bossLevel":30)");
    EXPECT_TRUE(control::WelkinControl::isOpen());
    Clock::advance(-3 * 24 * 3600);
    EXPECT_FALSE(control::WelkinControl::isOpen()) << "a clock that is set back doesn't keep him";
}

TEST_F(Practice, TheTreasureHouseOpensWhatItsStateAllows) {
    enter();
    home().askForBaokuView();
    auto& control = control::BaokuControl::shareBaokuControl();
    const struct {
        int status, runs;
        const char* open;
    } cases[] = {{2003, 0, "2"}, {0, 3, "1234"}, {0, 0, ""}, {5000, 1, ""}, {-1, -1, ""}};
    for (const auto& [status, runs, open] : cases) {
        answer(control, "equip.fightStatus",
               format(R"("fightStatus":%d,"residueNum":%d,"buyFightNum":4)", status, runs));
        std::string found;
        for (const char* number : {"1", "2", "3", "4"})
            if (enabled(std::string("_Btn") + number)) found += number;
        EXPECT_EQ(found, open) << status << ", " << runs;
    }
    // After its last stage a dungeon still shows what was there.
    player().setBaokuStatus(1099);
    home().openBaokuEctype();
    Play::run(1);
    EXPECT_TRUE(shows("BaokuItem[1] _passSprite"));
}

TEST_F(Practice, EachDifficultyOfADungeonHasItsLevelAndFights) {
    player().setLevel(30);
    enter();
    DataManager::shareDataManager().getMapFormat()->setEctypalMissionCounts({1, 0, 3, 1});
    home().openEctypeView(util::tables().getActivityEctypalByID(1));
    Play::run(1);
    EXPECT_FALSE(enabled("generalBtn"));
    EXPECT_EQ(Play::text("_generalMesage"), "今日次数已用完");
    EXPECT_TRUE(enabled("hardBtn"));
    EXPECT_EQ(Play::text("_hardMesage"), "今日剩余挑战次数：2/2");
    EXPECT_FALSE(enabled("harderBtn"));
    EXPECT_EQ(Play::text("_harderLabel"), "45级开启");
    EXPECT_EQ(Play::text("_harderMesage"), "今日剩余挑战次数：2/2");
    Clock::advance(24 * 3600);
    Play::run(1.2f);
    EXPECT_TRUE(shows("SeaView")) << "another day, other dungeons";
}

}  // namespace
