// Battle maps: what their files hold, and what becomes of broken ones.
#include <gtest/gtest.h>

#include "Classes/fight/SceneManager.h"
#include "Classes/fight/SceneWidget.h"
#include "engine/scene/Stage.h"

namespace {

// Writes numbers and texts as the files hold them.
class Bytes {
public:
    template <class T>
    Bytes& number(int value) {
        for (std::size_t i = 0; i < sizeof(T); ++i) bytes += char(value >> (8 * i));
        return *this;
    }
    Bytes& text(const std::string& text) {
        number<std::uint8_t>(int(text.size()));
        bytes += text;
        return *this;
    }
    Bytes& shorts(std::initializer_list<int> values) {
        for (const int value : values) number<std::int16_t>(value);
        return *this;
    }
    Bytes& decoration(const std::string& picture, int layer, int x, int y, int height, int mode = 0) {
        text("decoration").text(picture).shorts({x, y}).number<std::uint8_t>(layer).shorts({64, height});
        return number<std::uint8_t>(mode).number<std::int32_t>(0);
    }
    Bytes& animation(const std::string& sheet, int layer, int milliseconds) {
        text("effect").text(sheet).shorts({10, 20}).number<std::uint8_t>(layer).shorts({64, 64, milliseconds});
        return number<std::uint8_t>(5).number<std::int32_t>(0).number<std::uint8_t>(1);
    }
    Bytes& ends(int count) {
        for (; count > 0; --count) text("layer-end");
        return *this;
    }
    std::string bytes;
};

struct MapTest : testing::Test {
    static void SetUpTestSuite() {
        Files::setSearchFolders({Files::writableFolder(), SOURCE_DIR "/assets/", ART_DIR "/"});
        Files::write("ground.map", Bytes()
                                       .shorts({1792, 640, 2})
                                       .text("bg_1a.jpg")
                                       .shorts({0, 0, 896, 640})
                                       .text("nowhere.jpg")
                                       .shorts({896, 0, 896, 640})
                                       .bytes);
    }
    static Bytes head(int unitWidth = 100, int unitHeight = 60) {
        return Bytes().text("ground.map").text("one").shorts({unitWidth, unitHeight});
    }
    static Ref<SceneManager> load(const std::string& bytes) {
        Files::write("test.map", bytes);
        auto manager = SceneManager::create();
        manager->load("test.map");
        return manager;
    }
    static std::vector<std::size_t> widgets(const SceneManager& manager) {
        std::vector<std::size_t> counts;
        for (const auto& layer : manager.getLayers()) counts.push_back(layer->children().size());
        return counts;
    }
    using Counts = std::vector<std::size_t>;
};

}  // namespace

TEST_F(MapTest, HoldsGroundGridAndScenery) {
    const auto map = load(head()
                              .decoration("miss.png", 2, 300, 500, 45, 5)
                              .ends(1)
                              .animation("enter_action.plist", 1, 100)
                              .decoration("nowhere.png", 0, 1, 1, 1)
                              .ends(3)
                              .bytes);
    EXPECT_EQ(map->getMapBackground()->getElements().size(), 1u);
    EXPECT_EQ(widgets(*map), (Counts{0, 1, 1, 0}));  // the layer's byte counts, not the section
    const auto* picture = dynamic_cast<SceneDecorationWidget*>(map->getLayers()[2]->childAt(0));
    EXPECT_EQ(picture->position(), (Vec2{300, 640 - 500 + 22}));
    EXPECT_EQ(picture->getImage()->blend(), additive);
    EXPECT_EQ((std::array{map->getShowX(2), map->getShowY(0), map->getShowY(3)}), (std::array{250, 625, 445}));

    const auto odd = load(head(75, 61).ends(4).bytes);
    EXPECT_EQ((std::array{odd->getShowX(1), odd->getShowY(0), odd->getShowY(3)}), (std::array{112, 624, 441}));
}

TEST_F(MapTest, LeavesOutWhatIsBroken) {
    EXPECT_EQ(
        widgets(*load(head().decoration("miss.png", 4, 0, 0, 0).decoration("miss.png", 0, 0, 0, 0).ends(4).bytes)),
        (Counts{1, 0, 0, 0}));
    EXPECT_EQ(widgets(*load(
                  head().decoration("miss.png", 0, 0, 0, 0).text("riddle").decoration("miss.png", 0, 0, 0, 0).bytes)),
              (Counts{1, 0, 0, 0}));

    // Cut anywhere, there is still a ground to stand on.
    const std::string whole =
        Bytes().text("nowhere.map").text("one").shorts({100, 60}).decoration("miss.png", 0, 0, 0, 0).ends(4).bytes;
    for (std::size_t length = 0; length < whole.size(); ++length) {
        const auto map = load(whole.substr(0, length));
        EXPECT_GT(map->getShowX(5), map->getShowX(3)) << length;
        EXPECT_GT(map->getShowY(2), map->getShowY(4)) << length;
    }
}

TEST_F(MapTest, GivesItsPicturesBack) {
    const std::size_t before = TextureCache::count();
    auto map = load(head().ends(4).bytes);
    EXPECT_EQ(TextureCache::count(), before + 1);
    map = nullptr;
    EXPECT_EQ(TextureCache::count(), before);
}
