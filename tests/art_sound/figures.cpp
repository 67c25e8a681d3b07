// Every hero's living figure: what its file names must be drawn, and its loops must lead back to where they began.
#include <gtest/gtest.h>

#include <fstream>
#include <set>
#include <sstream>

#include "engine/base/Plist.h"

namespace {

using engine::Plist;

Plist read(const std::string& name) {
    std::ifstream file(ART_DIR "/" + name);
    std::ostringstream text;
    text << file.rdbuf();
    const auto list = Plist::parse(text.str());
    EXPECT_TRUE(list) << name << " is missing or broken";
    return list.value_or(Plist());
}

std::set<std::string> framesOf(const std::string& sheet) {
    std::set<std::string> names;
    const Plist list = read(sheet);
    for (const auto& [name, frame] : list["frames"].members()) names.insert(name);
    return names;
}

// A list of steps is played for ever, so its last value must be the one that the thing starts with.
void expectLoop(const Plist& charm, const char* list, int type, double start, const std::string& where) {
    const auto& steps = charm[list].items();
    if (steps.empty()) return;
    for (const Plist& step : steps) {
        EXPECT_EQ(step["type"].integer(), type) << where;
        EXPECT_GE(step["value1"].real(), 0) << where;
    }
    EXPECT_NEAR(steps.back()["value2"].real(), start, 0.01) << where << ' ' << list << " jumps";
}

TEST(Figures, EveryHeroMovesInFiveQualities) {
    std::ifstream file(SOURCE_DIR "/assets/heros.json");
    Json::Value table;
    file >> table;
    const auto charms = framesOf("anisprite_effect.plist"), pedestals = framesOf("dizuo.plist");
    for (int quality = 0; quality < 5; ++quality)
        EXPECT_TRUE(pedestals.contains("fundus_" + std::to_string(quality) + ".png"));
    std::set<int> seen;
    for (const Json::Value& hero : table["heros"]) {
        const int picture = hero["hero_imgid"].asInt();
        if (!seen.insert(picture).second) continue;
        const Plist role = read("role_" + std::to_string(picture) + ".plist");
        EXPECT_EQ(role["role"].integer(), picture);
        EXPECT_GT(role["roleZ"].integer(), role["fundusZ"].integer()) << "the pedestal hides " << picture;
        size_t before = 0;
        for (int quality = 0; quality < 5; ++quality) {
            const Plist& look = role["type" + std::to_string(quality)];
            const std::string where = "role " + std::to_string(picture) + ", type" + std::to_string(quality);
            ASSERT_EQ(look.kind(), Plist::Kind::array) << where;
            EXPECT_GT(look.items().size(), before) << where << " looks no better than the quality below";
            before = look.items().size();
            for (const Plist& charm : look.items()) {
                const std::string sprite = charm["sprit"].text();
                if (charm["spritType"].integer() == 1) {
                    EXPECT_FALSE(framesOf(sprite + ".plist").empty()) << where;
                } else {
                    EXPECT_TRUE(charms.contains(sprite)) << where << ": " << sprite;
                }
                EXPECT_GT(charm["scale"].real(), 0) << where << ": " << sprite;
                expectLoop(charm, "actionalphas", 1, charm["alpha"].real(), where);
                expectLoop(charm, "actionsizes", 3, charm["scale"].real(), where);
                expectLoop(charm, "actionrotates", 4, 0, where);
                for (const Plist& step : charm["actionframes"].items()) {
                    const auto frames = framesOf(step["filename"].text() + ".plist");
                    EXPECT_GT(step["imagenames"].items().size(), 1U) << where;
                    for (const Plist& name : step["imagenames"].items()) EXPECT_TRUE(frames.contains(name.text()));
                }
            }
        }
    }
    EXPECT_GT(seen.size(), 100U);
}

}  // namespace
