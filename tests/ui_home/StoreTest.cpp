#include "Classes/control/StoreControl.h"
#include "Home.h"

using gameobject::DrawData;

namespace {

class Store : public Home, public LastBox {
protected:
    static void answer(const std::string& reply) {
        control::StoreControl::shareStoreControl().receiveData(reply);
        Play::run(0.1f);
    }
    void openStore() {
        enter();
        home().openStore(3);
        Play::run(1);
    }
    // So many kinds of goods for gold, of which 8 are left, and one for points.
    static void answerGoods(int count) {
        std::string goods = R"({"mallId":99,"itemId":38,"price":60,"type":2,"residueNum":3})";
        for (int id = 1; id <= count; ++id)
            goods += format(R"(,{"mallId":%d,"itemId":39,"price":%d,"type":0,"residueNum":8})", id, id);
        answer(R"({"m":"mall.getlist","e":0,"mall":[)" + goods + "]}");
    }
    static void choose(const std::string& price) {
        Play::tap("StoreItemCell \"" + price + "\"");
        Play::run(0.1f);
        Play::tap("MainMenuLayer _ensureBtn");
        Play::run(0.5f);
    }
    static bool isChosen(int row) { return shows(format("StoreItemCell[%d] _selectedLabel", row)); }
};

TEST_F(Store, ClocksRunUntilADrawIsFree) {
    openStore();
    Clock::hold(now);
    answer(R"({"m":"mall.getlist","e":0,"draw":{"special":3661,"ultimate":360000,"drawTimes":9,"tenDrawTimes":0}})");
    Play::run(1);
    EXPECT_EQ(Play::text("_normal_time"), "01:01:01");
    EXPECT_EQ(Play::text("_specialTime"), "100:00:00");
    EXPECT_TRUE(enabled("_freeLuckyBTN2"));
    EXPECT_TRUE(enabled("_freeLuckyBTN3"));
    Clock::hold(now + 3659);
    Play::run(1);
    EXPECT_TRUE(shows("_timesLayer[1]"));
    Clock::hold(now + 3661);
    Play::run(1);
    EXPECT_FALSE(shows("_timesLayer[1]"));
    EXPECT_TRUE(shows("_freeLayer[1]"));
    EXPECT_FALSE(shows("_freeLayer[2]"));

    answer(R"({"m":"mall.draw","e":0,"type":2,"left":172800,"drawTimes":10,"tenDrawTimes":1})");
    Play::run(1);
    EXPECT_FALSE(enabled("_freeLuckyBTN2"));
    EXPECT_FALSE(enabled("_freeLuckyBTN3"));
    EXPECT_EQ(Play::text("_specialTime").substr(0, 2), "47");
}

TEST_F(Store, OnlyWhoCanPayDraws) {
    const struct {
        int gold, crystals, left;
        const char* button;
        bool draws;
    } cases[] = {
        {9999, 0, 60, "_freeLuckyBTN1", false}, {10000, 0, 60, "_freeLuckyBTN1", true},
        {0, 0, 0, "_freeLuckyBTN1", true},      {0, 287, 60, "_freeLuckyBTN2", false},
        {0, 288, 60, "_freeLuckyBTN2", true},   {0, 0, 0, "_freeLuckyBTN2", true},
        {0, 2587, 0, "_freeLuckyBTN3", false},  {0, 2588, 60, "_freeLuckyBTN3", true},
    };
    openStore();
    for (const auto& each : cases) {
        player().setGold(each.gold);
        player().setTreasure(each.crystals);
        answer(format(R"({"m":"mall.getlist","e":0,"draw":{"special":%d,"ultimate":%d}})", each.left, each.left));
        Play::run(1);
        Play::tap(each.button);
        Play::run(0.5f);
        EXPECT_EQ(shows("Alert"), !each.draws) << each.button << " " << each.gold << " " << each.crystals;
        if (shows("Alert _cancel"))
            Play::tap("Alert _cancel");
        else if (shows("Alert"))
            Play::tap("Alert _ok");
        Play::run(0.5f);
    }
}

TEST_F(Store, ThePlayersChoiceLastsUntilHeChangesTheTab) {
    openStore();
    Play::tap("_storeItem");
    answerGoods(20);
    Play::drag({480, 300}, {480, 500});
    Play::run(1);
    choose("9");
    const int chosen = isChosen(1) ? 1 : isChosen(2) ? 2 : isChosen(3) ? 3 : 0;
    ASSERT_NE(chosen, 0);
    for (int i = 0; i < 4; ++i) Play::tap("StoreBuyView add");
    Play::tap("StoreBuyView add10");
    EXPECT_TRUE(shows("StoreBuyView _spriteLimit"));
    EXPECT_EQ(Play::text("_countlabel"), "5");
    Play::tap("StoreBuyView sure");
    Play::run(0.5f);

    answer(R"({"m":"mall.buyItem","e":0,"itemId":9,"residueNum":3,"gold":40000,"items":[{"52":5}]})");
    EXPECT_EQ(told, "购买成功");
    EXPECT_TRUE(isChosen(chosen)) << "the list stays where it is";
    EXPECT_EQ(Play::text(format("StoreItemCell[%d] _remainlabel", chosen)), "剩余购买量:3");
    choose("9");
    EXPECT_EQ(Play::text("_countlabel"), "3") << "no more than there is";
    Play::tap("StoreBuyView cancel");
    Play::run(0.5f);

    Play::tap("_storeExchange");
    Play::run(0.1f);
    EXPECT_FALSE(isChosen(1));
    Play::tap("MainMenuLayer _ensureBtn");
    Play::run(0.5f);
    EXPECT_FALSE(shows("StoreBuyView")) << "nothing is chosen";
    for (int i = 0; i < 2; ++i) {  // also the tab that is chosen already
        Play::tap("_storeItem");
        Play::run(0.1f);
        EXPECT_EQ(Play::text("StoreItemCell[1] _pricelabel"), "1") << "from its top";
        Play::drag({480, 300}, {480, 500});
        Play::run(1);
    }
}

TEST_F(Store, WhoeverHasLeftGetsHisHeroWithoutAReveal) {
    openStore();
    home().openFriend();
    const std::size_t cards = player().getUserHeros().size();
    answer(R"({"m":"mall.draw","e":0,"type":1,"left":600,"gold":7,"cards":[[900,3]]})");
    EXPECT_FALSE(shows("StoreHeroCardAnimationView"));
    EXPECT_EQ(player().getUserHeros().size(), cards + 1);
    EXPECT_EQ(player().getGold(), 7);
    EXPECT_GE(player().getStoreData()->drawData->special, now + 600);
}

}  // namespace
