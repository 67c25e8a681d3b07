// A rough simulation of a player who does the dailies: enough to see whether costs and rewards fit together.
#include <algorithm>
#include <cmath>
#include <cstdio>

#include "Growth.h"
#include "Waves.h"

namespace tables {
namespace {

// What no table says and the server decides: how often a mission drops a card.
constexpr double cardsForMission = 0.5;
// Feeding items that dailies, sign-in and dungeons bring a day, and the part of a card's worth that arrives.
constexpr double itemExpADay = 1500, fedShare = 0.8;
constexpr double team = 5;

struct Feeding {
    double exp = 0, gold = 0;
};

// A day's cards for the team, and what feeding them costs.
Feeding feed(int playerLevel, double heroLevel) {
    const int level = growth::dropLevel(playerLevel);
    double worth = growth::cardWorth;
    for (int below = 1; below < level; ++below) worth += growth::lowHeroExp(below);
    const double cards = growth::staminaADay / (growth::missionStamina(1 + playerLevel / 8, false)) * cardsForMission;
    const double exp = cards * worth * fedShare;
    return {exp + itemExpADay, 0.6 * exp / std::sqrt(level) * std::sqrt(heroLevel)};
}

// Upgrade souls of one climb as high as the player's level leads.
int towerSouls(int playerLevel) {
    int souls = 0;
    for (int floor = 1; floor <= playerLevel; ++floor) souls += growth::towerSouls(floor);
    return souls;
}

}  // namespace

void printPace(const Workshop& shop) {
    std::printf("%6s %7s %11s %10s %11s %11s %14s %14s\n", "level", "day", "team level", "(planned)", "team power",
                "gold a day", "feeding costs", "upgrade souls");
    const Waves waves(shop.heroes);
    double day = 0, hero = 1;
    for (int level = 1; level <= 100; ++level) {
        const Feeding feeding = feed(level, hero);
        if (level == 1 || level % 10 == 0)
            std::printf("%6d %7.1f %11.0f %10d %11d %11.0f %14.0f %14d\n", level, day, hero, growth::teamLevel(level),
                        waves.fightPoints(level), growth::staminaADay * growth::goldForStamina(level), feeding.gold,
                        towerSouls(level));
        const double days = growth::daysForLevel(level);
        day += days;
        for (double exp = feeding.exp * days / team; exp > 0 && hero < 99;) {
            const double whole = growth::highHeroExp(static_cast<int>(hero)),
                         left = whole * (std::floor(hero) + 1 - hero);
            hero = exp >= left ? std::floor(hero) + 1 : hero + exp / whole;
            exp -= left;
        }
    }
}

}  // namespace tables
