#include "Waves.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "Growth.h"

namespace tables {
namespace {

constexpr int cells = 9, mostEnemies = 6;
// Cells of the 3 x 3 grid in the order in which they fill, for fighters of the front and of the rear.
constexpr std::array<int, cells> frontFirst{2, 1, 3, 5, 4, 6, 8, 7, 9}, rearFirst{5, 4, 6, 7, 9, 8, 2, 1, 3};
// Screens show the boss of a battle by this cell of its last wave.
constexpr int bossCell = 8, frontBossCell = 2;

double powerOf(const std::vector<const Hero*>& heroes, int level) {
    Power power;
    for (const Hero* hero : heroes) power += hero->power(level);
    return power.total();
}

}  // namespace

double Waves::team(int playerLevel) const {
    return growth::teamSize(playerLevel) * (1 + growth::gearShare(playerLevel)) *
           _heroes.typicalPower(growth::teamQuality(playerLevel), growth::teamLevel(playerLevel)).total();
}

int Waves::fightPoints(int playerLevel) const {
    return growth::tidy(growth::teamSize(playerLevel) * (1 + growth::gearShare(playerLevel)) *
                        _heroes.typicalFightPoints(growth::teamQuality(playerLevel), growth::teamLevel(playerLevel)));
}

std::vector<int> Waves::add(const Battle& battle) {
    std::vector<int> numbers;
    const double team = this->team(battle.playerLevel) * growth::toughness(battle.playerLevel);
    for (int wave = 0; wave < battle.waves; ++wave) {
        const bool last = wave == battle.waves - 1;
        std::vector<const Hero*> heroes, reserve;
        if (last) heroes = battle.leaders;
        const size_t wanted = std::max<size_t>(growth::waveSize(battle.playerLevel), heroes.size());
        for (int next = battle.shift + wave; reserve.size() + heroes.size() < mostEnemies && !battle.folk.empty();
             ++next) {
            const Hero* hero = battle.folk[next % battle.folk.size()];
            (heroes.size() < wanted ? heroes : reserve).push_back(hero);
        }
        addWave(battle.number + wave, heroes, reserve, team * (last ? battle.last : battle.common), battle.playerLevel,
                last, last && battle.boss);
        numbers.push_back(battle.number + wave);
    }
    return numbers;
}

void Waves::addWave(int number, std::vector<const Hero*> heroes, const std::vector<const Hero*>& reserve, double power,
                    int playerLevel, bool led, bool boss) {
    // Beginners meet fewer enemies rather than enemies below level 1.
    while (heroes.size() > 1 && powerOf(heroes, 1) > power) heroes.pop_back();
    const int limit = growth::enemyLevelLimit(playerLevel);
    for (const Hero* hero : reserve)
        if (powerOf(heroes, limit) < power) heroes.push_back(hero);
    int level = 1;
    while (level < limit && powerOf(heroes, level + 1) <= power) ++level;
    write(number, heroes, level, led ? bossCell : 0, boss);
}

int Waves::addPlain(int number, const std::vector<const Hero*>& heroes, int level) {
    write(number, heroes, level, frontBossCell, true);
    return number;
}

void Waves::write(int number, const std::vector<const Hero*>& heroes, int level, int leaderCell, bool boss) {
    std::array<const Hero*, cells + 1> grid{};
    for (const Hero* hero : heroes) {
        if (leaderCell > 0 && hero == heroes.front() && !grid[leaderCell]) {
            grid[leaderCell] = hero;
            continue;
        }
        const auto& order = hero->fightsInFront() ? frontFirst : rearFirst;
        // The leader of a welkin wave is the first one of the grid, so nobody stands before him.
        const auto free = [&](int cell) { return !grid[cell] && (leaderCell != frontBossCell || cell > leaderCell); };
        const auto cell = std::find_if(order.begin(), order.end(), free);
        if (cell == order.end()) throw std::runtime_error("too many enemies in wave " + std::to_string(number));
        grid[*cell] = hero;
    }
    Row row;
    row.add("monster_id", number).add("monster_isboss", boss);
    for (int cell = 1; cell <= cells; ++cell) {
        const std::string end = "_" + std::to_string(cell);
        row.add("hero_id" + end, grid[cell] ? grid[cell]->id : 0).add("hero_level" + end, grid[cell] ? level : 0);
    }
    _rows.push_back(row);
}

}  // namespace tables
