// What players can fetch: for tasks, for coming each day, and at the new server's wheel.
#include <gtest/gtest.h>

#include <map>

#include "Classes/control/ActivityControl.h"
#include "Classes/control/UserControl.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "server/Rewards.h"
#include "server/Tables.h"
#include "server/Tasks.h"
#include "tests/server/Client.h"

using namespace engine;

namespace {

constexpr int day = 24 * 3600;

struct OnePlayer : Server {
    void beginWith(const std::string& members) {
        begin(R"({"account":"1","registered":1,"user_id":1,"nickname":"a",)" + members + "}");
    }
    int claim(const char* command, const char* parameter, int number) {
        return code("1", command, format(R"({"%s":%d})", parameter, number));
    }
    int gold() { return userOf("1")["gold"].asInt(); }
};

struct DailyGifts : testing::Test, OnePlayer {
    DailyGifts() {
        Clock::hold(1766629800);  // 25 December
        Files::setSearchFolders({SOURCE_DIR "assets"});
    }
    ~DailyGifts() override { Clock::release(); }
};

TEST_F(DailyGifts, ATaskIsPaidOnceAndOnlyWhenItIsDone) {
    const struct {
        int task;
        const char *before, *done;
    } cases[] = {
        {1001, R"("level":4)", R"("level":5)"},
        {2002, R"("mission":1004)", R"("mission":1005)"},
        {3006, R"("UserExt":{"user_tactics":[40001,50002]})", R"("UserExt":{"user_tactics":[50001]})"},
        {4003, R"("UserHero":[{"card_id":501,"hero_id":1}])", R"("UserHero":[{"card_id":501,"hero_id":3}])"},
        {9001, R"("friends":[{"user_id":2,"invite":1}])", R"("friends":[{"user_id":2}])"},
        {9004, R"("vipexp":0)", R"("vipexp":1)"},
        {9005, R"("vip":1)", R"("monthlyVip":{"time":5})"},
        {9005, R"("vip":1)", R"("monthlyVip":{"awardDay":20251220})"},
        {9006, R"("level":60)", R"("practice":{"arena":{"point":20}},"UserHero":[{"card_id":501,"hero_id":1}])"},
    };
    for (const auto& [task, before, done] : cases) {
        const auto claims = [=, task = task](const char* player, std::vector<int> codes) {
            OnePlayer server;
            server.beginWith(player);
            for (const int expected : codes)
                EXPECT_EQ(server.claim("task.submitTask", "taskId", task), expected) << task << " " << player;
        };
        claims(before, {60002});
        claims(done, {0, 60001});
    }
    beginWith(R"("level":1)");
    EXPECT_EQ(claim("task.submitTask", "taskId", 7), 60002);
}

TEST_F(DailyGifts, ADailyTaskIsPaidOnceADay) {
    const std::string friends = R"("friends":[{"user_id":2},{"user_id":3},{"user_id":4},{"user_id":5},{"user_id":6}])";
    std::string players = R"({"account":"1","registered":1,"user_id":1,"nickname":"a","manual":60,)" + friends + "}";
    for (int id = 2; id <= 6; ++id)
        players += format(R"(,{"account":"%d","registered":1,"user_id":%d,"nickname":"%d","friends":[{"user_id":1}]})",
                          id, id, id);
    begin(players);
    constexpr int gifts = 11, staminaIsFull = 20016;
    // Stamina is a part of it. On the second day he has rested: what he can't hold waits for him.
    for (const auto& [today, code, gold, again] :
         {std::tuple(1, 0, 1500, 60001), {2, staminaIsFull, 0, staminaIsFull}}) {
        for (int id = 2; id <= 6; ++id) {
            EXPECT_EQ(claim("activity.getAward", "type", gifts), 60002) << "day " << today << ", friend " << id;
            EXPECT_EQ(claim("friend.sendManual", "friendId", id), 0);
        }
        const int before = this->gold();
        EXPECT_EQ(claim("activity.getAward", "type", gifts), code);
        EXPECT_EQ(this->gold(), before + gold);
        EXPECT_EQ(claim("activity.getAward", "type", gifts), again);
        Clock::advance(day);
    }
    for (const int unknown : {-1, 14, 1000000}) EXPECT_EQ(claim("activity.getAward", "type", unknown), 60002);
}

// Nobody can wait until he has room for what he is given unasked.
TEST_F(DailyGifts, WhatCantWaitHoldsNoStamina) {
    const server::Player rested;
    for (const auto& [name, gift] : {std::pair("loginitems", "detail"), {"vip", "upgrade_award"}})
        for (const Json::Value& row : server::table(name))
            EXPECT_FALSE(server::isWasted(rested, server::giftsOf(row[gift]))) << name << row;
}

// It takes no meals any more.
TEST_F(DailyGifts, AFullGrownDragonsTaskIsDoneEachDay) {
    const int meals = server::DailyDragon;
    OnePlayer younger;
    younger.beginWith(R"("immortalDate":{"sprite_id":10,"level":9})");
    EXPECT_EQ(younger.claim("activity.getAward", "type", meals), 60002);
    beginWith(R"("immortalDate":{"sprite_id":10,"level":10})");
    for (const int today : {1, 2}) {
        EXPECT_EQ(claim("activity.getAward", "type", meals), 0) << "day " << today;
        EXPECT_EQ(claim("activity.getAward", "type", meals), 60001);
        Clock::advance(day);
    }
}

// Without another login: he has only left the game open.
TEST_F(DailyGifts, WhoStaysOverMidnightHasEarnedTheNextDay) {
    beginWith(R"("UserLogin":{"monthlogin":2,"monthaward":1})");
    const auto sign = [&](int number) { return claim("award.getLoginAward", "day", number); };
    EXPECT_EQ(sign(3), 60002);
    EXPECT_EQ(sign(2), 0);
    Clock::advance(day);
    EXPECT_EQ(sign(3), 0);
    EXPECT_EQ(sign(3), 60001);
    Clock::advance(7 * day);  // 2 January
    EXPECT_EQ(sign(4), 60002);
    EXPECT_EQ(sign(1), 0) << "the new month begins anew";
    EXPECT_EQ(ask("1", "activity.getHomeDate", "{}")["User"]["UserLogin"]["monthlogin"], 1);
}

TEST_F(DailyGifts, TheWheelTurnsOnceADayAndForWhatWasBought) {
    beginWith(R"("openServer":{"boughtSpins":1999})");
    std::map<int, int> kinds;
    for (int i = 0; i < 2000; ++i) {
        if (i == 1) Clock::advance(day);  // the free one came first, and is there again
        const Json::Value reply = ask("1", "dial.getDial", "{}");
        ASSERT_EQ(reply["e"], 0);
        ASSERT_EQ(reply["items"].size(), 1u);
        ++kinds[reply["awardId"].asInt()];
    }
    const std::map<int, int> chances{{1, 35}, {2, 15}, {3, 22}, {4, 20}, {5, 3}, {6, 5}};
    ASSERT_EQ(kinds.size(), chances.size());
    for (const auto& [kind, chance] : chances) EXPECT_NEAR(kinds[kind] / 20.0, chance, 4) << kind;

    EXPECT_EQ(ask("1", "dial.getDial", "{}")["dialTimes"], 0);
    EXPECT_EQ(code("1", "dial.getDial", "{}"), 20012);
    Clock::advance(3 * day);
    EXPECT_EQ(code("1", "dial.getDial", "{}"), 0);
    EXPECT_EQ(code("1", "dial.getDial", "{}"), 20012) << "free spins don't pile up";
}

TEST_F(DailyGifts, OneHostAndOneCardADay) {
    beginWith(R"("treasure":15,"openServer":{"hosts":[3,4,5,6,7]})");
    const auto book = [&](int host) { return code("1", "anchor.selectAnchor", format(R"({"anchorId":"%d"})", host)); };
    EXPECT_EQ(book(8), 60003) << "not on offer";
    EXPECT_EQ(book(4), 0);
    EXPECT_EQ(ask("1", "msg.getMails", "{}")["mails"].size(), 1u);
    EXPECT_EQ(book(4), 60009);
    EXPECT_EQ(book(5), 20012);
    const Json::Value others = ask("1", "anchor.refresh", "{}");
    EXPECT_EQ(others["treasure"], 5);
    ASSERT_EQ(others["anchor"].size(), 5u);
    for (const Json::Value& host : others["anchor"]) EXPECT_GT(host.asInt() < 3 ? 8 : host.asInt(), 7) << "a new one";
    EXPECT_EQ(code("1", "anchor.refresh", "{}"), 20002);

    EXPECT_EQ(code("1", "rollCard.roll", "{}"), 0);
    EXPECT_EQ(code("1", "rollCard.roll", "{}"), 20012);
    Clock::advance(day);
    EXPECT_EQ(code("1", "rollCard.roll", "{}"), 0);
    EXPECT_EQ(book(others["anchor"][0].asInt()), 0);

    OnePlayer winner;
    winner.beginWith(R"("openServer":{"hosts":[3,4,5,6,7],"bookings":0,"wonBookings":1})");
    EXPECT_EQ(winner.code("1", "activity.getHomeDate", "{}"), 0);
    Clock::advance(day);
    for (const auto& [host, expected] : {std::pair(3, 0), {4, 0}, {5, 20012}})
        EXPECT_EQ(winner.claim("anchor.selectAnchor", "anchorId", host), expected) << "what the wheel gave stays";
}

// The client adds by itself what it is told of.
TEST_F(DailyGifts, WhatIsFetchedIsThereOnBothSides) {
    Client he(R"({"account":"1","registered":1,"user_id":10086,"nickname":"a","level":90,"mission":13020,"manual":5,)"
              R"("treasure":500,"vipexp":1,"lefttime":100000,"UserLogin":{"monthlogin":20},"hero_captain":501,)"
              R"("dailyTask":[99,99,99,99,99,99,99,99,99,99,99,99,99,99],"openServer":{"boughtSpins":30},)"
              R"("UserHero":[{"card_id":501,"hero_id":1},{"card_id":502,"hero_id":24}]})");
    auto& activities = control::ActivityControl::shareActivityControl();
    const auto fetch = [&](const char* command, const std::string& parameters = "{}") {
        return he.act(activities, command, parameters);
    };
    int tasks = 0;
    for (const Json::Value& task : server::table("tasks"))
        tasks += fetch("task.submitTask", format(R"({"taskId":%d})", task["task_id"].asInt())) == 0;
    EXPECT_GT(tasks, 20);
    for (int type = 0; type < 14; ++type) EXPECT_EQ(fetch("activity.getAward", format(R"({"type":%d})", type)), 0);
    for (int number = 1; number <= 20; ++number)
        EXPECT_EQ(
            he.act(control::UserControl::shareUserControl(), "award.getLoginAward", format(R"({"day":%d})", number)),
            0);
    for (int box = 1; box <= 6; ++box) EXPECT_EQ(fetch("sercetBox.getsercetBox", format(R"({"boxNum":"%d"})", box)), 0);
    for (int spin = 0; spin <= 30; ++spin) EXPECT_EQ(fetch("dial.getDial"), 0);
    for (const char* command : {"sercetBox.refresh", "anchor.refresh", "rollCard.roll", "activity.wish"})
        EXPECT_EQ(fetch(command), 0) << command;
    EXPECT_EQ(fetch("exchangeCard.exchangeOldCard", R"({"cardId":"502"})"), 0);
}

}  // namespace
