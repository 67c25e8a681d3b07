#include "Player.h"

using namespace gameobject;

namespace {

struct Stats {
    int hp, attack;
    float pDef, mDef, crit, hit, dodge, toughness;
    std::int64_t fightPoint;
};

void expectStats(const UserHero& card, const Stats& expected) {
    EXPECT_EQ(card.getHpFinal(), expected.hp);
    EXPECT_EQ(card.getAttackFinal(), expected.attack);
    EXPECT_FLOAT_EQ(card.getpDefFinal(), expected.pDef);
    EXPECT_FLOAT_EQ(card.getmDefFinal(), expected.mDef);
    EXPECT_FLOAT_EQ(card.getCritAddPercent(), expected.crit);
    EXPECT_FLOAT_EQ(card.getBattingAddPercent(), expected.hit);
    EXPECT_FLOAT_EQ(card.getDodgeAddPercent(), expected.dodge);
    EXPECT_FLOAT_EQ(card.getToughnessAddPercent(), expected.toughness);
    EXPECT_EQ(card.getFightPoint(), expected.fightPoint);
}

// At level 11 the hero has 1000 + 10 x 100 = 2000 hit points, 200 + 10 x 20 = 400 attack, 40.5 + 10 x 2 = 60.5 and
// 30 + 10 x 1.5 = 45 defence, and rates of 5 crit, 6 hit, 4 dodge, 3 toughness.
// Equipment: attack 50 + 30 and 25 of the set of four; hit points 200 + 100, percent 5 and 10 of the set; defence 15
// and 10 percent of the set of two; magic defence 10; crit 2, hit 4. Destinies: hit points 120 (of 70 and 120 the later
// one), attack 10 percent, dodge 3.
constexpr Stats alone = {
    2720,    // 2000 x 1.15 + 120 + 300
    545,     // 400 x 1.10 + 105
    81.55f,  // 60.5 x 1.10 + 15
    55,      // 45 + 10
    7,      10, 7, 3,
    330,  // defence (81.55 + 55) / 2 x 5 = 341; (2720 + 545 + 341) / 120 = 30; 30 x (4 stars + 7)
};
// Formation 2 at level 3: hit points 5, attack 10, defence 20, magic defence 10 percent, crit 1, dodge 2, hit 3,
// toughness 4. The heroes together: hit points 10, attack 5, defence 5 percent, crit 2, toughness 1. Dragon soul at
// stage 2, level 3, so 12 levels are finished: hit points 200, attack 17, defence 2 and 3, each rate 1.
constexpr Stats captain = {
    3220,     // 2000 x 1.30 + 120 + 300 + 200
    622,      // 400 x 1.25 + 105 + 17
    98.675f,  // 60.5 x 1.35 + 15 + 2
    62.5f,    // 45 x 1.10 + 10 + 3
    11,      14, 10, 9,
    385,  // defence (98.675 + 62.5) / 2 x 5 = 402; (3220 + 622 + 402) / 120 = 35; 35 x 11
};

TEST_F(Player, StatsInAndOutOfTheTeam) {
    ASSERT_TRUE(login(threeCards));
    const UserHero& card = *user().getUserHeroByID(501);
    expectStats(card, captain);
    EXPECT_EQ(card.getTalentSkill()->getSkillName(), "火尖枪");

    // Computing again adds nothing twice.
    user().calculateExtProperty();
    expectStats(card, captain);

    // One partner leaves: the heroes together give nothing, the rest stays.
    user().getFighterMembers().pop_back();
    user().calculateExtProperty();
    EXPECT_EQ(card.getHpFinal(), 3020);
    EXPECT_EQ(card.getAttackFinal(), 602);

    ASSERT_TRUE(login(R"({"hero_captain":502,"hero_team":[503]})"));
    expectStats(card, alone);
}

// Every stat gets something else from each source, so nothing can change places unseen.
TEST_F(Player, EachBonusRaisesItsOwnStat) {
    ASSERT_TRUE(login(R"({"hero_captain":601,"hero_team":[602],"immortalDate":{"sprite_id":4,"level":1},
        "UserHero":[{"card_id":601,"hero_id":4,"hero_level":21,"hero_equips":"[1]",
                     "hero_grids":"[32,34,35,36,37,38,39,40,41,42,43,44]"},{"card_id":602,"hero_id":1}],
        "UserEquips":[{"id":1,"equip_id":2021,"level":5}],
        "UserGrid":[{"id":32,"grid_id":32},{"id":34,"grid_id":34},{"id":35,"grid_id":35},{"id":36,"grid_id":36},
                    {"id":37,"grid_id":37},{"id":38,"grid_id":38},{"id":39,"grid_id":39},{"id":40,"grid_id":40},
                    {"id":41,"grid_id":41},{"id":42,"grid_id":42},{"id":43,"grid_id":43},{"id":44,"grid_id":44}]})"));
    // The sums go from the hero at level 21 over the group, destinies and equipment to three whole stages of the dragon
    // soul, whose percents of hit points, attack and defence don't count.
    expectStats(*user().getUserHeroByID(601),
                {
                    3760,  // (800 + 20 x 50) x (100 + 6 + 30 + 4) % + 0 + 40 + 1200
                    624,   // (300 + 20 x 10) x (100 + 2 + 10 + 3) % + 21 + 11 + 17
                    73,    // (20 + 20 x 1) x (100 + 20 + 10 + 5) % + 6 + 7 + 6
                    56,    // (10 + 20 x 0.5) x (100 + 10 + 25 + 15) % + 8 + 9 + 9
                    31,    // crit 1 + 9 + 16 + 1 + 4
                    36,    // hit 3 + 5 + 20 + 2 + 6
                    30,    // dodge 2 + 7 + 3 + 8 + 10
                    59,    // toughness 4 + 11 + 32 + 4 + 8
                    468,   // defence (73 + 56) / 2 x 5 = 322; (3760 + 624 + 322) / 120 = 39; 39 x (5 stars + 7)
                });
}

// An opponent's cards count with his own formation and dragon soul, whatever the player has.
TEST_F(Player, StatsOfAnOpponent) {
    ASSERT_TRUE(login(threeCards));
    const auto opponent = PVPOpponent::create();
    opponent->readJson(json(R"({"uid":7,"tactics":30002,"sprite_id":2,"sprite_level":3,"team_info":[
        {"heroId":1,"cardLv":11,"pos":4,"grids":[[33,1],[31,2],[32,1],[34,1],[99,1],[31,0]],
         "equips":[[2001,1],[2002,1],[2003,1],[2004,1],[2011,1],[2012,1],[9999,1]],"equip":[[2001,1]]},
        {"heroId":2,"cardLv":1,"pos":0,"equip":[[2004,1]]},{"heroId":3,"cardLv":1,"pos":8}]})"));
    const auto& team = opponent->getOpponenter();
    ASSERT_EQ(team.size(), 3u);
    EXPECT_EQ(opponent->getLose(), 2);
    EXPECT_EQ(team[2]->getPOS(), 8);
    for (const auto& slot : team) EXPECT_LE(slot->getPlayerHero()->getAttr(), 5) << "one of the five elements";
    EXPECT_EQ(team[1]->getPlayerHero()->getHpFinal(), 1700);
    user().setDragonID(0);
    user().setActiveTactics(1);
    for (const auto& slot : team) {
        EXPECT_TRUE(slot->getPlayerHero()->loadObjects(team, opponent->getTactic(), opponent->getSprite_id(),
                                                       opponent->getSprite_level()));
    }
    expectStats(*team[0]->getPlayerHero(), captain);
}

TEST_F(Player, StatsAtTheBorders) {
    const auto card = UserHero::create();
    card->setHeroID(2);
    card->setHeroLevel(1);
    const auto destiny = UserDestiny::create();
    destiny->setGridId(35);
    ASSERT_TRUE(destiny->loadObject());
    card->setHeroGrid({destiny});
    ASSERT_TRUE(card->loadObjects());
    EXPECT_EQ(card->getHpFinal(), 1949);  // 1500 x 1.3 in single precision
    EXPECT_EQ(card->getAttr(), 0);        // a skill's number is no element

    // Pieces of one set, and what its steps give in percent of hit points and attack.
    const auto& database = util::tables();
    for (const auto& [pieces, hp, attack] :
         {std::tuple(1, 0, 0), {2, 0, 50}, {3, 0, 50}, {4, 10, 0}, {5, 10, 0}, {6, 20, 0}, {7, 20, 0}}) {
        card->setHeroEquipses({});
        for (int i = 0; i < pieces; ++i) {
            card->getHeroEquipses().push_back(UserEquipment::create());
            card->getHeroEquipses().back()->setEquipment(database.getEquipmentByID(2003));
        }
        card->loadObjects();
        EXPECT_EQ(card->getEquipHPPercent(), hp) << pieces;
        EXPECT_EQ(card->getEquipAttackPercent(), attack) << pieces;
    }

    card->setHeroID(99);
    EXPECT_FALSE(card->loadObjects());
    EXPECT_EQ(card->getHero()->getHeroID(), 2);
    card->setHeroID(1);
    for (const int odd : {INT_MAX, INT_MIN}) {
        card->setHeroLevel(odd);
        const auto slot = DefenderHeroData::create();
        slot->setPlayerHero(card);
        EXPECT_TRUE(card->loadObjects({slot}, odd, 2, odd));
        card->getFightPoint();
    }
}

// The level-up screen shows a copy at the coming level: destinies count, equipment doesn't.
TEST_F(Player, APreviewLeavesTheCardAlone) {
    ASSERT_TRUE(login(threeCards));
    const auto preview = UserHero::create();
    ASSERT_TRUE(preview->clone(*user().getUserHeroByID(501)));
    EXPECT_EQ(preview->getHpFinal(), 2620);  // 2000 x 1.15 + 120 + 200
    preview->setHeroLevel(12);
    preview->refresh();
    EXPECT_EQ(preview->getHpFinal(), 2735);  // 2100 x 1.15 + 120 + 200
    expectStats(*user().getUserHeroByID(501), captain);
    EXPECT_EQ(user().getUserDestinyById(41)->getUserHero(), user().getUserHeroByID(501));
}

TEST_F(Player, LevelsThatExperienceReaches) {
    struct Case {
        int exp, start, quality, level;
    };
    for (const auto& [exp, start, quality, level] : {Case{250, 0, 1, 3},
                                                     {99, 0, 1, 1},
                                                     {100, 0, 1, 2},
                                                     {100000, 0, 1, 25},
                                                     {250, 58, 3, 60},
                                                     {100000, 0, 5, 70},
                                                     {250, 0, 0, 0},
                                                     {250, 0, 6, 0},
                                                     {0, 90, 4, 70}}) {
        EXPECT_EQ(DataManager::atLevel(exp, start, quality), level) << exp << ' ' << start << ' ' << quality;
    }
}

}  // namespace
