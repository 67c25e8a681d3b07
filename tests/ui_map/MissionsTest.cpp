#include "Classes/control/MissionControl.h"
#include "Classes/ui/main/WorldMap.h"
#include "Classes/ui/selectmap/SelectItem.h"
#include "Classes/ui/selectmap/SelectMapLayer.h"
#include "Classes/widgets/ErrorAlert.h"
#include "MapFixture.h"
#include "engine/base/Json.h"

namespace {

class MissionsOfAMap : public MapFixture {
protected:
    static constexpr int now = 1766629800;

    MissionsOfAMap() {
        Clock::hold(now);
        player().setLevel(60);
        player().setManual(100);
        player().setTreasure(60);
    }
    ~MissionsOfAMap() override { Clock::release(); }

    // As far as this one, which is the next to fight.
    SelectMapLayer& open(int map, int nextMission) {
        player().setNextMission(nextMission);
        if (!WorldMap::getInstance()) scenes.changeScene(SceneType::worldMap);
        Play::run(0.1f);
        battleTarget().setMapIndex(map);
        WorldMap::getInstance()->openSelectMap(map, 1);
        Play::run(0.5f);
        return *dynamic_cast<SelectMapLayer*>(Play::find("SelectMapLayer"));
    }
    static void answer(const std::string& command, int map, const std::string& members) {
        control::MissionControl::shareMissionControl().receiveData(
            R"({"m":")" + command + R"(","e":0)" + members + "}",
            *json::parse(format(R"({"m":"%s","p":{"missionId":%d}})", command.c_str(), map)));
        Play::run(0.1f);
    }
};

TEST_F(MissionsOfAMap, AreListedUpToTheNewest) {
    const struct {
        int next, rows;
        const char* newest;
        bool finished;
    } cases[] = {{3005, 5, "5", false}, {3001, 1, "1", false}, {4001, 11, "11", true}, {3999, 11, "11", false}};
    for (const auto& [next, rows, newest, finished] : cases) {
        open(3, next);
        EXPECT_EQ(at<RecordList>("SelectMapLayer _list").table()->rowCount(), rows) << next;
        EXPECT_EQ(Play::text("SelectItem _barrierIdx"), newest) << next;
        EXPECT_TRUE(shows("SelectItem _sel")) << next;
        EXPECT_EQ(shows("SelectItem _newSprite"), next == 3005 || next == 3001) << next;
        EXPECT_EQ(enabled("_elitySelector"), finished) << next;
        EXPECT_EQ(enabled("_heroSelector"), finished) << next;
        EXPECT_EQ(shows("_closedHint"), !finished) << next;
        // Whoever taps a closed tab learns why.
        for (const auto& [tab, why] : {std::pair{"_heroSelector", finished ? "" : "通关此地，可战精英与英雄"},
                                       std::pair{"_abyssSelector", "此路未通，敬请期待"}}) {
            ErrorAlert::closeAll();
            Play::tap(tab);
            EXPECT_EQ(Play::text("ErrorAlert"), why) << tab << next;
        }
    }
    open(3, 3000);
    EXPECT_FALSE(shows("SelectItem"));
    EXPECT_FALSE(shows("_sweep"));
    EXPECT_FALSE(shows("_award"));
}

TEST_F(MissionsOfAMap, AreSweptWithThreeStarsByThoseWhoMay) {
    const struct {
        int mission, stars, vip;
        bool shown, once, ten;
    } cases[] = {{3004, 3, 0, true, false, false}, {3004, 3, 1, true, true, false}, {3004, 3, 4, true, true, true},
                 {3004, 2, 4, false, true, true},  {3004, 4, 4, false, true, true}, {3005, 3, 4, false, true, true}};
    for (const auto& [mission, stars, vip, shown, once, ten] : cases) {
        player().setVipLevel(vip);
        player().mapMissionsStar = {{mission, stars}};
        open(3, 3005);
        if (mission == 3004) Play::tap("SelectItem[2] _name");
        const std::string name = format("%d stars, vip %d", stars, vip);
        EXPECT_EQ(shows("_sweep"), shown) << name;
        EXPECT_EQ(shows("_sweepTen"), shown) << name;
        EXPECT_EQ(enabled("_sweep"), once) << name;
        EXPECT_EQ(enabled("_sweepTen"), ten) << name;
        for (int star = 1; star <= 3; ++star)
            EXPECT_EQ(shows(format("_star%d", star)), star <= stars && stars < 4) << name;
    }
    // The text says at once what the buttons wait for, and again on the way back from another tab.
    player().setVipLevel(0);
    player().mapMissionsStar = {{3011, 3}};
    open(3, 4001);
    EXPECT_EQ(Play::text("_describeTxt"), "VIP1可扫荡1次，VIP4可扫荡10次");
    Play::tap("_elitySelector");
    EXPECT_EQ(Play::text("_describeTxt"), "");
    Play::tap("_normalSelector");
    EXPECT_EQ(Play::text("_describeTxt"), "VIP1可扫荡1次，VIP4可扫荡10次");
}

TEST_F(MissionsOfAMap, TellWhatKeepsThePlayerFromFighting) {
    const Missions& mission = *tables.getMissionsByMap(3).front();
    const int cost = mission.getTili(), needed = mission.getMissionsLevel();
    ASSERT_GT(needed, 1);
    const struct {
        int heroes, level, stamina;
        std::string told;
    } cases[] = {{needed + 50, needed, 0, "您的背包不足，是否删除部分卡牌？"},
                 {needed + 49, needed, cost - 1, "您的体力不足，花费50水晶可补满体力，是否继续？"},
                 {1, needed - 1, cost, format("您的等级不够，到%d等级才能开放", needed)},
                 {needed + 49, needed, cost, ""}};
    for (const auto& [heroes, level, stamina, told] : cases) {
        open(3, 3001);
        player().getUserHeros().assign(std::size_t(heroes), gameobject::UserHero::create());
        player().setLevel(level);
        player().setManual(stamina);
        ASSERT_TRUE(Play::tap("SelectItem _fightBTN"));
        Play::run(0.5f);
        EXPECT_EQ(scenes.fightPreparedLayer.lock() != nullptr, told.empty()) << told;
        EXPECT_EQ(Play::find("Alert \"" + told + "\"") != nullptr, !told.empty()) << told;
        if (Node* alert = Play::find("Alert")) Ref<Node>(alert)->removeFromParent();
    }
    EXPECT_EQ(battleTarget().getMapLevel(), 1);
}

TEST_F(MissionsOfAMap, AnEliteMissionCoolsDownOrWantsAReset) {
    const std::string values = R"(,"mission_manual":"12","mission_point":"30","point":7)";
    const struct {
        int seconds, challenge;
        const char* time;  // none: hidden
        bool reset, resetASecondLater;
    } cases[] = {{0, 1, "", false, false},
                 {0, 0, "", true, true},
                 {3725, 1, "02:05", true, true},
                 {59, 0, "00:59", true, false}};
    for (const auto& [seconds, challenge, time, reset, later] : cases) {
        open(3, 4001);
        Play::tap("_elitySelector");
        answer("mission.getMissionInfo", 3, values + format(R"(,"time":%d,"challenge":%d)", seconds, challenge));
        EXPECT_EQ(Play::text("_valueTiLi") + " " + Play::text("_predictScore") + " " + Play::text("_currentScore"),
                  "12 30 7");
        EXPECT_EQ(shows("_time") ? Play::text("_time") : "", time);
        EXPECT_EQ(shows("_resetBTN"), reset) << time;
        EXPECT_NE(shows("_intoBTN"), reset) << time;
        Play::run(1.1f);
        EXPECT_EQ(shows("_resetBTN"), later) << time;
    }
    // What a reply leaves out stays; one about another map changes nothing here, but crystals are spent.
    answer("mission.getMissionInfo", 3, R"(,"time":10,"challenge":1,"challengeTimes":2)");
    Clock::hold(now + 86400);
    Play::run(1.1f);
    EXPECT_TRUE(shows("_intoBTN")) << "a day later";
    EXPECT_EQ(Play::text("_time"), "00:00");
    EXPECT_EQ(Play::text("_valueTiLi"), "12");
    answer("mission.reset", 2, R"(,"mission_manual":"99","challenge":0,"treasure":55)");
    EXPECT_EQ(Play::text("_valueTiLi"), "12");
    EXPECT_TRUE(shows("_intoBTN"));
    EXPECT_EQ(player().getTreasure(), 55);
}

TEST_F(MissionsOfAMap, AResetCostsTwiceAsMuchEachTimeUpToTheSixth) {
    open(3, 4001);
    Play::tap("_elitySelector");
    for (const auto& [resets, price] : {std::pair{0, 5}, {1, 10}, {5, 160}, {6, 320}, {9, 320}}) {
        answer("mission.getMissionInfo", 3, format(R"(,"challenge":0,"challengeTimes":%d)", resets));
        Play::tap("_resetBTN");
        Play::run(0.5f);
        EXPECT_TRUE(Play::find(format("\"是否花费%d水晶重置1次精英副本?\"", price))) << resets;
        if (Node* alert = Play::find("Alert")) Ref<Node>(alert)->removeFromParent();
    }
}

TEST_F(MissionsOfAMap, HeroMissionsShowWhoFights) {
    open(3, 4001);
    Play::tap("_heroSelector");
    answer("mission.heroFightStatus", 3, "");
    EXPECT_FALSE(shows("_heroLayer")) << "without a number of fights nothing opens";
    Play::tap("_elitySelector");
    answer("mission.heroFightStatus", 3, R"(,"residueNum":2)");
    EXPECT_TRUE(shows("_elityLayer")) << "he has gone on before the answer came";
    Play::tap("_heroSelector");
    answer("mission.heroFightStatus", 3, R"(,"residueNum":2)");
    ASSERT_TRUE(shows("_heroLayer"));
    EXPECT_EQ(Play::text("_describeTxt"), "今日挑战次数剩余0次");
    for (const int row : {3, 1, 2}) {
        Play::tap(format("_selectItem[%d]", row));
        const auto* mission = tables.getHeroMissionByID(3, row);
        EXPECT_EQ(Play::text("_heroTittle"), mission->getMissionName());
        int enemies = 0;
        for (const int wave : mission->getMissionMonster())
            for (const auto& place : tables.getMonsterByID(wave)->getPlaces()) enemies += place.heroID > 0;
        for (int i = 1; i <= 5; ++i) EXPECT_EQ(shows(format("_member_card[%d]", i)), i <= enemies) << row;
    }
    Play::tap("_heroLayer _fightBTN[2]");
    Play::run(0.5f);
    EXPECT_TRUE(scenes.fightPreparedLayer);
    EXPECT_EQ(battleTarget().getHeroMission(), tables.getHeroMissionByID(3, 2));
}

TEST_F(MissionsOfAMap, OnlyRowsInViewExist) {
    open(3, 4001);
    auto& list = at<RecordList>("SelectMapLayer _list");
    for (const int count : {8, 500}) {
        gameobject::List<ListedMission> missions;
        for (int i = 0; i < count; ++i)
            missions.push_back(make<ListedMission>(tables.getMissionsByMap(3).front(), false, false));
        list.show<SelectItem>(missions);
        for (int i = 0; i < 5; ++i) {
            Play::drag({300, 200}, {300, 500});
            EXPECT_LT(list.table()->rowsOnShow().size(), 6u) << count;
        }
    }
}

TEST_F(MissionsOfAMap, LeaveNothingBehind) {
    ASSERT_TRUE(Window::open({.offscreen = true}));
    std::vector<std::size_t> objects, textures;
    for (int round = 0; round < 3; ++round) {
        auto& page = open(3, 4001);
        page.setSelector(1);
        answer("mission.getMissionInfo", 3, R"(,"time":10,"challenge":1)");
        page.setSelector(2);
        answer("mission.heroFightStatus", 3, R"(,"residueNum":0)");
        page.back();
        Play::run(1);
        EXPECT_FALSE(Play::find("SelectMapLayer"));
        objects.push_back(Object::liveCount());
        textures.push_back(TextureCache::count());
    }
    EXPECT_EQ(objects[1], objects[2]);
    EXPECT_EQ(textures[1], textures[2]);
}

}  // namespace
