// Fighters: their figures, moves, hit points and numbers.
#include "Classes/data/ConfigDatabase.h"
#include "Classes/fight/EffectWidget.h"
#include "Classes/fight/EffectWidgets.h"
#include "Classes/fight/NumericWidget1.h"
#include "tests/ui_fight/Battle.h"

namespace {

struct FiguresTest : Battle {
    static Ref<gameobject::UserHero> hero(int id) {
        auto card = gameobject::UserHero::create();
        card->setHeroID(id);
        card->setHeroLevel(10);
        card->loadObjects();
        return card;
    }
    // A hero of his own with the role file, and its picture number.
    static Ref<AnimationSprite> figure(const std::string& role, int quality = 3) {
        static int image = 9000;
        Files::write(format("role_%d.plist", ++image), "<plist><dict>" + role + "</dict></plist>");
        const auto own = gameobject::copyOf(*util::tables().getHeroByID(1));
        own->setHeroIMGID(image);
        own->setHeroQuality(quality);
        const auto card = gameobject::UserHero::create();
        card->setHero(own);
        return AnimationSprite::create(card.get());
    }
    // Stands alone on a stage.
    Ref<RoleWidget1> stand(int heroId, int x, int y) {
        manager = SceneManager::create();
        manager->load("scene_1.map");
        const auto scene = Scene::create();
        scene->add(manager->getMapBackground());
        const auto made = RoleWidget1::create(manager.get(), hero(heroId).get(), x, y);
        manager->addSceneWidget(made);
        made->setHPLineVisible(true, true);
        Stage::get().show(scene);
        Stage::get().update(0);
        return made;
    }
    Ref<SceneManager> manager;
};

std::string entry(const char* more) {
    return format(
        "<dict><key>sprit</key><string>ani_glow.png</string><key>x</key><real>100</real><key>y</key>"
        "<real>-40</real><key>alpha</key><real>255</real><key>color</key><integer>255</integer>"
        "<key>scale</key><real>2</real>%s</dict>",
        more);
}

std::string roleFile(const std::string& decorations) {
    return "<key>role</key><integer>1</integer><key>type2</key><array>" + decorations + "</array>";
}

}  // namespace

TEST_F(FiguresTest, AreBuiltFromTheirRoleFile) {
    const auto built = figure(roleFile(
        entry("<key>actionsizes</key><array><dict><key>type</key><integer>3</integer><key>value1</key><real>1</real>"
              "<key>value2</key><real>3</real></dict></array>")));
    EXPECT_TRUE(built->isAnimated);
    EXPECT_EQ(built->fundusSprite->frame()->name, "fundus_2.png");
    EXPECT_GT(built->indexOf(built->roleSprite.get()), built->indexOf(built->fundusSprite.get()));
    ASSERT_EQ(built->children().size(), 3u);
    const Ref<Sprite> glow = built->childAs<Sprite>(0);
    EXPECT_EQ(glow->position(), (Vec2{50, -20}));
    EXPECT_EQ(glow->color(), (Color{255, 0, 0}));
    EXPECT_EQ(glow->blend(), additive);

    const auto scene = Scene::create();
    scene->add(built);
    Stage::get().show(scene);
    Stage::get().update(0);
    Play::run(0.5f);
    EXPECT_NEAR(glow->scaleX(), 1.5f, 0.05f);

    EXPECT_TRUE(built->resetFundus(hero(1).get()));
    EXPECT_FALSE(glow->parent());
}

TEST_F(FiguresTest, FallBackToAStillPicture) {
    const std::pair<const char*, std::string> files[] = {
        {"another quality", "<key>role</key><integer>1</integer><key>type4</key><array/>"},
        {"unknown kind", roleFile(entry("<key>spritType</key><integer>2</integer>"))},
        {"missing sheet", roleFile(entry("<key>spritType</key><integer>1</integer>"))},
        {"nothing", ""},
    };
    for (const auto& [name, file] : files) {
        const auto still = figure(file);
        ASSERT_TRUE(still) << name;
        EXPECT_FALSE(still->isAnimated) << name;
        EXPECT_FALSE(still->fundusSprite->isVisible()) << name;
        EXPECT_EQ(still->children().size(), 2u) << name;
    }
}

TEST_F(FiguresTest, LeapAndComeHome) {
    const auto role = stand(1, 1, 2);
    EXPECT_NEAR(role->attackMove(4, 4, 0), 0.9f, 1e-4f);
    Play::run(0.15f);
    EXPECT_GT(role->position().y, manager->getShowY(2)) << "no leap";
    Play::run(0.2f);
    EXPECT_EQ(role->position(), manager->getShowPoint(4, 4) + (Vec2{1, 0}));
    EXPECT_NEAR(role->attackEndMove(1, 2, 0.1f), 0.3f, 1e-4f);
    Play::run(0.45f);
    EXPECT_EQ(role->position(), manager->getShowPoint(1, 2));
    EXPECT_EQ(role->getUnitX(), 1);
}

TEST_F(FiguresTest, LoseAndRegainHitPoints) {
    const auto role = stand(1, 3, 4);
    const Vec2 place = role->position();
    HPLine& line = *role->getRoleHPLine();
    const int full = line.getHPMax();
    ASSERT_GT(full, 60);
    role->beHurt(60, 0, 30, 20);
    Play::run(0.1f);
    EXPECT_NEAR(role->rotation(), -30, 6);
    EXPECT_NEAR(role->position().x, place.x - 20, 4);
    Play::run(0.3f);
    EXPECT_EQ(role->position(), place);
    EXPECT_EQ(role->rotation(), 0);
    EXPECT_EQ(line.getCurrentHP(), full - 60);
    role->beHurt(-20, 0, 30, 20);  // a heal doesn't shake anybody
    Play::run(0.05f);
    EXPECT_EQ(role->position(), place);
    EXPECT_EQ(line.getCurrentHP(), full - 40);
    role->beHurt(-500, 0, 30, 20);
    Play::run(0.05f);
    EXPECT_EQ(line.getCurrentHP(), full);
    for (int blow = 0; blow < 2; ++blow) role->beHurt(std::numeric_limits<int>::max(), 0, 30, 20);
    Play::run(0.5f);
    EXPECT_LT(line.getCurrentHP(), 0);

    role->setScale(-1, 1);
    role->beDead(0, full);
    Play::run(0.25f);
    EXPECT_GT(role->position().x, place.x + 40);
    EXPECT_EQ(role->getSprite()->roleSprite->color(), (Color{0, 0, 0}));
    Play::run(0.1f);
    EXPECT_FALSE(role->parent());
}

TEST_F(FiguresTest, NumbersTellWhatAHitDid) {
    stand(1, 3, 4);
    const struct {
        int value;
        bool crit;
        const char* text;
        float scale;
    } cases[] = {{1234, false, "1234", 0.5f},
                 {1234, true, "1234", 0.7f},
                 {-300, false, "-300", 0.5f},
                 {99999, false, "99999", 0.5f}};
    for (const auto& [value, crit, text, scale] : cases) {
        const auto number = NumericWidget1::create(*manager, value, crit, 3, 4, 0);
        EXPECT_EQ(number->childAs<DigitLabel>(0)->text(), text);
        EXPECT_EQ(number->childAt(0)->scaleX(), scale);
    }
    // Neighbours' large numbers don't run into each other.
    const auto large = NumericWidget1::create(*manager, 123456, true, 3, 4, 0);
    const auto* digits = large->childAs<DigitLabel>(0);
    EXPECT_LT(digits->contentSize().width * digits->scaleX(), 2 * (manager->getShowX(4) - manager->getShowX(3)));
    const auto miss = NumericWidget1::create(*manager, 0, true, 3, 4, 0.2f);
    ASSERT_TRUE(miss->childAs<Sprite>(0));
    manager->addSceneWidget(miss);
    Play::run(0.15f);
    EXPECT_EQ(miss->childAt(0)->opacity(), 0);
    Play::run(0.2f);
    EXPECT_EQ(miss->childAt(0)->opacity(), 255);
    Play::run(1);
    EXPECT_FALSE(miss->parent());
}

TEST_F(FiguresTest, FlightsTurnAndArrive) {
    const auto attacker = stand(1, 3, 4);
    const auto arrow = FlyEffectWidget::create(*manager, "fly_arrow.png", "", {4, 4, 6, 4}, 0.1f, 3);
    const auto bird = FlySpriteWidget::create(*manager, "fly_bird.plist", "", {4, 4, 4, 2}, 0, 2);
    const auto trail = EffectParticleWidget::create(*manager, "trail_fire.plist", {4, 4, 6, 4}, 0);
    EXPECT_NEAR(arrow->rotation(), 0, 0.1f);  // drawn to the right, and the other one upwards
    EXPECT_NEAR(bird->rotation(), 0, 0.1f);
    EXPECT_NEAR(trail->getDelayTime(), 256 / 800.0f, 1e-4f);
    for (const Ref<SceneWidget>& widget : {Ref<SceneWidget>(arrow), Ref<SceneWidget>(bird), Ref<SceneWidget>(trail)})
        manager->addSceneWidget(widget);
    attacker->attackMove(4, 4, 0);
    EXPECT_GT(trail->z(), attacker->z());  // in the same layer
    EXPECT_FALSE(arrow->isVisible());
    Play::run(0.35f);
    EXPECT_TRUE(arrow->isVisible());
    EXPECT_NEAR(arrow->position().x, manager->getShowX(5), 6);
    EXPECT_FALSE(trail->parent());
    Play::run(0.3f);
    EXPECT_FALSE(arrow->parent());
    EXPECT_FALSE(bird->parent());
    EXPECT_FALSE(FlyEffectWidget::create(*manager, "nothing.png", "", {4, 4, 6, 4}, 0, 3));
}

TEST_F(FiguresTest, EffectsByNumberEndThemselves) {
    stand(1, 3, 4);
    constexpr float forEver = 100;
    const struct {
        int type, parameter;
        float answer, life;
    } cases[] = {{65, 0, 0.15f, 0.8f},  {5, 0, 0.8f, 0.8f},      {4, 0, 0.2f, 0.2f},  {30, 0, 0.08f, 0.64f},
                 {160, 3, 0.05f, 0.8f}, {151, 0, 0.1f, forEver}, {170, 0, 0, forEver}};
    for (const auto& [type, parameter, answer, life] : cases) {
        const auto effect = EffectWidget::create();
        EXPECT_NEAR(effect->startEffect({100, 100}, {280, 100}, type, parameter), answer, 1e-4f) << type;
        manager->getMapBackground()->add(effect);
        Play::run(std::min(life, 2.0f) - 0.05f);
        EXPECT_TRUE(effect->parent()) << type;
        Play::run(0.1f);
        EXPECT_EQ(effect->parent() != nullptr, life == forEver) << type;
    }
    EXPECT_EQ(EffectWidget::create()->startEffect({}, {}, 7, 0), 0);
}
