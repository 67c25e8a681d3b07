// Fights the battles of the finished tables, as players meet them.
#include <algorithm>
#include <array>
#include <cstdio>
#include <map>

#include "Growth.h"
#include "Teams.h"
#include "Workshop.h"

using server::battle::Team;

namespace tables {
namespace {

struct Average {
    Tries sum;
    double careless = 0;
    int count = 0;
    std::vector<double> lengths;  // of the missions, on average
};

double medianOf(std::vector<double> values) {
    std::nth_element(values.begin(), values.begin() + static_cast<long>(values.size() / 2), values.end());
    return values[values.size() / 2];
}

}  // namespace

void printTries(const Workshop& shop, const std::string& assets) {
    std::map<int, Json::Value> monsters;
    for (const Json::Value& monster : readRows(assets, "monsters"))
        monsters.emplace(monster["monster_id"].asInt(), monster);
    std::map<std::pair<int, bool>, Average> maps;
    for (const Json::Value& mission : readRows(assets, "missions")) {
        std::vector<Team> waves;
        for (const int number : server::battle::numbersIn(mission["mission_monster"].asString()))
            waves.push_back(shop.heroes.roster().wave(monsters.at(number)));
        const int level = mission["mission_level"].asInt();
        Average& average = maps[{mission["mission_main"].asInt(), mission["mission_type"].asInt() != 0}];
        const Tries tries = tried(teamsOfLevel(shop.heroes, level), waves);
        average.sum.victories += tries.victories;
        average.sum.fallen += tries.fallen;
        average.lengths.push_back(tries.actions);
        average.sum.longest = std::max(average.sum.longest, tries.longest);
        average.careless += tried(teamsOfLevel(shop.heroes, level, 5, true), waves).victories;
        ++average.count;
    }
    std::printf("%4s %-8s %10s %14s %7s %8s %8s\n", "map", "missions", "first wins", "placed anyhow", "fallen",
                "actions", "longest");
    std::array<std::vector<double>, 2> lengths;
    for (auto& [key, average] : maps) {
        std::printf("%4d %-8s %9.0f%% %13.0f%% %7.1f %8.0f %8d\n", key.first, key.second ? "bosses" : "others",
                    average.sum.victories / average.count, average.careless / average.count,
                    average.sum.fallen / average.count, medianOf(average.lengths), average.sum.longest);
        auto& all = lengths[key.second];
        all.insert(all.end(), average.lengths.begin(), average.lengths.end());
    }
    std::printf("median   others %.0f, bosses %.0f\n", medianOf(lengths[0]), medianOf(lengths[1]));
}

}  // namespace tables
