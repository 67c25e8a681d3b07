#include <gtest/gtest.h>

#include "server/Strength.h"
#include "server/battle/Fight.h"
#include "server/battle/Record.h"

using namespace server;
using namespace server::battle;

namespace {

Fighter somebody(const char* name, int level, int place) {
    for (int id = 1; id < 1000; ++id)
        if (const Hero* hero = roster().hero(id); hero && hero->name == name)
            return roster().fighter(*hero, level, place);
    ADD_FAILURE() << name;
    return {};
}

Team anybody(std::mt19937& random) {
    Team team;
    const int level = 1 + int(random() % 99);
    for (int place = 0; place < places; ++place)
        if (const Hero* hero = roster().hero(int(random() % 600)); hero && random() % 2)
            team.push_back(roster().fighter(*hero, level, place));
    return team.empty() ? Team{somebody("石猴", level, 4)} : team;
}

// Any heroes at any places: the record tells a battle that can be played, and the same seed tells the same one.
TEST(Battle, EveryRecordCanBePlayedToItsEnd) {
    std::mt19937 random(7);
    int won = 0;
    constexpr int battles = 3000;
    for (int i = 0; i < battles; ++i) {
        const Team players = anybody(random);
        std::vector<Team> waves;
        for (unsigned count = 1 + random() % 3; count > 0; --count) waves.push_back(anybody(random));
        std::mt19937 luck(std::mt19937::result_type{1} + i), same = luck;
        std::string record, again;
        const Outcome outcome = fight(players, waves, luck, &record);
        ASSERT_EQ(faultIn(record, players, waves), "") << record;
        won += outcome.won;
        fight(players, waves, same, &again);
        ASSERT_EQ(record, again);
    }
    EXPECT_GT(won, battles / 10);
    EXPECT_LT(won, battles * 9 / 10);
}

// How often each place was the first to be reached, by a side's very first strike.
std::array<int, places> firstReached(const Fighter& attacker, const Team& enemies) {
    std::array<int, places> reached{};
    for (unsigned seed = 0; seed < 1000; ++seed) {
        std::mt19937 random(seed);
        std::string record;
        fight({attacker}, {enemies}, random, &record);
        ++reached[std::size_t(std::atoi(record.c_str() + record.find(";5:") + 3))];
    }
    return reached;
}

TEST(Battle, FightersAimAsTheirSkillAndClassSay) {
    const Team lines{somebody("石怪", 20, 1), somebody("石怪", 20, 4), somebody("石怪", 20, 7)};
    const auto warrior = firstReached(somebody("哪吒", 20, 4), lines),
               hunter = firstReached(somebody("大羿", 20, 4), lines);
    EXPECT_GT(warrior[1], 4 * warrior[7]);
    EXPECT_GT(hunter[7], 3 * hunter[1]);
    // 横扫 reaches the front line, or whoever stands nearest to it.
    EXPECT_EQ(firstReached(somebody("石猴", 20, 4), lines)[1], 1000);
    EXPECT_EQ(firstReached(somebody("石猴", 20, 4), {lines[1], lines[2]})[4], 1000);
}

TEST(Battle, WhoCannotWinInThirtyRoundsHasLost) {
    Fighter rock = somebody("石怪", 1, 1);
    rock.hp = 1000000;
    std::mt19937 random(1);
    std::string record;
    EXPECT_FALSE(fight({rock}, {{rock}}, random, &record).won);
    EXPECT_TRUE(record.ends_with("|1:30;f:1")) << record.substr(record.rfind('|'));
}

TEST(Battle, RecordsThatCannotBePlayedAreFound) {
    const Team players{somebody("石猴", 1, 4)};
    const std::vector<Team> waves{{somebody("树妖", 1, 1)}, {somebody("树妖", 1, 7)}};
    const int most = waves[0][0].hp;
    const std::string kill = ";6:" + std::to_string(most) + ";8:1;9:0;11:10005|";
    const std::string first = "1:1;2:1;3:4;4:2;5:1" + kill, second = "1:1;2:1;3:4;4:2;5:7" + kill;
    EXPECT_EQ(faultIn(first + "2:0|" + second + "1:1;s:1", players, waves), "");
    const std::vector<std::string> allBroken{"",
                                             first + "2:0|" + second,
                                             first + second + "1:1;s:1",
                                             first + "1:1;s:1",
                                             "2:0|" + second + "1:1;s:1",
                                             first + first + "1:1;f:1",
                                             "1:1;2:1;3:4;4:2;5:1;6:5;8:0,0;9:0;11:10005|1:1;f:1",
                                             "1:1;2:1;3:4;4:2;5:1;6:5;8:1;9:0;11:10005|1:1;f:1",
                                             "1:1;2:1;3:3;4:2;5:1;6:5;8:0;9:0;11:10005|1:1;f:1",
                                             "1:1;2:1;3:4;4:2;5:1,1;6:5,5;8:0,0;9:0,0;11:10005|1:1;f:1",
                                             "1:x;f:1",
                                             "1:1;f:1|1:1;f:1"};
    for (const std::string& broken : allBroken) EXPECT_NE(faultIn(broken, players, waves), "") << broken;
}

}  // namespace
