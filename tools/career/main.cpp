#include <cstdio>
#include <cstdlib>

#include "server/Strength.h"
#include "tools/career/Career.h"

// Plays some careers and prints, for each map, how often first tries were won and when it was finished. Heroes come
// with quality, level and the levels of all that they wear.
int main(int count, char** arguments) {
    const int careers = count > 1 ? std::atoi(arguments[1]) : 5;
    const double lastDay = count > 2 ? std::atof(arguments[2]) : 150;
    for (int seed = 1; seed <= careers; ++seed) {
        career::Career career(static_cast<unsigned>(seed));
        std::printf("%4s %6s %9s %9s %6s %9s  %s\n", "map", "level", "missions", "bosses", "day", "gold", "team");
        for (int map = 1; map <= 13 && career.day() < lastDay; ++map) {
            const auto result = career.playMap(lastDay);
            const server::Player& player = career.player();
            std::printf("%4d %6d %6d/%-2d %6d/%-2d %6.1f %9d ", map, player.level, result.firstVictories,
                        result.firstTries, result.bossVictories, result.bossTries, result.day, player.gold);
            for (const server::Card* card : server::teamOf(player, player.tactics).cards) {
                const auto& hero = *server::roster().hero(card->hero_id);
                int gear = 0;
                for (const int id : card->equips) gear += find(player.equips, &server::Equipment::id, id)->level;
                std::printf(" %s%d/%d+%d", hero.name.c_str(), hero.quality, card->hero_level, gear);
            }
            std::puts("");
        }
    }
}
