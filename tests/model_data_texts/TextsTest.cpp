// What the hand-written tables must hold: tutorial, stories, locks and text lists.
#include <map>
#include <set>

#include "Assets.h"

TEST(Tutorial, LeadsFromTheFirstStepToTheLastAndBackInAfterALogin) {
    std::map<int, Json::Value> steps;
    for (const auto& step : readTable("guide1.json")) {
        EXPECT_TRUE(steps.emplace(step["guideid"].asInt(), step).second) << step["guideid"];
    }
    ASSERT_TRUE(steps.count(1) && steps.count(6)) << "new accounts start at 1, others at 6";

    // Buttons that carry the step's number to the server: touch_node and node_index (-1: any).
    const std::set<std::pair<int, int>> reporting = {{7, 2},   {7, 5},   {7, 6},  {9, 2},  {14, -1},
                                                     {16, -1}, {35, -1}, {36, 2}, {40, -1}};
    // The chooser's button does so for members of the team only.
    constexpr int memberRow = 29;
    std::set<int> seen;
    int last = 0, committed = 0;
    for (int id = 1; steps.count(id); id = steps[id]["next_guideid"].asInt()) {
        SCOPED_TRACE("step " + std::to_string(id));
        ASSERT_TRUE(seen.insert(id).second) << "the steps go round in a circle";
        const auto& step = steps[id];
        const bool dialog = step["guide_type"].asInt() == 1;
        EXPECT_TRUE(dialog ? !step["dialog"].asString().empty() : step["guide_type"].asInt() == 2);
        EXPECT_EQ(dialog, !step.isMember("touch_node"));
        EXPECT_NE(29, step["done_factor"].asInt()) << "this never ends";

        const int commit = step["commit"].asInt(), node = step["touch_node"].asInt();
        const std::pair target(node, step["node_index"].asInt());
        const bool takesMembers = target == std::pair(7, 1) && steps[last]["touch_node"].asInt() == memberRow;
        if (takesMembers || reporting.count(target) || reporting.count({node, -1})) {
            EXPECT_GT(commit, 1) << "the server will remember this step: say where to go on";
        }
        if (commit > 0) {
            committed = id;
            const int resume = commit > 1 ? commit : id + 1;
            // Where a login leads: the home page. Only a dialog there, or nothing more, can follow.
            EXPECT_TRUE(steps.count(resume) ? steps[resume]["done_factor"].asInt() == 2 : !steps.count(id + 1));
            EXPECT_TRUE(commit == 1 || step["return_level"].asInt() <= 1);
        }
        last = id;
    }
    EXPECT_EQ(steps.size(), seen.size()) << "some steps are never reached";
    EXPECT_EQ(last, committed);
    EXPECT_FALSE(steps.count(117) || steps.count(118)) << "older accounts have ended there";
    EXPECT_GT(last, 102) << "up to there the daily sign-in stays closed";

    // The opening battle waits for these, in this order.
    EXPECT_EQ(23, steps[1]["done_factor"].asInt());
    EXPECT_EQ(46, steps[2]["done_factor"].asInt());
    EXPECT_EQ(15, steps[3]["done_factor"].asInt());
}

TEST(Stories, EveryMapHasOneAndItsSpeakersAreHeroes) {
    std::set<std::string> speakers = {"guide_cc.png", "xt_gy.png"};
    for (const auto& hero : readTable("heros.json", "heros")) {
        speakers.insert("story_" + hero["hero_imgid"].asString() + ".png");
    }
    std::set<int> maps;
    for (const auto& story : readTable("drama.json")) {
        maps.insert(story["map_index"].asInt());
        for (const auto* part : {"begin_drama", "end_drama"}) {
            EXPECT_FALSE(story[part].empty()) << story["map_index"] << part;
            for (const auto& line : story[part]) {
                EXPECT_TRUE(speakers.count(line["role"].asString())) << line["role"];
                EXPECT_FALSE(line["content"].asString().empty());
            }
        }
    }
    EXPECT_EQ(13u, maps.size());
    EXPECT_EQ(13, *maps.rbegin());
}

TEST(Locks, EveryFeatureHasALevelAndNewOnesAreAnnouncedInTurn) {
    std::map<std::string, int> levels;
    for (const auto& lock : readTable("lock2.json")) {
        levels.emplace(lock["menu_name"].asString(), lock["level"].asInt());
        EXPECT_FALSE(lock["description"].asString().empty());
    }
    for (const auto* name : {"lm_ShengJi", "lm_JinHua", "lm_JiNeng", "lm_MingGe", "lm_ZhuangBei", "lm_SuiPian",
                             "lm_BeiBao", "lm_General", "lm_Hard", "lm_Harder"}) {
        EXPECT_TRUE(levels.count(name)) << name;
    }
    // Only the last of several features that open at once is announced, and none before it ever after.
    int before = 0;
    for (const auto* name :
         {"lm_Sea", "lm_CanWu", "lm_ZhenFa", "lm_DouFa", "lm_PaTa", "lm_BaoKu", "lm_Welkin", "lm_Dragon"}) {
        EXPECT_GT(levels[name], before) << name;
        before = levels[name];
    }
}

TEST(TextLists, AreLongEnoughAndFitTheirPlaces) {
    const struct {
        const char *file, *key;
        Json::ArrayIndex least;
        size_t longest;  // bytes, three for a Chinese character
    } lists[] = {{"randName.json", "firstName", 2, 6},
                 {"randName.json", "mName", 2, 18},
                 {"randName.json", "wName", 2, 18},
                 {"randPlayerName.json", "PlayerName", 101, 24},
                 {"randPrompt.json", "PromptInfo", 2, 120}};  // four lines of ten in the bubble
    for (const auto& [file, key, least, longest] : lists) {
        const auto list = readTable(file, key);
        EXPECT_GE(list.size(), least) << key;
        for (const auto& text : list) {
            EXPECT_FALSE(text.asString().empty()) << key;
            EXPECT_LE(text.asString().size(), longest) << text;
        }
    }
}

TEST(TextLists, ErrorTextsAndFilterWordsKeepTheirForm) {
    std::set<int> codes;
    std::istringstream lines(readAsset("errors.txt"));
    for (std::string line; std::getline(lines, line);) {
        const auto colon = line.find(':');
        ASSERT_TRUE(colon != line.npos && line.find(':', colon + 1) == line.npos && line.size() < 100) << line;
        EXPECT_TRUE(codes.insert(std::stoi(line)).second) << line;
    }
    for (const int code : {10014, 20013, 20015, 91007, 99998}) {
        EXPECT_TRUE(codes.count(code)) << code;  // the game acts on these
    }

    const auto filter = readAsset("filter.txt");
    EXPECT_EQ(filter.npos, filter.find_first_of("\r\n "));
    EXPECT_TRUE(filter.ends_with(','));
    std::string before;
    std::set<std::string> words;
    std::istringstream in(filter);
    for (std::string word; std::getline(in, word, ',');) {
        words.insert(word);
    }
    for (const auto& word : words) {  // sorted, so a word stands right before those that it begins
        EXPECT_TRUE(before.empty() || !word.starts_with(before)) << before << " would no longer be masked";
        before = word;
    }
}
