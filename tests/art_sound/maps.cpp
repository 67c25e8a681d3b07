// Every battle map, read record by record as the battle reads it, against the pictures that it names.
#include <SDL_image.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/base/Plist.h"

namespace {

std::string bytesOf(const std::string& name) {
    std::ifstream file(ART_DIR "/" + name, std::ios::binary);
    EXPECT_TRUE(file) << name << " is missing";
    std::ostringstream all;
    all << file.rdbuf();
    return all.str();
}

std::pair<int, int> sizeOf(const std::string& name) {
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(IMG_Load((ART_DIR "/" + name).c_str()),
                                                                           &SDL_FreeSurface);
    EXPECT_TRUE(picture) << name << ": " << IMG_GetError();
    return picture ? std::pair{picture->w, picture->h} : std::pair{0, 0};
}

// All frames of an animation have one size.
std::pair<int, int> frameSizeOf(const std::string& sheet) {
    const engine::Plist list = engine::Plist::parse(bytesOf(sheet)).value_or(engine::Plist());
    std::set<std::pair<int, int>> sizes;
    for (const auto& [name, frame] : list["frames"].members()) {
        int width = 0, height = 0;
        EXPECT_EQ(std::sscanf(frame["sourceSize"].text().c_str(), "{%d,%d}", &width, &height), 2) << name;
        sizes.emplace(width, height);
    }
    EXPECT_EQ(sizes.size(), 1U) << sheet;
    return sizes.empty() ? std::pair{0, 0} : *sizes.begin();
}

class Map {
public:
    explicit Map(const std::string& name) : _name(name), _bytes(bytesOf(name)) {}

    int number(size_t size) {
        uint32_t value = 0;
        for (size_t i = 0; i < size; ++i) value |= uint32_t(uint8_t(next())) << (8 * i);
        return size == 2 ? int16_t(value) : int(value);
    }
    std::string text() {
        std::string text(number(1), ' ');
        for (char& letter : text) letter = next();
        return text;
    }
    void expectEnd() const { EXPECT_EQ(_at, _bytes.size()) << _name << " has more bytes than records"; }

private:
    char next() {
        if (_at >= _bytes.size()) throw std::runtime_error(_name + " ends in the middle of a record");
        return _bytes[_at++];
    }
    std::string _name, _bytes;
    size_t _at = 0;
};

void checkBackground(const std::string& name) {
    Map map(name);
    const int width = map.number(2), height = map.number(2), count = map.number(2);
    int covered = 0;
    for (int i = 0; i < count; ++i) {
        const std::string tile = map.text();
        const int x = map.number(2), y = map.number(2), w = map.number(2), h = map.number(2);
        EXPECT_EQ(sizeOf(tile), std::pair(w, h)) << tile;
        EXPECT_TRUE(x >= 0 && y >= 0 && x + w <= width && y + h <= height) << tile << " lies outside " << name;
        covered += w * h;
    }
    map.expectEnd();
    EXPECT_EQ(covered, width * height) << name << " has holes";
    // The camera looks at the columns 4 and 8 with a window of up to 1136 x 768.
    EXPECT_GE(width, 8 * 128 + 64 + 568) << name;
    EXPECT_GE(height, 768) << name;
}

TEST(BattleMaps, NamePicturesOfTheirSizes) {
    std::set<std::string> backgrounds;
    for (int number = 1; number <= 13; ++number) {
        const std::string name = "scene_" + std::to_string(number) + ".map";
        Map map(name);
        checkBackground(*backgrounds.insert(map.text()).first);
        EXPECT_FALSE(map.text().empty());
        EXPECT_EQ(map.number(2), 128);
        EXPECT_EQ(map.number(2), 90);
        int pieces = 0, animations = 0;
        for (int section = 0; section < 4;) {
            const std::string type = map.text();
            if (type == "layer-end") {
                ++section;
                continue;
            }
            const bool moves = type == "effect";
            ASSERT_TRUE(moves || type == "decoration") << name << ": " << type;
            const std::string picture = map.text();
            map.number(2), map.number(2);
            EXPECT_EQ(map.number(1), section);
            const int width = map.number(2), height = map.number(2);
            EXPECT_EQ(moves ? frameSizeOf(picture) : sizeOf(picture), std::pair(width, height))
                << name << ": " << picture;
            if (moves) {
                EXPECT_GE(map.number(2), 30) << picture;
            }
            const int mode = map.number(1);
            EXPECT_TRUE(mode == 0 || mode == 5);
            map.number(4);
            if (moves) map.number(1);
            ++(moves ? animations : pieces);
        }
        map.expectEnd();
        EXPECT_GE(pieces, 8) << name;
        EXPECT_GE(animations, 1) << name;
    }
    EXPECT_EQ(backgrounds.size(), 13U);
}

}  // namespace
