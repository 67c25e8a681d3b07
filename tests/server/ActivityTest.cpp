#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "server/Tables.h"
#include "tests/server/Server.h"

using namespace engine;

namespace {

constexpr int minute = 60, hour = 60 * minute, day = 24 * hour;
constexpr int newYearsEve = 1767110400;  // its midnight

struct ActivityTest : testing::Test, Server {
    ActivityTest() {
        Clock::hold(newYearsEve + 9 * hour);
        Files::setSearchFolders({SOURCE_DIR "assets"});
    }
    ~ActivityTest() override { Clock::release(); }

    void start(const std::string& more) {
        begin(R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":10,"gold":0,"treasure":100,)"
              R"("lefttime":100000,)" +
              more + "}");
    }
    Json::Value ask(const std::string& command, const std::string& parameters = "{}") {
        return Server::ask("10086", command, parameters);
    }
    int code(const std::string& command, const std::string& parameters = "{}") {
        return ask(command, parameters)["e"].asInt();
    }
    int openBox(int number) { return code("sercetBox.getsercetBox", format(R"({"boxNum":"%d"})", number)); }
    int opened() { return ask("activity.getHomeDate")["boxNum"].asInt(); }
};

TEST_F(ActivityTest, StaminaWaitsOnceInEachWindow) {
    for (const auto& [time, claimed, stamina, expected] : {std::tuple(10 * hour - 1, 0, 60, 60002),
                                                           {10 * hour, 0, 60, 0},
                                                           {14 * hour - 1, 0, 60, 0},
                                                           {14 * hour, 0, 60, 60002},
                                                           {13 * hour, 202512311, 60, 60001},
                                                           {18 * hour, 202512311, 60, 0},
                                                           {22 * hour - 1, 202512312, 60, 60001},
                                                           {22 * hour, 0, 60, 60002},
                                                           {day + 10 * hour, 202512311, 60, 0},
                                                           {12 * hour, 0, 120, 20016}}) {
        Clock::hold(newYearsEve + time);
        Server server;
        server.begin(format(R"({"account":"1","registered":1,"user_id":10086,"lefttime":100000,"manual":%d,)"
                            R"("activities":{"recovered":%d}})",
                            stamina, claimed));
        EXPECT_EQ(server.code("10086", "activity.renew", "{}"), expected) << time / hour;
        EXPECT_EQ(server.userOf("1")["manual"], expected == 0 ? 120 : stamina);
    }
}

TEST_F(ActivityTest, WishesNeedTimeAndDaysInARowBringBlessings) {
    start(R"("manual":60)");
    EXPECT_EQ(ask("activity.wish")["gold"], 2000);
    EXPECT_EQ(code("activity.wish"), 50004);
    Clock::advance(-hour);
    EXPECT_EQ(ask("activity.getWish")["wish"]["cd"], 30 * minute) << "also when the clock is set back";
    for (int i = 0; i < 2; ++i) {
        Clock::advance(30 * minute);
        EXPECT_EQ(code("activity.wish"), 0);
    }
    Clock::advance(hour);
    EXPECT_EQ(code("activity.wish"), 20012);
    EXPECT_EQ(code("activity.getWishAward"), 60002);

    // Over the new year.
    for (int days = 2; days <= 12; ++days) {
        Clock::advance(day);
        const Json::Value wish = ask("activity.wish")["wish"];
        EXPECT_EQ(wish["continuous"], days);
        ASSERT_EQ(wish["complete"].asInt() > 0, days % 3 == 0) << days;
        if (days % 3 != 0) continue;
        Clock::advance(hour);
        EXPECT_EQ(code("activity.wish"), 60020);
        const Json::Value blessing = ask("activity.getWishAward")["items"][0];
        EXPECT_EQ(blessing["55"].asInt(), days < 12 ? 20 : 0);
        EXPECT_EQ(blessing["39"].size(), days < 12 ? 0U : 1U);
        EXPECT_EQ(code("activity.getWishAward"), 60002);
    }
    Clock::advance(day);
    EXPECT_EQ(ask("activity.wish")["wish"]["continuous"], 1);
    Clock::advance(2 * day);
    EXPECT_EQ(ask("activity.getWish")["wish"]["continuous"], 0) << "a day was left out";
}

TEST_F(ActivityTest, BoxesOpenInOrderAndNewOnesComeEachEightHours) {
    start(R"("manual":60)");
    EXPECT_EQ(code("sercetBox.refresh"), 60002);
    EXPECT_EQ(openBox(2), 60002);
    for (int box = 1; box <= 6; ++box) EXPECT_EQ(openBox(box), 0);
    EXPECT_EQ(openBox(6), 60001);
    EXPECT_EQ(openBox(7), 60002);
    EXPECT_EQ(ask("sercetBox.refresh")["treasure"], 85) << "there were five in a box";
    EXPECT_EQ(openBox(1), 0);

    Clock::advance(8 * hour - 1);
    EXPECT_EQ(opened(), 1);
    Clock::advance(1);
    EXPECT_EQ(opened(), 0);
    Clock::advance(20 * hour);
    EXPECT_EQ(ask("activity.getHomeDate")["refreshTime"], 4 * hour) << "at the same hours, whenever he looks";
}

TEST_F(ActivityTest, ASurplusHeroGoesForAnotherOneOfHisQualityOnceADay) {
    start(R"("hero_captain":501,"hero_team":[502],"defend_team":[503],"UserHero":[{"card_id":501,"hero_id":19},
        {"card_id":502,"hero_id":24},{"card_id":503,"hero_id":28},{"card_id":504,"hero_id":101},
        {"card_id":505,"hero_id":24,"hero_equips":"[601]"},{"card_id":506,"hero_id":28},{"card_id":507,"hero_id":241}],
        "UserEquips":[{"id":601,"equip_id":1011}])");
    const auto exchange = [this](const char* card) {
        return ask("exchangeCard.exchangeOldCard", format(R"({"cardId":"%s"})", card));
    };
    for (const auto& [card, refusal] : {std::pair("", 30001),
                                        {"7", 30001},
                                        {"501", 30002},
                                        {"502", 30002},
                                        {"503", 30002},
                                        {"504", 60021},
                                        {"507", 60022}})
        EXPECT_EQ(exchange(card)["e"], refusal) << card;
    const Json::Value won = exchange("505")["items"][0]["2001"][0];
    EXPECT_EQ(exchange("506")["e"], 20012);

    const Json::Value user = userOf("1");
    EXPECT_EQ(user["UserHero"].size(), 7U);
    EXPECT_EQ(user["UserEquips"].size(), 1U) << "what he wore stays";
    for (const Json::Value& card : user["UserHero"]) EXPECT_NE(card["card_id"], 505);
    for (const Json::Value& hero : server::table("heros")) {
        if (hero["hero_id"] != won[1]) continue;
        EXPECT_EQ(hero["hero_quality"], 3);
        EXPECT_NE(hero["picindex"], 8) << "the same figure";
    }
    Clock::advance(day);
    EXPECT_EQ(exchange("506")["e"], 0);
}

}  // namespace
