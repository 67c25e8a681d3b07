#include <gtest/gtest.h>

#include "Classes/util/Filter.h"
#include "engine/base/Files.h"

namespace {

std::string censored(const std::string& list, std::string text) {
    engine::Files::write("filter.txt", list);
    util::Filter filter;
    for (int i = 0; i < 2; ++i) filter.load(engine::Files::writableFolder() + "filter.txt");
    filter.censor(text);
    return text;
}

TEST(Filter, MasksListedWords) {
    std::string endless;
    for (int i = 0; i < 100; ++i) endless += "仙";
    struct Case {
        std::string list, text, expected;
    };
    const Case cases[] = {
        {"坏蛋,", "你是坏蛋吗", "你是**吗"},
        {"坏蛋,", "坏蛋和坏蛋", "**和**"},
        {"坏蛋,", "他很坏", "他很坏"},
        {"坏蛋,", "a坏蛋", "a**"},
        {"坏,坏蛋,", "坏人坏蛋", "坏人**"},  // a word that begins a longer one stays
        {"坏蛋,坏,", "坏人坏蛋", "坏人**"},
        {",,it's坏2蛋,bad,", "bad坏蛋", "bad**"},
        {"坏蛋,混蛋", "坏蛋混蛋", "**混蛋"},  // the last one has no comma
        {"混\n,坏蛋,", "坏蛋", "坏蛋"},       // a line feed shifts what follows
        {endless + ",坏蛋,", endless + "坏蛋", endless + "**"},
        {"", "坏蛋", "坏蛋"},
    };
    for (const Case& one : cases) EXPECT_EQ(censored(one.list, one.text), one.expected) << one.list;
    std::string text = "坏蛋";
    util::Filter().censor(text);
    EXPECT_EQ(text, "坏蛋");
}

TEST(Filter, TakesTheWordsThatAnUpdateBrings) {
    engine::Files::setSearchFolders({engine::Files::writableFolder()});
    for (const char* word : {"坏蛋", "混蛋"}) {
        engine::Files::write("filter.txt", std::string(word) + ",");
        util::Filter::readAnew();
        std::string text = word;
        util::Filter::shared().censor(text);
        EXPECT_EQ(text, "**");
    }
}

TEST(Filter, KnowsTheGamesOwnList) {
    std::string text = "上仙是大笨蛋";
    util::Filter filter;
    filter.load(SOURCE_DIR "assets/filter.txt");
    filter.censor(text);
    EXPECT_EQ(text, "上仙是大**");
}

}  // namespace
