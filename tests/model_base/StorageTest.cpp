/*
 * Exercises the file search, the saved settings and the setup of a run against real folders on
 * disk. The fixture builds a fresh folder tree for each test, points Files at it and puts the
 * former folders back afterwards, since this state is shared by the whole process. Settings live
 * in the writable folder, so the fixture reloads them after switching. Damage is simulated by
 * writing with plain streams past Files, and the setup cases run in child processes.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Files.h"
#include "engine/base/Settings.h"

using namespace engine;

namespace {

// A writable folder of the test's own, first in the search, as the game sets it, and a packaged one behind it.
struct StorageTest : testing::Test {
    const std::string before = Files::writableFolder();
    const std::vector<std::string> searchBefore = Files::searchFolders();
    const std::string root = before + "storage/";

    StorageTest() {
        std::filesystem::remove_all(root);
        std::filesystem::create_directories(root + "package/deep");
        Files::setWritableFolder(root + "own");
        Files::setSearchFolders({Files::writableFolder(), root + "package"});
        Settings::reload();
    }
    ~StorageTest() override {
        Files::setWritableFolder(before);
        Files::setSearchFolders(searchBefore);
        Settings::reload();
    }
    // A plain stream makes no folders, so the parent must exist, and Files isn't told of the new
    // file.
    static void put(const std::string& path, const std::string& bytes) {
        std::ofstream(path, std::ios::binary) << bytes;
    }
    static std::string bytesOf(const std::string& path) {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

TEST_F(StorageTest, FilesAreFoundInTheOrderOfTheFolders) {
    // The length 5 is given because the zero byte would otherwise end the text after "a".
    const std::string bytes("a\0\r\n\xff", 5);
    put(root + "package/a.txt", bytes);
    put(root + "package/deep/b.txt", "b");
    put(root + "secret", "s");
    put(root + "package/empty", "");
    EXPECT_EQ(Files::searchFolders(), (std::vector<std::string>{root + "own/", root + "package/"}));
    EXPECT_EQ(Files::fullPath("a.txt"), root + "package/a.txt");
    EXPECT_EQ(Files::read("a.txt"), bytes);
    EXPECT_EQ(Files::read("deep/b.txt"), "b");
    EXPECT_EQ(Files::fullPath(root + "secret"), root + "secret");

    // Reading gives "" for an empty file and for a missing one alike; only exists tells them
    // apart.
    EXPECT_TRUE(Files::exists("empty"));
    // root/secret does exist and was found by its absolute path above, but a relative name may not
    // climb out of a search folder to reach it.
    for (const char* none : {"", "empty", "missing", "deep", "../secret", "deep/../../secret", "/missing"}) {
        EXPECT_EQ(Files::read(none), "") << none;
    }

    // A file of the writable folder goes before the packaged one from the moment it is written.
    EXPECT_TRUE(Files::write("a.txt", "new"));
    // The same name was found in the package above, so the write has to displace that earlier
    // answer.
    EXPECT_EQ(Files::read("a.txt"), "new");
    // Missing folders on the way, here deep/er, are made by the write itself.
    EXPECT_TRUE(Files::write("deep/er/c.txt", "c"));
    EXPECT_EQ(Files::read("deep/er/c.txt"), "c");
    EXPECT_FALSE(Files::write("../out", "x"));
    EXPECT_FALSE(std::filesystem::exists(root + "out"));

    // What an unpacked package brings past this class is found after forgetPaths at the latest.
    EXPECT_EQ(Files::read("deep/b.txt"), "b");
    std::filesystem::create_directories(root + "own/deep");
    put(root + "own/deep/b.txt", "update");
    Files::forgetPaths();
    EXPECT_EQ(Files::read("deep/b.txt"), "update");
    // Changing the folders drops remembered paths too: no forgetPaths is needed before the
    // packaged file shows again.
    Files::setSearchFolders({root + "package"});
    EXPECT_EQ(Files::read("deep/b.txt"), "b");
}

TEST_F(StorageTest, PointsFromTexts) {
    struct Case {
        const char* text;
        Vec2 point;
    };
    // Spaces, a plus sign and an exponent are accepted, so +4e1 is 40. Text that is incomplete,
    // has a tail or holds no finite number gives the default point as a whole, not the half that
    // could be read.
    for (const auto& [text, point] : {Case{"{0.5,0.2}", {0.5f, 0.2f}},
                                      {" { -3 , +4e1 } ", {-3, 40}},
                                      {"", {}},
                                      {"{1}", {}},
                                      {"{1,2", {}},
                                      {"{1,2}x", {}},
                                      {"{a,2}", {}},
                                      {"{nan,1}", {}}}) {
        EXPECT_EQ(pointFromText(text), point) << text;
    }
}

TEST_F(StorageTest, SettingsOfAllKinds) {
    // Line breaks, quotes, a backslash and # could each upset a text format. The 34 bytes are
    // doubled to 34816, and a zero byte and a control character follow.
    std::string text = "第一行\n#第二行 \"引号\" \\ \t\r";
    while (text.size() < 20000) text += text;
    text += std::string("\0\x01", 2);
    EXPECT_EQ(Settings::integer("speed_7", 3), 3);
    EXPECT_TRUE(Settings::flag("INVITE_COMPLETE_7", true));
    EXPECT_EQ(Settings::text("haveCard", "none"), "none");

    Settings::set("speed_7", -5);
    Settings::set("INVITE_COMPLETE_7", true);
    Settings::set("infos_7_0", text);
    Settings::set("haveCard", "1,2");
    // Run once on the values in memory and once after a reload, so both must agree.
    const auto check = [&] {
        EXPECT_EQ(Settings::integer("speed_7"), -5);
        EXPECT_TRUE(Settings::flag("INVITE_COMPLETE_7"));
        EXPECT_EQ(Settings::text("infos_7_0"), text);
        EXPECT_EQ(Settings::text("haveCard"), "1,2");
        // "1,2" is no integer, so the caller's default 4 comes back.
        EXPECT_EQ(Settings::integer("haveCard", 4), 4);
    };
    check();
    Settings::flush();
    struct stat file {};
    ASSERT_EQ(stat((root + "own/settings").c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u) << "nobody else may read it";
    Settings::set("speed_7", 1);
    Settings::remove("haveCard");
    Settings::reload();  // never flushed: gone
    check();
    Settings::remove("speed_7");
    Settings::flush();
    Settings::reload();
    EXPECT_EQ(Settings::integer("speed_7", 9), 9);
}

// The power fails while the settings are written, or the disk loses the end of the newest file.
TEST_F(StorageTest, ACutSettingsFileLosesNothingOlder) {
    Settings::set("username", "old");
    Settings::set("kept", 1);
    Settings::flush();
    // The second flush is what leaves an older file beside the newest one.
    Settings::set("username", "new");
    Settings::flush();

    std::vector<std::string> files;
    for (const auto& entry : std::filesystem::directory_iterator(root + "own")) files.push_back(entry.path());
    ASSERT_EQ(files.size(), 2u);  // the newest and the one before it
    std::filesystem::copy(root + "own", root + "saved");
    // The folder is emptied first because copy fails on files that are already there.
    const auto restore = [&] {
        std::filesystem::remove_all(root + "own");
        std::filesystem::copy(root + "saved", root + "own");
    };
    for (const auto& file : files) {
        const std::string whole = bytesOf(file);
        // Each file is cut at every length from 0 to one byte short of whole, while the other one
        // stays intact.
        for (std::size_t length = 0; length < whole.size(); ++length) {
            SCOPED_TRACE(file + " cut to " + std::to_string(length));
            restore();
            put(file, whole.substr(0, length));
            Settings::reload();
            const std::string name = Settings::text("username");
            ASSERT_TRUE(name == "old" || name == "new") << name;
            ASSERT_EQ(Settings::integer("kept"), 1);

            // The next write doesn't put the damaged file in the place of the good one: it may be cut off as well.
            Settings::set("username", "later");
            Settings::flush();
            // With the newest file emptied, only the one before it can answer. Had the flush moved
            // the damaged file there, both values would be gone.
            put(root + "own/settings", "");
            Settings::reload();
            ASSERT_NE(Settings::text("username"), "");
            ASSERT_EQ(Settings::integer("kept"), 1);
        }
    }
    // A half-written new file beside the others changes nothing.
    restore();
    put(root + "own/settings.new", bytesOf(root + "own/settings").substr(0, 40));
    Settings::reload();
    EXPECT_EQ(Settings::text("username"), "new");
}

// The setup is read once for each run, so every case is a run of its own.
TEST_F(StorageTest, SetupComesFromTheWorkingFolderOrTheGamesFiles) {
    // This style starts the test program anew for each case, so no setup already read is carried
    // over from the parent.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    put(root + "package/game.json", R"({"salt": "packaged"})");
    const auto run = [&](const char* bytes, const char* salt, int port) {
        std::filesystem::current_path(root);
        put("game.json", bytes);
        // Has to come before the first read; it wins over the "host" in the file.
        Setup::override("host", "10.0.0.1");
        const bool right = Setup::text("salt", "none") == salt && Setup::integer("port", 80) == port &&
                           Setup::text("host", "") == "10.0.0.1";
        // The exit code carries the result to the parent, as expectations failing in the child
        // wouldn't reach it.
        std::exit(right ? 0 : 1);
    };
    EXPECT_EXIT(run(R"({"salt": "盐", /* local */ "port": 8080, "host": "example"})", "盐", 8080),
                testing::ExitedWithCode(0), "");
    // A value of the wrong kind gives the default, not the packaged "salt": the files aren't
    // merged.
    EXPECT_EXIT(run(R"({"salt": 5, "port": "x"})", "none", 80), testing::ExitedWithCode(0), "");
    EXPECT_EXIT(run("", "packaged", 80), testing::ExitedWithCode(0), "");
    // The last argument is matched against the error output, so the broken file must be named
    // there.
    EXPECT_EXIT(run("{broken", "packaged", 80), testing::ExitedWithCode(0), "game.json");
}

}  // namespace
