// Measures what a request costs the sample server while it keeps a world of 1, 100 and 1,000 players on the disk:
//     build/release/bin/bench_server build (./bench does it; the folder should lie on the disk that is meant)
// Fails when one takes more of the processor than its limit, which counts in floors: in readings of one player's text.
#include <httplib.h>

#include <chrono>
#include <cstdio>
#include <ctime>
#include <filesystem>
#include <thread>

#include "engine/base/WholeFile.h"
#include "server/Doors.h"
#include "server/Game.h"
#include "server/Packages.h"
#include "server/Signature.h"

namespace {

// 1,000 players who ask once in ten seconds then leave half a core idle.
constexpr double limit = 30;
constexpr int firstId = 10001;

double milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// Somebody who has played for some weeks.
std::string playerText(int id) {
    server::Player player;
    player.user_id = id;
    player.account = player.nickname = "player " + std::to_string(id);
    player.registered = true;
    player.gold = 1'000'000;
    for (int card = 0; card < 60; ++card) player.addCard(1 + card % 40, 20);
    player.hero_captain = player.cards.front().card_id;
    return engine::json::write(server::toJson(player, true));
}

double floorCost() {
    constexpr int times = 200;
    const std::string text = playerText(firstId);
    const double before = milliseconds(CLOCK_THREAD_CPUTIME_ID);
    for (int i = 0; i < times; ++i) engine::json::parse(text);
    return (milliseconds(CLOCK_THREAD_CPUTIME_ID) - before) / times;
}

std::string request(int id, const std::string& command, const std::string& parameters, const std::string& salt) {
    Json::Value request;
    request["m"] = command;
    request["c"] = std::to_string(id);
    request["p"] = *engine::json::parse(parameters);
    request["a"] = server::signature(command, std::to_string(id), server::flat(request["p"]), salt);
    return engine::json::write(request);
}

// A request that changes a single player, and those that look at everybody.
constexpr struct {
    const char *command, *parameters;
} requests[] = {
    {"hero.setCaptain", R"({"captainHero":502})"},
    {"friend.recommendList", "{}"},
    {"oppose.getInfo", "{}"},
    {"tower.enter", R"({"rank":1})"},
};

bool measure(const std::string& folder, int players) {
    std::string world;
    for (int i = 0; i < players; ++i) world += (i > 0 ? "," : "") + playerText(firstId + i);
    std::filesystem::create_directories(folder);
    engine::writeWhole(folder + "/world.json", "{\"players\":[" + world + "]}");
    server::Game game;
    std::string problem;
    if (!game.keep(folder + "/world.db", problem)) return std::fprintf(stderr, "%s\n", problem.c_str()), false;
    const server::Packages packages("");
    httplib::Server http;
    server::openDoors(http, game, packages);
    const int port = http.bind_to_any_port("127.0.0.1");
    std::thread serving([&] { http.listen_after_bind(); });

    bool isFine = true;
    for (const auto& [command, parameters] : requests) {
        const auto ask = [&](int number) {
            const std::string body = request(firstId + number % players, command, parameters, game.salt);
            const auto reply = httplib::Client("127.0.0.1", port).Post("/Game/server.php", body, "application/json");
            return reply && engine::json::parse(reply->body).value_or(Json::Value()).get("e", 1) == 0;
        };
        constexpr int asked = 1000;
        if (!ask(0)) {  // reads tables
            std::fprintf(stderr, "%s is refused\n", command);
            isFine = false;
            continue;
        }
        // This thread is the players', the others are the server's.
        const auto cost = [] { return milliseconds(CLOCK_PROCESS_CPUTIME_ID) - milliseconds(CLOCK_THREAD_CPUTIME_ID); };
        const double before = cost(), begin = milliseconds(CLOCK_MONOTONIC);
        for (int number = 0; number < asked; ++number) isFine = ask(number) && isFine;
        const double each = (cost() - before) / asked, wait = (milliseconds(CLOCK_MONOTONIC) - begin) / asked;
        const double floors = each / floorCost();
        std::printf("%4d players, %-21s %5.1f floors of %g%s | %.2f ms of the processor, answered after %.2f\n",
                    players, command, floors, limit, floors > limit ? ", MISSED" : "", each, wait);
        isFine = isFine && floors <= limit;
    }
    http.stop();
    serving.join();
    return isFine;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::fprintf(stderr, "Which folder?\n"), 2;
    const std::string folder = std::string(arguments[1]) + "/bench_world";
    bool isFine = true;
    for (const int players : {1, 100, 1000}) {
        std::filesystem::remove_all(folder);
        isFine = measure(folder, players) && isFine;
    }
    std::filesystem::remove_all(folder);
    return isFine ? 0 : 1;
}
