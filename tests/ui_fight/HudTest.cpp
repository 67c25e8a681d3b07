// The display over a battle, and whom a battle is fought against.
#include "Classes/data/ConfigDatabase.h"
#include "tests/ui_fight/Battle.h"

namespace {

struct HudTest : Battle {
    static float speedAfter(int presses) {
        for (; presses > 0; --presses) fight()->upFightLayer->doFigthAddspendEvent();
        return Stage::get().timeScale();
    }
};

}  // namespace

TEST_F(HudTest, SpeedGoesAsFarAsTheVipLevelAndIsRemembered) {
    const struct {
        int vip, stored;
        std::vector<float> scales;  // at first, then after each press
    } cases[] = {{0, 4, {3, 2, 3}}, {2, 3, {4, 2, 3, 4, 2}}, {5, 1, {2, 3, 4, 5, 2}}};
    int user = 700;
    for (const auto& [vip, stored, scales] : cases) {
        player().setUserID(++user);
        player().setVipLevel(vip);
        Settings::set(format("speed_%d", user), stored);
        start("s:1");
        for (std::size_t i = 0; i < scales.size(); ++i)
            EXPECT_EQ(speedAfter(i > 0), scales[i]) << vip << ", press " << i;
        FightScene::releaseInstance();
        EXPECT_EQ(Stage::get().timeScale(), 1);
        EXPECT_EQ(Settings::integer(format("speed_%d", user), 0) + 1, scales.back());
    }
}

TEST_F(HudTest, ShowsBothFormations) {
    const auto own = gameobject::copyOf(*util::tables().getTacticsByNumber(30002));
    player().getLearnedTacticses() = {own};
    player().setActiveTactics(own->getID());
    start("s:1");
    EXPECT_EQ(Play::text("_self_formation_lv"), "3");
    EXPECT_EQ(Play::text("_self_formation_name"), own->getName());
    UpFightLayer& hud = *fight()->upFightLayer;
    EXPECT_FALSE(hud.getTargetFormation()->isVisible());
    hud.setDefTacitics(20001);
    EXPECT_TRUE(hud.getTargetFormation()->isVisible());
    EXPECT_EQ(Play::text("_target_formation_lv"), "2");
    hud.setDefTacitics(77);
    EXPECT_FALSE(hud.getTargetFormation()->isVisible());
}

// The tutorial, when there is one, speaks before the first battle begins.
TEST_F(HudTest, ANewPlayersBattleWaitsForHisGuide) {
    const auto guide = Layer::create();
    scenes().setPlayerGuide(guide);
    start("s:1");
    player().setGuideID(1);
    UpFightLayer& hud = *fight()->upFightLayer;
    ASSERT_TRUE(until([&] { return hud.kaiZhanWaiting; }, 10));
    until([] { return false; }, 5);
    EXPECT_EQ(fight()->getStepIndex(), 0u);
    fight()->beginFightStoryComplete();
    EXPECT_TRUE(until([] { return !scenes().fromFight; }, 10));
}

TEST_F(HudTest, WavesComeFromTheTables) {
    const auto& tables = util::tables();
    battleTarget().setMapIndex(3);
    battleTarget().setMapLevel(2);
    battleTarget().loadMapLevelMonster();
    const Missions& mission = *tables.getMissionsByMap(3)[1];
    ASSERT_GT(battleTarget().getRound(), 0);
    EXPECT_EQ(battleTarget().getMapName(), mission.getMissionsName());
    EXPECT_EQ(battleTarget().getMonsters()[0]->getMonsterID(), monsterIds(mission.getMissionsMonster())[0]);

    const auto boss = gameobject::copyOf(*tables.getTianGongMission().front());
    battleTarget().setTianGongMission(boss);
    battleTarget().loadTianGongMonster();
    EXPECT_EQ(battleTarget().getRound(), 1);
    const auto welkin = gameobject::WelkinData::create();
    welkin->setBossLV(44);
    player().setWelkinData(welkin);
    battleTarget().initMapLevelMonster(0, true);
    int heroes = 0;
    for (const auto& hero : battleTarget().heroInFormatData) heroes += hero && hero->getHeroLevel() == 44;
    EXPECT_GT(heroes, 0);
    battleTarget().initMapLevelMonster(1, true);
    EXPECT_EQ(battleTarget().heroInFormatData, decltype(battleTarget().heroInFormatData)());
}

// Without an opponent no battle begins, and the player is where he was.
TEST_F(HudTest, NobodyFightsNobody) {
    battleTarget().setMapIndex(3);
    battleTarget().setMapLevel(99);
    for (int type = -1; type < 10; ++type) {
        if (type == fighttype::tutorial) continue;
        if (type == fighttype::elite) battleTarget().setMapIndex(0);
        FightScene::start("s:1", type);
        EXPECT_FALSE(fight()) << type;
        EXPECT_FALSE(scenes().fromFight) << type;
    }
}

// An enemy's cut-in is mirrored, but nobody reads from right to left, or upwards.
TEST_F(Battle, FourWordsReadTheSameForBothSides) {
    const auto scene = Scene::create();
    Stage::get().show(scene);
    for (const char* name : {"rulai", "zhenjia", "kaitian"})
        for (const bool facesRight : {true, false}) {
            const auto view =
                readLayoutAs<SpecialSkillExView>(format("%s.ccbi", name), GameSceneControl::screenClasses());
            ASSERT_TRUE(view);
            view->face(facesRight);
            scene->add(view);
            Play::run(0);
            float last = -1000;
            for (int i = 1; i <= 4; ++i) {
                const auto* word = dynamic_cast<Sprite*>(Play::find(format("_word[%d]", i)));
                ASSERT_TRUE(word);
                EXPECT_EQ(word->frame()->name, format("words_%s_%d.png", name, i));
                const Vec2 place = Play::middleOf(*word);
                EXPECT_GT(place.x - place.y, last) << name << " " << i << " of " << facesRight;
                last = place.x - place.y;
            }
            view->removeFromParent();
        }
}
