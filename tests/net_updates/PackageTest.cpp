#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

#include "Classes/GamePackage.h"
#include "Classes/net/URLResourceLoader.h"
#include "engine/base/Digest.h"
#include "engine/base/Settings.h"
#include "tests/net_updates/Archive.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Where no phone is, the window library looks for its package in the current folder.
struct PackageTest : testing::Test {
    const fs::path before = fs::current_path(), package = Files::writableFolder() + "apk";

    void SetUp() override {
        fs::create_directories(package);
        fs::current_path(package);
    }
    void TearDown() override {
        fs::current_path(before);
        fs::remove_all(Files::writableFolder());
    }
    static void install(const std::string& content, int files) {
        std::vector<std::pair<std::string, std::string>> entries;
        for (int i = 0; i < files; ++i) entries.emplace_back("assets/" + std::to_string(i), content);
        entries.emplace_back("assets/ui/page", content);
        const std::string archive = archiveOf(entries);
        writeWhole("game.zip", archive);
        writeWhole("game.zip.md5", md5Text(archive) + "  game.zip\n");
    }
};

TEST_F(PackageTest, IsUnpackedOnceAndAnewAfterAnUpdate) {
    EXPECT_EQ(unpackedGame(), "");
    install("first", 2);
    const std::string first = unpackedGame();
    EXPECT_EQ(readWhole(first + "/assets/1"), "first");
    fs::remove("game.zip");
    EXPECT_EQ(unpackedGame(), first) << "the archive is read again";

    // An update for the first one would hide the second one's files.
    const std::string updated = Files::writableFolder() + "0", page = Files::writableFolder() + "page";
    for (const std::string& file : {updated, page}) writeWhole(file, "update");
    Settings::set(URLResourceLoader::versionKey, 290);
    EXPECT_EQ(unpackedGame(), first);
    EXPECT_TRUE(fs::exists(updated));

    install("second", 1);
    const std::string second = unpackedGame();
    EXPECT_FALSE(fs::exists(updated) || fs::exists(page));
    EXPECT_EQ(Settings::integer(URLResourceLoader::versionKey), 0) << "it isn't fetched again";
    EXPECT_EQ(readWhole(second + "/assets/0"), "second");
    EXPECT_FALSE(fs::exists(first));
    EXPECT_EQ(std::distance(fs::recursive_directory_iterator(fs::path(second).parent_path()), {}), 5)
        << "something is left behind";

    install("third", 1);
    writeWhole("game.zip", readWhole("game.zip").substr(0, 60));
    EXPECT_EQ(unpackedGame(), "");
}

TEST_F(PackageTest, AKilledStartLeavesNoHalfGame) {
    constexpr int files = 30;
    int cut = 0;
    for (int round = 0; round < 12; ++round) {
        const std::string content = std::to_string(round) + std::string(5000, 'x');
        install(content, files);
        const pid_t child = fork();
        if (child == 0) _exit(unpackedGame().empty());
        usleep(useconds_t(round * 500));
        kill(child, SIGKILL);
        int status = 0;
        waitpid(child, &status, 0);
        cut += WIFSIGNALED(status);
        const std::string unpacked = unpackedGame();
        for (int i = 0; i < files; ++i) ASSERT_EQ(readWhole(unpacked + "/assets/" + std::to_string(i)), content);
    }
    EXPECT_GT(cut, 0);
}

}  // namespace
