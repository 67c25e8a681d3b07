#include "Classes/control/EquipmentControl.h"
#include "Classes/ui/card/HeroEquipmentSaleList.h"
#include "tests/server/Client.h"

namespace {

// 501 and 502 fight, 503 is at home. 41 and 42 are blades, 43 and 44 helmets; 45 is for somebody of level 58.
struct Smithy : testing::Test, Client {
    explicit Smithy(int level = 30, int gold = 100000, int stones = 1000)
        : Client(engine::format(R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":%d,"gold":%d,
        "leaderships":40,"hero_captain":501,"hero_team":[502],"UserExt":{"intensive":%d},
        "UserHero":[{"card_id":501,"hero_id":5,"hero_level":40},{"card_id":502,"hero_id":106,"hero_equips":"[41,43]"},
                    {"card_id":503,"hero_id":1}],
        "UserEquips":[{"id":41,"equip_id":1041,"level":9},{"id":42,"equip_id":1051},{"id":43,"equip_id":1044},
                      {"id":44,"equip_id":1054,"level":12},{"id":45,"equip_id":1111},{"id":46,"equip_id":1011}]})",
                                level, gold, stones)) {}
    using Client::act;
    int act(const std::string& command, const std::string& parameters) {
        return act(control::EquipmentControl::shareEquipmentControl(), command, parameters);
    }
    int putOn(int card, int piece, int replaced = 0) {
        return act("equip.equipToHeros",
                   engine::format(R"({"cardId":%d,"equipId":%d,"replaceId":%d})", card, piece, replaced));
    }
    int takeOff(int card, int piece) {
        return act("equip.demount", engine::format(R"({"cardId":%d,"equipId":%d})", card, piece));
    }
    int raise(int piece) { return act("equip.upgrade", engine::format(R"({"upgradeType":0,"equipId":%d})", piece)); }
    int sell(const std::string& pieces) { return act("equip.sellEquips", R"({"equipIds":")" + pieces + R"("})"); }
    static gameobject::Equipment* piece(int id) {
        const auto* owned = player().getUserEquipmentByID(id);
        return owned ? owned->getEquipment().get() : nullptr;
    }
    static std::string worn(int card) {
        std::string ids;
        for (const int id : Client::card(card).getHeroEquipsIds()) ids += std::to_string(id) + " ";
        return ids;
    }
};

TEST_F(Smithy, APieceHasOneWearerAndAPlaceOnePiece) {
    EXPECT_EQ(putOn(501, 42), 0);
    EXPECT_EQ(putOn(501, 41, 42), 0);
    EXPECT_EQ(worn(501), "41 ");
    EXPECT_EQ(worn(502), "43 ");
    // The other device has sent this before it heard of it; what it replaces is wrong, too.
    EXPECT_EQ(putOn(503, 41, 43), 0);
    EXPECT_EQ(putOn(503, 42), 0);
    EXPECT_EQ(worn(501) + worn(502) + worn(503), "43 42 ");
    EXPECT_EQ(putOn(503, 42), 0) << "again";
    EXPECT_EQ(takeOff(503, 42), 0);
    EXPECT_EQ(worn(503), "");
}

TEST_F(Smithy, ARaisedPieceStrengthensItsWearer) {
    const int attack = card(502).getAttackFinal();
    EXPECT_EQ(raise(41), 0);
    const int level = piece(41)->getLevel();
    EXPECT_GT(level, 9);
    EXPECT_EQ(player().getGold(), 100000 - 36);
    EXPECT_EQ(player().getIntensive(), 999);
    while (piece(41)->getLevel() < 30) ASSERT_EQ(raise(41), 0);
    EXPECT_EQ(piece(41)->getLevel(), 30) << "luck leads no further";
    EXPECT_EQ(card(502).getAttackFinal(), attack + 57 - 37);
    EXPECT_EQ(raise(41), 40002);
}

TEST_F(Smithy, SaleBringsWhatTheListSays) {
    const int price = HeroEquipmentSaleList::salePrice(*piece(44)) + HeroEquipmentSaleList::salePrice(*piece(46));
    EXPECT_EQ(HeroEquipmentSaleList::salePrice(*piece(46)), 111);
    EXPECT_EQ(sell("44,46"), 0);
    EXPECT_EQ(player().getGold(), 100000 + price);
    EXPECT_FALSE(piece(44) || piece(46));
}

TEST_F(Smithy, WhatCantBeDoneChangesNothing) {
    const std::string before = summary(player());
    const auto refuses = [&](int answered, int code) {
        EXPECT_EQ(answered, code);
        EXPECT_EQ(summary(player()), before);
    };
    refuses(putOn(501, 99), 40001);
    refuses(putOn(99, 42), 30001);
    refuses(putOn(501, 45), 20009);
    refuses(takeOff(501, 41), 40001);
    refuses(raise(99), 40001);
    refuses(sell("46,41"), 40008);
    refuses(sell("46,46"), 40001);
    refuses(sell("46,99"), 40001);
    refuses(sell(""), 10001);
}

struct PoorSmithy : Smithy {
    PoorSmithy() : Smithy(30, 35, 1) {}
};
TEST_F(PoorSmithy, PaysWhatTheScreenSays) {
    EXPECT_EQ(raise(41), 20001) << "36 gold";
    EXPECT_EQ(raise(44), 20001);
    EXPECT_EQ(raise(43), 0) << "4 gold and the last stone";
    EXPECT_EQ(raise(46), 20007);
}

}  // namespace
