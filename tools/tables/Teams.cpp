#include "Teams.h"

#include <algorithm>

#include "Growth.h"
#include "server/battle/Fight.h"

using server::battle::Fighter;
using server::battle::Team;

namespace tables {
namespace {

constexpr int teams = 30, triesOfEach = 3;

enum Job { Guard, Warrior, Hunter, Sorcerer, Healer, Strategist };

// Who joins a team first: somebody who strikes, somebody who heals, somebody who stands in front.
const std::vector<std::vector<int>> slots{{Warrior, Hunter, Sorcerer},
                                          {Healer},
                                          {Guard},
                                          {Warrior, Hunter, Sorcerer, Strategist},
                                          {Hunter, Sorcerer, Strategist}};

// Where each class stands best, and where else.
constexpr int places[][5] = {{1, 0, 2, 4, 3}, {0, 2, 1, 4, 3}, {4, 3, 5, 6, 8},
                             {5, 3, 4, 8, 6}, {7, 6, 8, 4, 3}, {3, 5, 4, 6, 8}};

bool isFree(const Team& team, int place) {
    return std::none_of(team.begin(), team.end(), [&](const Fighter& other) { return other.place == place; });
}

int goodPlace(const Team& team, int job) {
    return *std::find_if(std::begin(places[job]), std::end(places[job]),
                         [&](int place) { return isFree(team, place); });
}

int anyPlace(const Team& team, std::mt19937& random) {
    int place = 0;
    do place = static_cast<int>(random() % server::battle::places);
    while (!isFree(team, place));
    return place;
}

}  // namespace

std::vector<Team> teamsOfLevel(const Heroes& heroes, int playerLevel, int most, bool carelessly) {
    std::mt19937 random(static_cast<unsigned>(playerLevel));
    const double quality = growth::teamQuality(playerLevel);
    const float gear = 1 + static_cast<float>(growth::gearShare(playerLevel));
    std::vector<Team> result(teams);
    for (Team& team : result) {
        for (int slot = 0; slot < std::min(growth::teamSize(playerLevel), most); ++slot) {
            const int wanted = static_cast<int>(quality + random() % 1000 / 1000.0);
            std::vector<const Hero*> fitting;
            for (const Hero& hero : heroes.all())
                if (hero.collectable() && hero.quality == std::min(wanted, 5) &&
                    std::count(slots[slot].begin(), slots[slot].end(), hero.job))
                    fitting.push_back(&hero);
            const Hero& hero = *fitting[random() % fitting.size()];
            const int place = carelessly ? anyPlace(team, random) : goodPlace(team, hero.job);
            Fighter fighter = heroes.roster().fighter(*hero.fighter, growth::teamLevel(playerLevel), place);
            fighter.hp = static_cast<int>(static_cast<float>(fighter.hp) * gear);
            fighter.attack = static_cast<int>(static_cast<float>(fighter.attack) * gear);
            fighter.physical *= gear;
            fighter.magic *= gear;
            team.push_back(fighter);
        }
    }
    return result;
}

Tries tried(const std::vector<Team>& teams, const std::vector<Team>& waves) {
    // Always the same luck, so that stronger enemies never look weaker by chance.
    std::mt19937 random(1);
    Tries tries;
    const double share = 1.0 / static_cast<double>(triesOfEach * teams.size());
    for (int i = 0; i < triesOfEach; ++i)
        for (const Team& team : teams) {
            const server::battle::Outcome outcome = server::battle::fight(team, waves, random);
            tries.victories += 100 * share * outcome.won;
            tries.fallen += share * outcome.fallen;
            tries.actions += share * outcome.actions;
            tries.longest = std::max(tries.longest, outcome.actions);
        }
    return tries;
}

}  // namespace tables
