#include "Classes/control/StoreControl.h"
#include "Classes/data/ConfigDatabase.h"
#include "Classes/object/Rules.h"
#include "engine/base/Clock.h"
#include "tests/server/Client.h"

using namespace engine;
using gameobject::DrawData;
using gameobject::StoreItem;

namespace {

constexpr int hour = 3600, day = 24 * hour;
constexpr int monday = 1735488000;  // its midnight
constexpr int soldOut = 60004, usedUpToday = 20012, staminaIsFull = 20016;

struct Morning {
    Morning() { Clock::hold(monday + 10 * hour); }
    ~Morning() { Clock::release(); }
};

struct Customer : Morning, Client {
    Customer(int gold, int crystals, int points, const char* more = R"("manual":120)")
        : Client(format(R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":30,"gold":%d,
              "treasure":%d,"point":%d,"hero_captain":501,"UserHero":[{"card_id":501,"hero_id":1}],%s})",
                        gold, crystals, points, more)) {
        look();
    }
    int act(const std::string& command, const std::string& parameters) {
        return Client::act(control::StoreControl::shareStoreControl(), command, parameters);
    }
    void look() { EXPECT_EQ(act("mall.getlist", "{}"), 0); }
    int buy(int goods, int count) {
        return act("mall.buyItem", format(R"({"itemId":"%d","buyNum":"%d"})", goods, count));
    }
    int draw(int kind) { return act("mall.draw", format(R"({"drawType":%d,"isFirstDarw":0})", kind)); }

    static std::vector<Ref<StoreItem>> goods() {
        const auto& store = *player().getStoreData();
        std::vector<Ref<StoreItem>> all = store.buyItems;
        all.insert(all.end(), store.exchangeItems.begin(), store.exchangeItems.end());
        return all;
    }
    static const DrawData& drawData() { return *player().getStoreData()->drawData; }
};

TEST(Customer, BuysAllThatADayAllowsAndAgainOnTheNextOne) {
    Customer he(200000, 10000, 10000, R"("manual":60)");
    ASSERT_EQ(he.goods().size(), 15U);
    const int feast = rules::feast;
    EXPECT_EQ(he.buy(feast, 3), 0);
    EXPECT_EQ(player().getTreasure(), 9950) << "the second and the third would do nothing";
    for (int days = 1; days <= 2; ++days) {
        EXPECT_EQ(he.buy(feast, 1), staminaIsFull);
        for (const auto& each : he.goods()) {
            const int id = each->getMallItemID(), left = each->getResidueNum();
            if (left == StoreItem::unlimited) continue;
            EXPECT_GT(left, 0) << id;
            EXPECT_EQ(he.buy(id, left + 1), soldOut) << id;
            EXPECT_EQ(he.buy(id, left), 0) << id;
            EXPECT_EQ(each->getResidueNum(), 0) << id;
            EXPECT_EQ(he.buy(id, 1), soldOut) << id;
        }
        Clock::hold(monday + days * day);
        he.look();
    }
}

TEST(Customer, KeepsWhatHeCantPayForAndWhatDoesntExist) {
    Customer he(9999, 287, 10, R"("manual":60,"store":{"draw":{"special":1,"ultimate":1}})");
    const std::string before = he.summary(player());
    EXPECT_EQ(he.buy(7, 200), 20001);
    EXPECT_EQ(he.buy(4, 1), 20002);
    EXPECT_EQ(he.buy(27, 1), 20004);
    EXPECT_EQ(he.buy(999, 1), soldOut);
    for (const int count : {0, -5}) EXPECT_EQ(he.buy(1, count), 10001);
    EXPECT_EQ(he.draw(1), 20001);
    EXPECT_EQ(he.draw(2), 20002);
    EXPECT_EQ(he.draw(3), 20002);
    EXPECT_EQ(he.draw(4), 10001);
    EXPECT_EQ(he.summary(player()), before);
    he.look();
    for (const auto& each : he.goods()) EXPECT_NE(each->getResidueNum(), 0);
}

// As the clocks on the screen say: three times a day for gold, every other day for crystals.
TEST(Customer, DrawsFreeWhenTheClockHasRunOut) {
    Customer he(30000, 288, 0);
    const auto now = [] { return int(Clock::now()); };
    for (const int wait : {600, 600, 14 * hour - 1200}) {
        EXPECT_LE(he.drawData().special, now());
        EXPECT_EQ(he.draw(1), 0);
        EXPECT_EQ(he.drawData().special, now() + wait);
        Clock::advance(wait - 1);
        const int gold = player().getGold();
        EXPECT_EQ(he.draw(1), 0);
        EXPECT_EQ(player().getGold(), gold - 10000);
        Clock::advance(1);
    }
    EXPECT_EQ(he.drawData().times, 2) << "the third one brought no reminder, which would come too early";
    EXPECT_EQ(he.draw(1), 0) << "he has no gold left";

    EXPECT_EQ(he.draw(2), 0);
    EXPECT_EQ(he.drawData().ultimate, now() + 2 * day);
    Clock::advance(2 * day - 1);
    EXPECT_EQ(he.draw(2), 0);
    EXPECT_EQ(player().getTreasure(), 0);
    Clock::advance(1);
    EXPECT_EQ(he.draw(2), 0);
    EXPECT_EQ(player().getTreasure(), 0);
}

TEST(Customer, DrawsForCrystalsTenTimesADayAndTenAtOnceOnce) {
    Customer he(0, 20000, 0);
    for (int days = 1; days <= 2; ++days) {
        for (int i = 0; i < 10; ++i) EXPECT_EQ(he.draw(2), 0);
        EXPECT_EQ(he.draw(2), usedUpToday);
        EXPECT_EQ(he.drawData().getDrawTimes(), rules::drawsADay);
        EXPECT_EQ(he.draw(3), 0);
        EXPECT_GE(player().getUserHeros().back()->getHero()->getHeroQuality(), 4) << "the last one is at least purple";
        EXPECT_EQ(he.draw(3), usedUpToday);
        EXPECT_EQ(he.drawData().getTenDrawTimes(), rules::tenDrawsADay);
        Clock::hold(monday + days * day);
        he.look();
    }
    EXPECT_EQ(player().getUserHeros().size(), 41U);
}

TEST(Customer, DrawsABlueHeroFirst) {
    constexpr int newcomers = 40;
    std::string players;
    for (int id = 1; id <= newcomers; ++id)
        players +=
            format(R"(%s{"account":"%d","registered":1,"user_id":%d,"treasure":288})", id > 1 ? "," : "", id, id);
    Customer he(0, 0, 0);
    he.begin(players);
    int blueLater = 0;
    const auto isBlue = [&](int id) {
        const Json::Value hero =
            he.ask(std::to_string(id), "mall.draw", R"({"drawType":2,"isFirstDarw":0})")["cards"][0][1];
        return util::tables().getHeroByID(hero.asInt())->getHeroQuality() == 3;
    };
    for (int id = 1; id <= newcomers; ++id) {
        EXPECT_TRUE(isBlue(id)) << id;
        blueLater += isBlue(id);
    }
    EXPECT_LT(blueLater, newcomers);
}

}  // namespace
