#include <gtest/gtest.h>
#include <httplib.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/WholeFile.h"
#include "tests/server/Server.h"

using namespace engine;

namespace {

std::string login(const std::string& account) {
    Json::Value parameters;
    for (const char* empty : {"token", "channelId", "productCode"}) parameters[empty] = "";
    parameters["userId"] = account;
    return signedRequest("device", "user.login", parameters);
}

std::string naming(const std::string& user, const std::string& name) {
    Json::Value parameters;
    parameters["nickname"] = name;
    return signedRequest(user, "user.reg", parameters);
}

struct KeepingTest : testing::Test {
    // One for each test: they run side by side.
    const std::string folder = Files::writableFolder() + testing::UnitTest::GetInstance()->current_test_info()->name();
    const std::string file = folder + "/world.db", state = folder + "/world.json";
    void SetUp() override {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
    }
    std::string kept() const {
        server::Database database;
        std::string problem;
        EXPECT_TRUE(database.open(file, problem)) << problem;
        return database.read();
    }
};

// Who plays alone finds friends: residents are glad of him, and give back what they get.
TEST_F(KeepingTest, ResidentsStayFriendsAndGiveStaminaBackOnceADay) {
    Clock::hold(1766629800);
    writeWhole(state, R"({"players":[{"account":"1","registered":1,"user_id":1,"nickname":"a","manual":60}]})");
    const auto add = R"("friend_id":9001,"action":"add")", friendId = R"("friendId":9001)";
    struct Step {
        const char *command, *parameters;
        int code;
    };
    const auto play = [&](const std::vector<Step>& steps) {
        Server server;
        std::string problem;
        ASSERT_TRUE(server.game.keep(file, problem)) << problem;
        for (const auto& [command, parameters, code] : steps)
            EXPECT_EQ(server.code("1", command, format("{%s}", parameters)), code) << command;
    };
    play({{"friend.changeFriendstatus", add, 0},
          {"friend.changeFriendstatus", add, 20022},
          {"friend.getManual", friendId, 20015},
          {"friend.sendManual", friendId, 0},
          {"friend.sendManual", friendId, 20013}});
    play({{"friend.getManual", friendId, 0},
          {"friend.getManual", friendId, 20015},
          {"friend.sendManual", friendId, 20013}});
    Clock::advance(24 * 3600);
    play({{"friend.sendManual", friendId, 0}});
    Clock::release();
}

TEST_F(KeepingTest, TimeGoesOnWhileTheServerDoesnt) {
    std::string problem;
    Clock::hold(double(Clock::now()));
    const auto play = [&](const std::string& body) {
        server::Game game;
        EXPECT_TRUE(game.keep(file, problem)) << problem;
        return *json::parse(game.answer(body));
    };
    server::World world;
    ASSERT_TRUE(world.load(readWhole(SOURCE_DIR "tests/play/states/player.json"), problem)) << problem;
    server::Player& player = *world.change(world.players().begin()->first);
    player.account = "1";
    player.manual = 10;
    player.lefttime.at = int(Clock::now()) + 300;
    player.cards.front().equips = {7, 8};
    player.sendMail("\"信\"", {{52, 3}});
    writeWhole(state, world.save());

    server::World again;
    ASSERT_TRUE(again.load(world.save(), problem)) << problem;
    EXPECT_EQ(again.save(), world.save());
    EXPECT_EQ(again.players().begin()->second.cards.front().equips, (std::vector<int>{7, 8}));
    EXPECT_EQ(again.players().begin()->second.mails.back().award.at(52), 3);

    const int before = json::looseInteger(play(login("1"))["User"]["manual"]);
    Clock::advance(3000);
    EXPECT_EQ(json::looseInteger(play(login("1"))["User"]["manual"]), before + 10);
    EXPECT_EQ(readWhole(state), world.save()) << "it only begins there";
    Clock::release();
}

// Whoever reads of a success has it after a restart, too, and nobody else.
TEST_F(KeepingTest, WhatTheDiskDoesntTakeHasntHappened) {
    std::string problem;
    const auto named = [](server::Game& game, const std::string& name) {
        return json::looseInteger((*json::parse(game.answer(naming("10001", name))))["e"]);
    };
    {
        server::Game game;
        ASSERT_TRUE(game.keep(file, problem)) << problem;
        game.answer(login("1"));
        rlimit before;
        getrlimit(RLIMIT_FSIZE, &before);
        const auto ignored = signal(SIGXFSZ, SIG_IGN);
        for (const rlim_t writable : {rlim_t(std::filesystem::file_size(file + "-wal")), rlim_t(0)}) {
            const rlimit full{writable, before.rlim_max};
            setrlimit(RLIMIT_FSIZE, &full);
            const int refusal = named(game, "悟空");
            setrlimit(RLIMIT_FSIZE, &before);
            EXPECT_EQ(refusal, 1) << writable;
        }
        signal(SIGXFSZ, ignored);
        EXPECT_EQ(named(game, "八戒"), 0) << "he has no name yet";
    }
    server::Game game;
    ASSERT_TRUE(game.keep(file, problem)) << problem;
    EXPECT_EQ(named(game, "八戒"), 0) << "the same answer again";
}

TEST_F(KeepingTest, AWorldThatCantBeReadStaysAsItIs) {
    for (const auto& [path, broken] : {std::pair(state, ""),
                                       {state, "{\"players\":[{\"account\":"},
                                       {state, "[]"},
                                       {file, "It was a dark and stormy night"}}) {
        std::ofstream(path) << broken;
        server::Game game;
        std::string problem;
        EXPECT_FALSE(game.keep(file, problem));
        EXPECT_NE(problem, "");
        game.answer(login("1"));
        EXPECT_EQ(readWhole(path), broken);
    }
}

TEST_F(KeepingTest, AWorldIsOpenInOneGame) {
    std::string problem;
    server::Game first;
    ASSERT_TRUE(first.keep(file, problem)) << problem;
    server::Game second;
    EXPECT_FALSE(second.keep(file, problem));
    EXPECT_NE(problem.find("another game has this world open"), std::string::npos) << problem;
}

// The real server, and whoever was told that he has a name has it for good.
class Program {
public:
    explicit Program(const std::string& world, rlim_t longestFile = RLIM_INFINITY) {
        int out[2];
        if (pipe(out) != 0) return;
        _process = fork();
        if (_process == 0) {
            dup2(out[1], STDOUT_FILENO);
            const rlimit limit{longestFile, longestFile}, noCore{0, 0};
            setrlimit(RLIMIT_CORE, &noCore);
            setrlimit(RLIMIT_FSIZE, &limit);
            execl("bin/server", "server", "--port", "0", "--chat-port", "0", "--world", world.c_str(), nullptr);
            _exit(127);
        }
        close(out[1]);
        FILE* lines = fdopen(out[0], "r");
        if (std::fscanf(lines, "port %d chat-port", &port) != 1) port = 0;
        std::fclose(lines);
    }
    ~Program() { kill(); }
    void kill() {
        if (_process <= 0) return;
        ::kill(_process, SIGKILL);
        waitpid(_process, nullptr, 0);
        _process = 0;
    }
    int port = 0;

private:
    pid_t _process = 0;
};

// The program dies of a file that grows too long, so it dies in the middle.
TEST_F(KeepingTest, AStateFileIsTakenOverWholeOrNotAtAll) {
    constexpr int many = 500;
    std::string players;
    for (int i = 0; i < many; ++i) players += format(R"(%s{"account":"%d","gold":%d})", i > 0 ? "," : "", i, i);
    writeWhole(state, "{\"players\":[" + players + "]}");
    for (const rlim_t longest : {1000, 10'000, 100'000, 1'000'000}) {
        EXPECT_EQ(Program(file, longest).port, 0) << longest;
        EXPECT_EQ(kept(), "{\"players\":[]}") << longest;
    }
    EXPECT_GT(Program(state).port, 0) << "named as before";
    server::World world;
    std::string problem;
    ASSERT_TRUE(world.load(kept(), problem)) << problem;
    ASSERT_EQ(world.players().size(), many);
    for (int i = 0; i < many; ++i) EXPECT_EQ(world.player(10001 + i)->gold, i);
}

TEST_F(KeepingTest, AKillAtAnyMomentLosesNothingThatWasAnswered) {
    std::vector<std::pair<std::string, std::string>> named;  // account and user id
    for (int round = 0; round < 25 && !HasFailure(); ++round) {
        Program server(file);
        ASSERT_GT(server.port, 0) << "the server doesn't start, round " << round;
        httplib::Client client("127.0.0.1", server.port);
        const auto ask = [&](const std::string& body) {
            const auto reply = client.Post("/Game/server.php", body, "application/json");
            return reply ? json::parse(reply->body).value_or(Json::Value()) : Json::Value();
        };
        if (!named.empty()) {
            const Json::Value reply = ask(login(named.back().first));
            EXPECT_EQ(reply["isNew"], 0);
            EXPECT_EQ(reply["c"], named.back().second);
        }
        std::atomic<bool> busy = false;  // however slow the machine is
        std::thread killer([&] {
            for (int waits = 0; !busy && waits < 5000; ++waits)
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
            std::this_thread::sleep_for(std::chrono::microseconds(round * 3000));
            server.kill();
        });
        for (bool answered = true; answered;) {
            const std::string account = "a" + std::to_string(round) + "-" + std::to_string(named.size());
            const std::string user = json::text(ask(login(account))["c"]);
            answered = ask(naming(user, account.substr(1)))["e"] == Json::Value(0);
            if (answered) named.emplace_back(account, user);
            busy = true;
        }
        killer.join();
    }
    EXPECT_GT(named.size(), 5u);
    server::World world;
    std::string problem;
    ASSERT_TRUE(world.load(kept(), problem)) << problem;
    for (const auto& [account, user] : named) {
        const server::Player* player = world.player(std::atoi(user.c_str()));
        EXPECT_TRUE(player && player->registered && player->account == account) << account;
    }
}

}  // namespace
