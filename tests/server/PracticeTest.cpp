#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "server/Residents.h"
#include "server/Tables.h"
#include "tests/server/Server.h"

using namespace engine;

namespace {

constexpr int hour = 3600, day = 24 * hour;
constexpr int monday = 1735488000;  // its midnight

constexpr const char* me = R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":60,"treasure":100,
    "vip":5,"leaderships":90,"hero_captain":501,"UserHero":[{"card_id":501,"hero_id":5,"hero_level":90}],"practice":{)";

struct PracticeTest : testing::Test, Server {
    PracticeTest() {
        Clock::hold(monday + 10 * hour);
        Files::setSearchFolders({SOURCE_DIR "assets"});
    }
    ~PracticeTest() override { Clock::release(); }

    // With so many rivals, each with more points than the one before, and one weak card.
    void start(const std::string& practice, int rivals = 0) {
        std::string players = me + practice + "}}";
        for (int i = 1; i <= rivals; ++i)
            players += format(R"(,{"account":"r%d","registered":1,"user_id":%d,"nickname":"r%d","hero_captain":501,)"
                              R"("UserHero":[{"card_id":501,"hero_id":101}],"practice":{"arena":{"point":%d}}})",
                              i, i, i, 10 * i);
        begin(players);
    }
    Json::Value ask(const std::string& command, const std::string& parameters = "{}") {
        return Server::ask("10086", command, parameters);
    }
    Json::Value fight(const std::string& command, const std::string& parameters) {
        return ask(command, R"({"herosId":["501|2"],"tacticsId":9,)" + parameters + "}");
    }
    Json::Value fightFirst() {
        const Json::Value opponents = ask("oppose.getInfo")["opponents"];
        for (const Json::Value& one : opponents)
            if (one["lose"] == 2) return fight("oppose.fight", format(R"("opposeId":%d)", one["uid"].asInt()));
        return {};
    }
};

TEST_F(PracticeTest, TheArenaLetsRestAndSellsMore) {
    start(R"("arena":{"fight":2,"point":35})", 12);
    Json::Value info = ask("oppose.getInfo");
    EXPECT_EQ(info["opponents"].size(), 5U);
    EXPECT_EQ(info["opponents"], ask("oppose.getInfo")["opponents"]) << "they wait for him";
    EXPECT_EQ(info["basic"]["rank"], 10);
    EXPECT_EQ(ask("oppose.buyFightTimes")["fight"], 7);
    EXPECT_EQ(ask("oppose.buyFightTimes")["treasure"], 70) << "10, then 20";
    EXPECT_EQ(ask("oppose.buyFightTimes")["e"], 50009);

    ASSERT_EQ(fightFirst()["e"], 0);
    info = ask("oppose.getInfo");
    EXPECT_EQ(info["basic"]["point"], 55);
    EXPECT_EQ(info["fightResidueSecond"], 300);
    EXPECT_EQ(fightFirst()["e"], 50004);
    Clock::advance(-hour);
    EXPECT_EQ(ask("oppose.getInfo")["fightResidueSecond"], 300) << "also when the clock is set back";
    EXPECT_EQ(ask("oppose.removeCoolingTime")["treasure"], 60);
    EXPECT_EQ(ask("oppose.removeCoolingTime")["treasure"], 60) << "there was none";

    const auto beaten = [this](const char* command) {
        const Json::Value opponents = ask(command)["opponents"];
        return std::count_if(opponents.begin(), opponents.end(), [](const auto& one) { return one["lose"] == 1; });
    };
    EXPECT_EQ(beaten("oppose.getInfo"), 1);
    EXPECT_EQ(beaten("oppose.reflashOpponents"), 0);
}

// At 23 o'clock victories count, on Sundays the rank; each pays once, whenever he comes back.
TEST_F(PracticeTest, TheArenaSettlesDaysAndWeeks) {
    start(R"("arena":{"victory":10,"point":35})", 12);
    const auto waiting = [this](const char* award) { return ask("oppose.getInfo")["basic"][award].asInt(); };
    EXPECT_EQ(ask("oppose.getInfo")["balanceResidueSecond"], 6 * day + 13 * hour);
    EXPECT_EQ(ask("oppose.getAward", R"({"weekly":0})")["e"], 60002);
    Clock::advance(13 * hour);
    EXPECT_EQ(waiting("dayaward"), 3);
    EXPECT_EQ(waiting("weekaward"), 0);
    EXPECT_EQ(fightFirst()["e"], 50006);
    EXPECT_EQ(ask("oppose.getAward", R"({"weekly":0})")["items"][0]["52"], 20000);
    EXPECT_EQ(waiting("dayaward"), 0);
    for (const int days : {-1, 1}) {
        Clock::advance(days * day);
        EXPECT_EQ(waiting("dayaward"), 0) << "the clock was set back";
    }
    Clock::advance(hour);
    EXPECT_EQ(waiting("victory"), 0);

    Clock::advance(10 * day);
    EXPECT_EQ(waiting("dayaward"), 0) << "he wasn't there";
    EXPECT_EQ(waiting("weekaward"), 4) << "the 10th place, the last of its bracket";
    EXPECT_EQ(ask("oppose.getAward", R"({"weekly":1})")["items"][0]["52"], 300000);
    EXPECT_EQ(ask("oppose.getAward", R"({"weekly":1})")["e"], 60002);
}

TEST_F(PracticeTest, ResetsCostMoreEachTimeAndTheNextDayIsFree) {
    start(R"("tower":{"record":9,"floor":7},"treasury":{"status":2003,"free":0})");
    EXPECT_EQ(ask("tower.reset")["treasure"], 75);
    EXPECT_EQ(ask("tower.reset")["e"], 50001) << "he stands on the ground";
    ASSERT_TRUE(fight("tower.fight", R"("floor":1)").isMember("items"));
    EXPECT_EQ(ask("tower.reset")["treasure"], 25);
    ASSERT_TRUE(fight("tower.fight", R"("floor":1)").isMember("items"));
    EXPECT_EQ(ask("tower.reset")["e"], 20002);

    Json::Value house = ask("equip.reset");
    EXPECT_EQ(house["treasure"], 5);
    EXPECT_EQ(house["fightStatus"], 0);
    EXPECT_EQ(house["residueNum"], 1);
    EXPECT_EQ(ask("equip.reset")["treasure"], 5) << "the run that he paid for hasn't begun";
    EXPECT_EQ(fight("equip.fight", R"("missionMain":1,"missionSecondary":1)")["fightMissionStatus"]["residueNum"], 0);
    EXPECT_EQ(ask("equip.reset")["e"], 20002);

    Clock::advance(day);
    house = ask("equip.fightStatus");
    EXPECT_EQ(house["residueNum"], 1);
    EXPECT_EQ(house["buyFightNum"], 0);
    const Json::Value tower = ask("tower.enter", R"({"rank":1})");
    EXPECT_EQ(tower["tower_currentfloor"], 0);
    EXPECT_EQ(tower["tower_reset"], 0);
    EXPECT_EQ(tower["tower_record"], 9);
    EXPECT_EQ(tower["tower_rank"][0]["f"], 9);
}

TEST_F(PracticeTest, DungeonsAndBossesKeepTheirDays) {
    start("");
    constexpr const char* open[] = {"1", "24", "3", "14", "2", "34", "1234"};  // from Monday
    for (int weekday = 0; weekday < 7; ++weekday) {
        std::string found;
        for (const char* dungeon : {"1", "2", "3", "4"})
            if (ask("activityectypal.mission_log", std::string(R"({"ectypalId":)") + dungeon + "}")["e"] == 0)
                found += dungeon;
        EXPECT_EQ(found, open[weekday]);
        const Json::Value boss = ask("stir.todayOpen");
        EXPECT_EQ(boss["todayOpen"], weekday + 1);
        EXPECT_EQ(boss["residueTime"], 14 * hour);
        Clock::advance(day);
    }
    fight("activityectypal.fight", R"("ectypalId":1,"missionId":12)");
    const Json::Value left = ask("activityectypal.mission_log", R"({"ectypalId":1})")["mission_log"];
    EXPECT_EQ(left["1"], 2);
    EXPECT_EQ(left["2"], 1);
}

// Who was beaten on a Friday is stronger on the next one, and nobody else is.
TEST_F(PracticeTest, EachDaysBossGrowsByItself) {
    start("");
    Clock::advance(4 * day);
    const int friday = ask("stir.todayOpen")["bossLevel"].asInt();
    const Json::Value won = fight("stir.fight", R"("missionMain":5)");
    ASSERT_TRUE(won["bossLevel"] == friday + 1) << won;
    Clock::advance(day);
    const int saturday = ask("stir.todayOpen")["bossLevel"].asInt();
    EXPECT_LT(saturday, friday);
    Clock::advance(6 * day);
    EXPECT_EQ(ask("stir.todayOpen")["bossLevel"], friday + 1);
}

// The page of each boss names five cards: one of them comes now and then.
TEST_F(PracticeTest, BossesOfTheWelkinLeaveCards) {
    start("");
    int victories = 0, cards = 0;
    for (int today = 1; today <= 7; ++today, Clock::advance(day)) {
        const Json::Value named = json::nested(server::row("stir", "mission_main", today)["battleHero_drop"]);
        for (int i = 0; i < 3; ++i) {
            const Json::Value reply = fight("stir.fight", format(R"("missionMain":%d)", today));
            victories += !reply["dropHeroDebris"].isNull();
            for (const Json::Value& card : reply["item"]["card"]) {
                ++cards;
                EXPECT_NE(std::find(named.begin(), named.end(), card["heroId"]), named.end()) << reply;
            }
        }
    }
    EXPECT_GT(cards, 0);
    EXPECT_LT(cards, victories / 2);
    EXPECT_EQ(int(userOf("1")["UserHero"].size()), 1 + cards);
}

// Whoever plays alone meets people of all levels, who can fight.
TEST_F(PracticeTest, OthersLiveInTheWorldOfALonePlayer) {
    server::World world;
    world.playerOf("1").nickname = "悟空";
    server::addResidents(world);
    EXPECT_EQ(world.players().size(), 41U);
    std::set<std::string> names;
    for (const auto& [id, player] : world.players()) {
        names.insert(player.nickname);
        if (player.account == "1") continue;
        EXPECT_EQ(player.cards.size(), 5U) << player.nickname;
        EXPECT_NE(server::find(player.cards, &server::Card::card_id, player.hero_captain), nullptr);
    }
    EXPECT_EQ(names.size(), 41U);
    EXPECT_EQ(world.playerOf("2").user_id, 10002) << "new players are counted as before";
}

}  // namespace
