#include "Classes/ui/main/MainBGLayer.h"
#include "Classes/ui/main/WorldMap.h"
#include "Classes/widgets/PromptLayer.h"
#include "MapFixture.h"

namespace {

using Map = MapFixture;

// How the places look: "*" passed with canWu stars, "!" the player's own, "." still closed.
std::string journey() {
    const auto* land = dynamic_cast<MainBGLayer*>(Play::find("_mainBGLayer"));
    std::string all;
    for (std::size_t i = 0; land && i < land->getSelectes().size(); ++i) {
        const Node& marks = *land->getLevelLayers()[i];
        const bool stars = marks.childByTag(101)->isVisible() && marks.childByTag(102)->isVisible();
        const bool here = marks.childByTag(103)->isVisible(), open = land->getSelectes()[i]->isEnabled();
        all += here && open && !stars ? '!' : stars && open ? '*' : open || stars || here ? '?' : '.';
    }
    return all;
}

TEST_F(Map, ShowsHowFarThePlayerIs) {
    const struct {
        int nextMission;
        const char* journey;
        Vec2 offset;
    } cases[] = {{1001, "!............", {-614, 3}},
                 {3005, "**!..........", {-614, -131}},
                 {13010, "************!", {20, 17}},
                 {15001, "************!", {20, 17}}};
    for (const auto& [next, expected, offset] : cases) {
        player().setNextMission(next);
        scenes.changeScene(SceneType::worldMap);
        Play::run(0.1f);
        EXPECT_EQ(journey(), expected) << next;
        ASSERT_TRUE(WorldMap::getInstance());
        EXPECT_EQ(WorldMap::getInstance()->_world->offset(), offset) << next;
    }
}

// The place that the player is at must be in sight, clear of the head-up display, in each window.
TEST_F(Map, OpensWhereThePlayerIs) {
    for (const Size window : {Size{1136, 640}, Size{960, 640}, Size{1024, 768}}) {
        Stage::get().setFrameSize(window);
        scenes.changeScene(SceneType::worldMap);
        Play::run(0.1f);
        auto* land = dynamic_cast<MainBGLayer*>(Play::find("_mainBGLayer"));
        ASSERT_TRUE(land);
        for (int map = 1; map <= 13; ++map) {
            player().setNextMission(map * 1000 + 1);
            land->reflashMapLevel();
            const Vec2 place = Play::middleOf(*land->getSelectes()[std::size_t(map - 1)]);
            EXPECT_TRUE(place.x > 70 && place.x < window.width - 70 && place.y > 160 && place.y < window.height - 180)
                << "map " << map << " at " << place.x << ", " << place.y << " of " << window.width;
        }
    }
    Stage::get().setFrameSize({1136, 640});
}

TEST_F(Map, ATapOpensAPlaceAndADragDoesnt) {
    player().setNextMission(3001);
    scenes.changeScene(SceneType::worldMap);
    Play::run(0.1f);
    const MapFormat& target = *DataManager::shareDataManager().getMapFormat();
    const auto* land = dynamic_cast<MainBGLayer*>(Play::find("_mainBGLayer"));
    ASSERT_TRUE(land);
    const Node& second = *land->getSelectes()[1];
    const Vec2 before = Play::middleOf(second);
    Play::drag(before, before + Vec2{60, 60});
    Play::run(2);
    EXPECT_NE(Play::middleOf(second), before) << "the map follows the finger";
    EXPECT_EQ(target.getMapIndex(), 0);
    Play::tap(Play::middleOf(*land->getSelectes()[3]));
    EXPECT_EQ(target.getMapIndex(), 0) << "a place that is still closed";
    Play::tap(Play::middleOf(second));
    EXPECT_EQ(target.getMapIndex(), 2);
}

TEST_F(Map, TellsOfTheFurthestNewFeatureOnce) {
    const int all = 99, sea = tables.getLockInfo(gameobject::lm_Sea)->getLevel(),
              canWu = tables.getLockInfo(gameobject::lm_CanWu)->getLevel();
    ASSERT_LT(sea, canWu);
    ASSERT_LT(canWu, tables.getLockInfo(gameobject::lm_ZhenFa)->getLevel());
    const struct {
        int told, level, tells;
        const char *picture, *practice;  // none: hidden
    } cases[] = {{0, 1, 0, "", ""},     {0, canWu, 2, "prompt_canwu.png", ""},
                 {2, canWu, 2, "", ""}, {2, all, 8, "prompt_longhun.png", ""},
                 {8, all, 8, "", ""},   {0, sea, 1, "prompt_molian.png", "molian_sea.png"}};
    for (const auto& [told, level, tells, picture, practice] : cases) {
        player().setPromptFlag(told);
        player().setLevel(level);
        const auto prompt = readLayoutAs<PromptLayer>("prompt.ccbi", LayoutClasses().add<PromptLayer>("PromptLayer"));
        scene->add(prompt);
        const std::string name = "level " + std::to_string(level) + " after " + std::to_string(told);
        EXPECT_EQ(prompt->readData(nullptr), *picture != 0) << name;
        EXPECT_EQ(player().getPromptFlag(), tells) << name;
        EXPECT_EQ(prompt->parent() != nullptr, *picture != 0) << name << ": without news it closes by itself";
        if (*picture) {
            EXPECT_EQ(pictureOf("_promptSprite"), picture) << name;
            EXPECT_EQ(Play::find("_molian")->isVisible() ? pictureOf("_molian") : "", practice) << name;
        }
        prompt->removeFromParent();
    }
}

TEST_F(Map, SendsMoreCloudsOnceAndKeepsThemMoving) {
    scenes.changeScene(SceneType::worldMap);
    Play::run(0.1f);
    const Node* sky = Play::find("_cloudLayer");
    ASSERT_TRUE(sky);
    EXPECT_EQ(sky->children().size(), 5u);
    Play::run(10);
    EXPECT_EQ(sky->children().size(), 10u);
    for (int minute = 0; minute < 3; ++minute) {
        std::vector<Vec2> before;
        for (const auto& cloud : sky->children()) before.push_back(cloud->position());
        Play::run(60);
        for (std::size_t i = 0; i < before.size(); ++i) EXPECT_NE(sky->childAt(i)->position(), before[i]);
    }
    EXPECT_EQ(sky->children().size(), 10u);
}

TEST_F(Map, LeavesNothingBehind) {
    ASSERT_TRUE(Window::open({.offscreen = true}));
    std::vector<std::size_t> objects, textures;
    for (int round = 0; round < 3; ++round) {
        for (const SceneType type : {SceneType::worldMap, SceneType::home}) {
            scenes.changeScene(type);
            Play::run(1);  // before the home page tells a tip, whose letters may be new
        }
        objects.push_back(Object::liveCount());
        textures.push_back(TextureCache::count());
    }
    EXPECT_EQ(objects[1], objects[2]);
    EXPECT_EQ(textures[1], textures[2]);
}

}  // namespace
