#include <gtest/gtest.h>

#include "Classes/control/StoreControl.h"
#include "Classes/util/ConfigDatabase.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "tests/server/Server.h"

using namespace engine;
using gameobject::DrawData;
using gameobject::StoreItem;

namespace {

constexpr int hour = 3600, day = 24 * hour;
constexpr int monday = 1735488000;  // its midnight
constexpr int soldOut = 60004, usedUpToday = 20012, staminaIsFull = 20016;

// The client asks, and must have the same as after a new login.
struct Customer : testing::Test, Server {
    Customer() {
        Clock::hold(monday + 10 * hour);
        Files::setSearchFolders({SOURCE_DIR "assets"});
    }
    ~Customer() override {
        DataManager::clearData();
        Clock::release();
    }
    void enter(int gold, int crystals, int points, const char* more = R"("manual":120)") {
        DataManager::clearData();
        begin(format(
            R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":30,"gold":%d,"treasure":%d,
            "point":%d,"hero_captain":501,"UserHero":[{"card_id":501,"hero_id":1}],%s})",
            gold, crystals, points, more));
        player().readJson(userOf("1"));
        player().loadObjects();
        act("mall.getlist");
    }

    Json::Value act(const std::string& command, const std::string& parameters = "{}") {
        Json::Value request;
        request["m"] = command;
        request["p"] = *json::parse(parameters);
        Json::Value reply = ask("10086", command, parameters);
        control::StoreControl::shareStoreControl().receiveData(json::write(reply), request);
        const auto fresh = gameobject::User::create();
        fresh->readJson(userOf("1"));
        fresh->loadObjects();
        EXPECT_EQ(summary(player()), summary(*fresh)) << command << parameters;
        return reply;
    }
    int buy(int goods, int count) {
        return act("mall.buyItem", format(R"({"itemId":"%d","buyNum":"%d"})", goods, count))["e"].asInt();
    }
    Json::Value draw(int kind) { return act("mall.draw", format(R"({"drawType":%d,"isFirstDarw":0})", kind)); }

    static std::string summary(const gameobject::User& user) {
        const gameobject::Soul& souls = *user.getSoul();
        std::string text = format("gold %d crystals %d points %d stamina %d leadership %d souls %d %d", user.getGold(),
                                  user.getTreasure(), user.getPoint(), user.getManual(), user.getLeaderShips(),
                                  souls.getUserUpgradeSoul(), souls.getUserGoldSoul());
        for (const auto& card : user.getUserHeros())
            text += format("\ncard %d: %d", card->getCardID(), card->getHeroID());
        for (const auto& stack : souls.getCardSouls())
            text += format("\nsouls %d: %d", stack->getCard()->getHeroID(), stack->getCount());
        for (const auto& stack : user.getUserEquipDebrises())
            text += format("\nfragments %d: %d", stack->getDebris()->getDebrisID(), stack->getCount());
        return text;
    }
    static std::vector<Ref<StoreItem>> goods() {
        const auto& store = *player().getStoreData();
        std::vector<Ref<StoreItem>> all = store.buyItems;
        all.insert(all.end(), store.exchangeItems.begin(), store.exchangeItems.end());
        return all;
    }
    static const DrawData& drawData() { return *player().getStoreData()->drawData; }
};

TEST_F(Customer, BuysAllThatADayAllowsAndAgainOnTheNextOne) {
    enter(200000, 10000, 10000, R"("manual":60)");
    ASSERT_EQ(goods().size(), 15U);
    const int feast = StoreItem::staminaRefill;
    EXPECT_EQ(buy(feast, 3), 0);
    EXPECT_EQ(player().getTreasure(), 9950) << "the second and the third would do nothing";
    for (int days = 1; days <= 2; ++days) {
        EXPECT_EQ(buy(feast, 1), staminaIsFull);
        for (const auto& each : goods()) {
            const int id = each->getMallItemID(), left = each->getResidueNum();
            if (left == StoreItem::unlimited) continue;
            EXPECT_GT(left, 0) << id;
            EXPECT_EQ(buy(id, left + 1), soldOut) << id;
            EXPECT_EQ(buy(id, left), 0) << id;
            EXPECT_EQ(each->getResidueNum(), 0) << id;
            EXPECT_EQ(buy(id, 1), soldOut) << id;
        }
        Clock::hold(monday + days * day);
        act("mall.getlist");
    }
}

TEST_F(Customer, KeepsWhatHeCantPayForAndWhatDoesntExist) {
    enter(9999, 287, 10, R"("manual":60,"store":{"draw":{"special":1,"ultimate":1}})");
    const std::string before = summary(player());
    EXPECT_EQ(buy(7, 200), 20001);
    EXPECT_EQ(buy(4, 1), 20002);
    EXPECT_EQ(buy(27, 1), 20004);
    EXPECT_EQ(buy(999, 1), soldOut);
    for (const int count : {0, -5}) EXPECT_EQ(buy(1, count), 10001);
    EXPECT_EQ(draw(1)["e"], 20001);
    EXPECT_EQ(draw(2)["e"], 20002);
    EXPECT_EQ(draw(3)["e"], 20002);
    EXPECT_EQ(draw(4)["e"], 10001);
    EXPECT_EQ(summary(player()), before);
    act("mall.getlist");
    for (const auto& each : goods()) EXPECT_NE(each->getResidueNum(), 0);
}

// As the clocks on the screen say: three times a day for gold, every other day for crystals.
TEST_F(Customer, DrawsFreeWhenTheClockHasRunOut) {
    enter(30000, 288, 0);
    const auto now = [] { return int(Clock::now()); };
    for (const int wait : {600, 600, 14 * hour - 1200}) {
        EXPECT_LE(drawData().special, now());
        EXPECT_EQ(draw(1).isMember("times"), wait == 600) << "the reminder always comes after ten minutes";
        EXPECT_EQ(drawData().special, now() + wait);
        Clock::advance(wait - 1);
        const int gold = player().getGold();
        EXPECT_FALSE(draw(1).isMember("times"));
        EXPECT_EQ(player().getGold(), gold - 10000);
        Clock::advance(1);
    }
    EXPECT_EQ(draw(1)["e"], 0) << "he has no gold left";

    EXPECT_EQ(draw(2)["e"], 0);
    EXPECT_EQ(drawData().ultimate, now() + 2 * day);
    Clock::advance(2 * day - 1);
    EXPECT_EQ(draw(2)["treasure"], 0);
    Clock::advance(1);
    EXPECT_EQ(draw(2)["e"], 0);
    EXPECT_EQ(player().getTreasure(), 0);
}

TEST_F(Customer, DrawsForCrystalsTenTimesADayAndTenAtOnceOnce) {
    enter(0, 20000, 0);
    for (int days = 1; days <= 2; ++days) {
        for (int i = 0; i < 10; ++i) EXPECT_EQ(draw(2)["e"], 0);
        EXPECT_EQ(draw(2)["e"], usedUpToday);
        EXPECT_EQ(drawData().getDrawTimes(), DrawData::most);
        EXPECT_EQ(draw(3)["e"], 0);
        EXPECT_GE(player().getUserHeros().back()->getHero()->getHeroQuality(), 4) << "the last one is at least purple";
        EXPECT_EQ(draw(3)["e"], usedUpToday);
        EXPECT_EQ(drawData().getTenDrawTimes(), DrawData::mostTens);
        Clock::hold(monday + days * day);
        act("mall.getlist");
    }
    EXPECT_EQ(player().getUserHeros().size(), 41U);
}

TEST_F(Customer, DrawsABlueHeroFirst) {
    constexpr int newcomers = 40;
    std::string players;
    for (int id = 1; id <= newcomers; ++id)
        players +=
            format(R"(%s{"account":"%d","registered":1,"user_id":%d,"treasure":288})", id > 1 ? "," : "", id, id);
    begin(players);
    int blueLater = 0;
    const auto isBlue = [this](int id) {
        const Json::Value hero =
            ask(std::to_string(id), "mall.draw", R"({"drawType":2,"isFirstDarw":0})")["cards"][0][1];
        return util::tables().getHeroByID(hero.asInt())->getHeroQuality() == 3;
    };
    for (int id = 1; id <= newcomers; ++id) {
        EXPECT_TRUE(isBlue(id)) << id;
        blueLater += isBlue(id);
    }
    EXPECT_LT(blueLater, newcomers);
}

}  // namespace
