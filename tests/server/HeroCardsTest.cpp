#include "Classes/control/HeroCardControl.h"
#include "Classes/control/IconShowControl.h"
#include "tests/server/Client.h"

using namespace engine;

namespace {

// A captain with a follower and a defender; food, a hero ready to evolve, and full stacks of souls and fragments.
constexpr const char* collector = R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":30,
    "gold":200000,"leaderships":20,"hero_captain":501,"hero_team":[502],"defend_team":[503],
    "UserHero":[{"card_id":501,"hero_id":1,"hero_level":8},{"card_id":502,"hero_id":102,"hero_level":5},
                {"card_id":503,"hero_id":43},{"card_id":504,"hero_id":239},{"card_id":505,"hero_id":12,"hero_level":40},
                {"card_id":506,"hero_id":6,"hero_level":3},{"card_id":507,"hero_id":44,"hero_level":10,"hero_equips":"[41]","hero_grids":"[31]"}],
    "UserEquips":[{"id":41,"equip_id":1136}],"UserGrid":[{"id":31,"grid_id":101}],
    "UserSoul":{"user_upgradesoul":1500,"user_herosoul":[{"heroId":3,"soulNum":45},{"heroId":1,"soulNum":3}]},
    "UserEquipDebris":[{"debris_id":2136,"num":40}]})";

struct HeroCards : testing::Test, Client {
    explicit HeroCards(const std::string& state = collector) : Client(state) {}
    int act(const std::string& command, const std::string& parameters) {
        return Client::act(control::HeroCardControl::shareHeroCardControl(), command, parameters);
    }
};

TEST_F(HeroCards, ClientAndServerAgreeAfterEachStep) {
    EXPECT_EQ(act("hero.setMember", R"({"secondaryHero":[503,502]})"), 0);
    EXPECT_EQ(act("hero.setCaptain", R"({"captainHero":"503"})"), 0);
    EXPECT_EQ(player().getFighterMembers().size(), 1U) << "a captain is no member";
    EXPECT_EQ(act("oppose.setOpposeMember", R"({"heroTeam":"501,502"})"), 0);

    // 20 of the food and 0.85 x 15 of a card that costs: from level 8 on that is enough for 9.
    EXPECT_EQ(act("hero.refine", R"({"mainHero":"501","secondaryHero":[504,506]})"), 0);
    EXPECT_EQ(card(501).getHeroLevel(), 9);
    EXPECT_EQ(player().getGold(), 200000 - 10);

    EXPECT_EQ(act("hero.upgrade", R"({"cardId":505})"), 0);
    EXPECT_EQ(card(505).getHero()->getHeroName(), "唐三藏");
    EXPECT_EQ(player().getSoul()->getUserUpgradeSoul(), 500);

    EXPECT_EQ(act("hero.assemble", R"({"heroId":"3"})"), 0);
    EXPECT_EQ(player().getUserHeros().back()->getHeroID(), 3);
    EXPECT_EQ(player().getGold(), 200000 - 10 - 45000);
    EXPECT_EQ(act("equip.debrisMerge", R"({"debrisId":"1136"})"), 0);
    EXPECT_EQ(player().getUserEquipments().size(), 2U);

    const int before = player().getGold();
    EXPECT_EQ(act("hero.sellCards", R"({"cardId":[507]})"), 0);
    EXPECT_EQ(player().getGold(), before + 140) << "0.8 x 150 and 20";
    EXPECT_EQ(act("hero.sellCards", R"({"cardId":[]})"), 0);
}

TEST_F(HeroCards, WhatIsntFreeStaysWhereItIs) {
    struct Case {
        const char *command, *parameters;
        int code;
    };
    const std::string before = summary(player());
    for (const Case& each : {
             Case{"hero.sellCards", R"({"cardId":[507,501]})", 30002},
             {"hero.sellCards", R"({"cardId":[502]})", 30002},
             {"hero.sellCards", R"({"cardId":[503]})", 30002},
             {"hero.sellCards", R"({"cardId":[507,507]})", 30001},
             {"hero.sellCards", R"({"cardId":[999]})", 30001},
             {"hero.refine", R"({"mainHero":"501","secondaryHero":[504,502]})", 30002},
             {"hero.refine", R"({"mainHero":"501","secondaryHero":[504,999]})", 30001},
             {"hero.refine", R"({"mainHero":"504","secondaryHero":[504]})", 30007},
             {"hero.refine", R"({"mainHero":"501","secondaryHero":[]})", 30007},
             {"hero.refine", R"({"mainHero":"505","secondaryHero":[504]})", 30003},
             {"hero.upgrade", R"({"cardId":506})", 30004},
             {"hero.upgrade", R"({"cardId":507})", 30005},
             {"hero.upgrade", R"({"cardId":999})", 30001},
             {"hero.assemble", R"({"heroId":"1"})", 30006},
             {"equip.debrisMerge", R"({"debrisId":"1133"})", 40003},
             {"hero.setMember", R"({"secondaryHero":[502,502]})", 30010},
             {"hero.setMember", R"({"secondaryHero":[501]})", 30010},
             {"hero.setMember", R"({"secondaryHero":[502,503,505,506,507]})", 10001},
             {"hero.setMember", R"({"secondaryHero":[505,506,507]})", 20008},
             {"hero.setCaptain", R"({"captainHero":"999"})", 30001},
             {"oppose.setOpposeMember", R"({"heroTeam":""})", 30012},
         }) {
        EXPECT_EQ(act(each.command, each.parameters), each.code) << each.command << " " << each.parameters;
        EXPECT_EQ(summary(player()), before) << each.command << " " << each.parameters;
    }
}

// Three of a combination of four; the last one needs a star more to count.
struct Vanguard : HeroCards {
    Vanguard()
        : HeroCards(R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":60,"leaderships":99,
            "hero_captain":501,"hero_team":[502,503,504],"UserSoul":{"user_upgradesoul":10000},
            "UserHero":[{"card_id":501,"hero_id":105},{"card_id":502,"hero_id":111},{"card_id":503,"hero_id":121},
                        {"card_id":504,"hero_id":115,"hero_level":60}]})") {}
};

TEST_F(Vanguard, GrowsStrongerWithItsLastHero) {
    const int before = card(501).getAttackFinal();
    EXPECT_EQ(act("hero.upgrade", R"({"cardId":504})"), 0);
    EXPECT_GT(card(501).getAttackFinal(), before);
}

struct PoorCollector : HeroCards {
    PoorCollector() : HeroCards(poor()) {}
    static std::string poor() {
        std::string state = collector;
        for (const std::string wealth : {"200000", "1500"}) state.replace(state.find(wealth), wealth.size(), "9");
        return state;
    }
};

TEST_F(PoorCollector, KeepsWhatHeCantPayFor) {
    const std::string before = summary(player());
    EXPECT_EQ(act("hero.refine", R"({"mainHero":"501","secondaryHero":[506]})"), 20001);
    EXPECT_EQ(act("hero.assemble", R"({"heroId":"3"})"), 20001);
    EXPECT_EQ(act("equip.debrisMerge", R"({"debrisId":"1136"})"), 20001);
    EXPECT_EQ(act("hero.upgrade", R"({"cardId":505})"), 20005);
    EXPECT_EQ(summary(player()), before);
}

TEST_F(HeroCards, TheGalleryHearsWhichQualitiesThereAre) {
    const std::string pictures = ask("10086", "hero.getHeroPic", "null")["cardId"].asString();
    ASSERT_EQ(pictures.size(), 100U) << "up to the highest picture that the player has";
    EXPECT_EQ(pictures[0], 60 + 2) << "white";
    EXPECT_EQ(pictures[1], 60 + 4) << "green";
    EXPECT_EQ(pictures[2], '0');
    EXPECT_EQ(pictures[20], 60 + 2 + 4) << "both";
}

}  // namespace
