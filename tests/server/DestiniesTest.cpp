#include "Classes/control/DestinyControl.h"
#include "Classes/ui/destiny/DestinyGrowth.h"
#include "tests/server/Client.h"

namespace {

// 501 and 502 fight, 503 is at home. 31 and 32 strengthen the attack, 33 and 34 (by percent) the life; 35 is white.
constexpr const char* destinies = R"({"id":31,"grid_id":302,"level":3,"cur_exp":50},{"id":32,"grid_id":502},
    {"id":33,"grid_id":201},{"id":34,"grid_id":409,"level":2},{"id":35,"grid_id":101,"level":9,"cur_exp":500},
    {"id":36,"grid_id":303,"level":4,"cur_exp":30},{"id":37,"grid_id":505,"level":9},{"id":38,"grid_id":201,"level":9,"cur_exp":480})";

struct Seer : testing::Test, Client {
    explicit Seer(int gold = 1000000, const char* owned = destinies, int level = 30)
        : Client(engine::format(R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":%d,"gold":%d,
        "treasure":100,"leaderships":40,"hero_captain":501,"hero_team":[502],
        "UserHero":[{"card_id":501,"hero_id":5,"hero_level":40,"hero_grids":"[31]"},{"card_id":502,"hero_id":106},
                    {"card_id":503,"hero_id":1}],"UserGrid":[%s]})",
                                level, gold, owned)) {}
    using Client::act;
    int act(const std::string& command, const std::string& parameters) {
        return act(control::DestinyControl::shareDestinyControl(), command, parameters);
    }
    int draw(int type) { return act("penetrate.getGrid", engine::format(R"({"type":%d})", type)); }
    int stage() { return ask("10086", "penetrate.get_penetrate_lv", "{}")["penetrate_level"].asInt(); }
    int putOn(int card, int destiny, int replaced = 0) {
        return act("penetrate.equip",
                   engine::format(R"({"card_id":%d,"grid_id":%d,"replace_id":%d})", card, destiny, replaced));
    }
    int feed(int destiny, const std::string& food) {
        return act("penetrate.devour", engine::format(R"({"devourid":%d,"by_devourids":[%s]})", destiny, food.c_str()));
    }
    static const gameobject::UserDestiny& destiny(int id) { return *player().getUserDestinyById(id); }
    static std::string worn(int card) {
        std::string ids;
        for (const int id : Client::card(card).getHeroGridIds()) ids += std::to_string(id) + " ";
        return ids;
    }
};

TEST_F(Seer, ADestinyHasOneWearerWhoHasOneOfAKind) {
    const int attack = card(501).getAttackFinal(), life = card(501).getHpFinal();
    EXPECT_EQ(putOn(501, 34), 0);
    EXPECT_GT(card(501).getHpFinal(), life);
    EXPECT_EQ(putOn(501, 33), 40010) << "life by percent is life, too";
    EXPECT_EQ(putOn(501, 32), 40010);
    EXPECT_EQ(putOn(501, 32, 31), 0);
    EXPECT_EQ(card(501).getAttackFinal(), attack + 160 - 67);
    EXPECT_EQ(worn(501), "32 34 ") << "on the same place";
    EXPECT_EQ(putOn(502, 34), 0) << "and the first one does without";
    EXPECT_EQ(worn(501) + worn(502), "32 34 ");
    EXPECT_EQ(card(501).getHpFinal(), life);
    // Sent before it heard of that: what it replaces isn't there any more.
    EXPECT_EQ(putOn(501, 33, 34), 0);
    EXPECT_EQ(putOn(501, 33), 0) << "again";
    EXPECT_EQ(worn(501) + worn(502), "32 33 34 ");
    EXPECT_EQ(putOn(501, 35), 10001) << "white";
    EXPECT_EQ(putOn(501, 99), 40004);
    EXPECT_EQ(putOn(999, 33), 30001);
}

TEST_F(Seer, FoodIsWorthWhatWentIntoIt) {
    const auto grows = [&](int id, int food, int level, int exp) {
        DestinyGrowth preview(destiny(id));
        preview.eat(destiny(food));
        EXPECT_EQ(feed(id, std::to_string(food)), 0);
        EXPECT_EQ(std::pair(destiny(id).getLevel(), destiny(id).getExp()), std::pair(level, exp));
        EXPECT_EQ(std::pair(preview.level(), preview.exp()), std::pair(level, exp)) << "what the page has promised";
        EXPECT_EQ(player().getUserDestinyById(food), nullptr);
    };
    const int attack = card(501).getAttackFinal();
    grows(31, 35, 3, 60);  // a white one is worth 10, however far it has grown
    grows(31, 36, 5, 0);   // 90, 612 for its levels and 30: two levels, to the point
    EXPECT_EQ(card(501).getAttackFinal(), attack + 94 - 67);
    grows(38, 33, 10, 24);
    EXPECT_EQ(feed(38, "31"), 40005);
}

TEST_F(Seer, WhatIsWornOrBetterIsNoFood) {
    const std::string before = summary(player());
    EXPECT_EQ(feed(32, "36,31"), 40009) << "worn";
    EXPECT_EQ(feed(36, "32"), 10001) << "better";
    EXPECT_EQ(feed(32, "36,36"), 10001);
    EXPECT_EQ(feed(32, "32"), 10001);
    EXPECT_EQ(feed(32, ""), 10001);
    EXPECT_EQ(feed(32, "36,99"), 40004);
    EXPECT_EQ(feed(35, "33"), 10001) << "white ones don't grow";
    EXPECT_EQ(summary(player()), before);

    // Two devices, each with an order that was right when it was sent.
    EXPECT_EQ(putOn(501, 36), 0);
    EXPECT_EQ(feed(32, "36"), 40009);
    EXPECT_EQ(feed(32, "33"), 0);
    EXPECT_EQ(putOn(501, 33), 40004);
}

TEST_F(Seer, EachStageHasItsPriceAndItsQualities) {
    constexpr int prices[] = {0, 200, 300, 600, 1200, 2400}, worst[] = {0, 1, 1, 1, 2, 2}, best[] = {0, 2, 2, 3, 4, 5};
    int reached = 0;
    for (int i = 0; i < 200; ++i) {
        const int now = stage(), gold = player().getGold();
        ASSERT_EQ(draw(1), 0);
        EXPECT_EQ(gold - player().getGold(), prices[now]);
        const int quality = player().getUserDestinys().back()->getDestiny()->getQuality();
        EXPECT_TRUE(quality >= worst[now] && quality <= best[now]) << quality << " at " << now;
        EXPECT_TRUE(stage() == 1 || stage() == now + 1);
        reached = std::max(reached, now);
    }
    EXPECT_GE(reached, 3);
    EXPECT_EQ(ask("10086", "activity.getHomeDate", "{}")["dailyTask"][13].asInt(), 5);
    while (stage() > 3) draw(1);
    EXPECT_EQ(draw(2), 0);
    EXPECT_EQ(stage(), 4);
    EXPECT_EQ(player().getTreasure(), 20);
    EXPECT_EQ(draw(2), 40011);
    const std::size_t before = player().getUserDestinys().size();
    EXPECT_EQ(draw(3), 0);
    EXPECT_EQ(player().getUserDestinys().size(), before + 10);
}

struct Beginner : Seer {
    explicit Beginner(int gold = 450, int level = 12) : Seer(gold, "", level) {}
};
struct Child : Beginner {
    Child() : Beginner(450, 11) {}
};

TEST_F(Beginner, GetsOneToWearAndAsManyAsHeCanPay) {
    EXPECT_EQ(draw(3), 0);
    const auto& drawn = player().getUserDestinys();
    EXPECT_EQ(drawn.front()->getDestiny()->getQuality(), 2);
    EXPECT_EQ(drawn.size(), player().getGold() == 250 ? 1U : 2U) << "the second one may cost 300";
    while (player().getGold() >= 200 && draw(1) == 0) continue;
    EXPECT_EQ(draw(1), 20001);
    EXPECT_EQ(draw(3), 20001);
    EXPECT_EQ(putOn(503, drawn.front()->getUserDestinyId()), 0);
}

TEST_F(Child, HasToWait) {
    EXPECT_EQ(draw(1), 20009);
}

}  // namespace
