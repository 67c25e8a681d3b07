#include <filesystem>
#include <fstream>
#include <sstream>

#include "References.h"

namespace assets {
namespace {

namespace fs = std::filesystem;

std::string lines(const std::vector<std::string>& list) {
    std::string text;
    for (const std::string& line : list) text += "\n  " + line;
    return text;
}

std::string contentOf(const fs::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

const Tables& gameTables() {
    static const Tables tables(SOURCE_DIR "/assets");
    return tables;
}

TEST(GameTables, EverythingThatTablesNameIsThere) {
    const Report report = checkReferences(gameTables());
    EXPECT_TRUE(report.broken.empty()) << lines(report.broken);
    EXPECT_TRUE(report.idle.empty()) << "nothing found at" << lines(report.idle);
    if (!HasFailure() && !report.skipped.empty()) GTEST_SKIP() << "not checked yet:" << lines(report.skipped);
}

TEST(GameTables, PicturesSoundsAndLayoutsThatTablesNameAreThere) {
    const Report report = checkMedia(gameTables(), ART_DIR);
    EXPECT_TRUE(report.broken.empty()) << lines(report.broken);
    EXPECT_TRUE(report.idle.empty()) << "nothing found at" << lines(report.idle);
    if (!HasFailure() && !report.skipped.empty()) GTEST_SKIP() << "not checked yet:" << lines(report.skipped);
}

TEST(GameTables, RowsKeepTheRulesThatTheCodeReliesOn) {
    const auto broken = checkRules(gameTables());
    EXPECT_TRUE(broken.empty()) << lines(broken);
}

TEST(GameTables, PlayersGetEquipmentInTimeAndKeepCombinations) {
    const auto broken = checkReach(gameTables());
    EXPECT_TRUE(broken.empty()) << lines(broken);
}

// Who edits a table by hand, or a curve without making the tables anew, hears of it here.
TEST(GameTables, AreWhatTheirDescriptionsMake) {
    const fs::path made = fs::path(BUILD_DIR) / "tables-made-anew";
    fs::remove_all(made);
    fs::create_directories(made);
    const std::string command = "\"" BUILD_DIR "/bin/make_tables\" \"" SOURCE_DIR "/tools/tables\" \"" SOURCE_DIR
                                "/assets\" \"" +
                                made.string() + "\"";
    ASSERT_EQ(0, std::system(command.c_str()));
    ASSERT_FALSE(fs::is_empty(made));
    for (const auto& entry : fs::directory_iterator(made))
        EXPECT_TRUE(contentOf(entry.path()) == contentOf(fs::path(SOURCE_DIR "/assets") / entry.path().filename()))
            << entry.path().filename() << " differs: build the target \"tables\"";
}

// The checks themselves, on a few rows of which each has one fault.
TEST(TableChecks, NameEachFaultByFileRowAndKey) {
    const Tables tables(SOURCE_DIR "/tests/model_assets/broken");
    const Report references = checkReferences(tables), media = checkMedia(tables, tables.folder());
    std::vector<std::string> found = references.broken;
    for (const auto& more : {media.broken, checkRules(tables), checkReach(tables)})
        found.insert(found.end(), more.begin(), more.end());
    std::string text;
    for (const std::string& line : found) text += line + "\n";
    EXPECT_EQ(contentOf(tables.folder() + "/expected.txt"), text);
}

}  // namespace
}  // namespace assets
