// Fights the battles of the finished tables, as players meet them.
#include <json/json.h>

#include <cstdio>
#include <fstream>
#include <map>

#include "Growth.h"
#include "Teams.h"
#include "Workshop.h"

using server::battle::Team;

namespace tables {
namespace {

Json::Value readRows(const std::string& assets, const std::string& name) {
    Json::Value document;
    std::ifstream(assets + "/" + name + ".json") >> document;
    return document[name];
}

std::vector<Team> wavesOf(const Json::Value& battle, const std::map<int, Json::Value>& monsters, const Heroes& heroes) {
    std::vector<Team> waves;
    for (const std::string& number : split(battle["mission_monster"].asString(), ",")) {
        const Json::Value& monster = monsters.at(std::stoi(number));
        Team& wave = waves.emplace_back();
        for (int place = 0; place < server::battle::places; ++place) {
            const std::string cell = std::to_string(place + 1);
            if (const auto* hero = heroes.roster().hero(monster["hero_id_" + cell].asInt()))
                wave.push_back(heroes.roster().monster(*hero, monster["hero_level_" + cell].asInt(), place));
        }
    }
    return waves;
}

struct Average {
    Tries sum;
    double careless = 0;
    int count = 0;
};

}  // namespace

void printTries(const Workshop& shop, const std::string& assets) {
    std::map<int, Json::Value> monsters;
    for (const Json::Value& monster : readRows(assets, "monsters"))
        monsters.emplace(monster["monster_id"].asInt(), monster);
    std::map<std::pair<int, bool>, Average> maps;
    for (const Json::Value& mission : readRows(assets, "missions")) {
        const std::vector<Team> waves = wavesOf(mission, monsters, shop.heroes);
        const int level = mission["mission_level"].asInt();
        Average& average = maps[{mission["mission_main"].asInt(), mission["mission_type"].asInt() != 0}];
        const Tries tries = tried(teamsOfLevel(shop.heroes, level), waves);
        average.sum.victories += tries.victories;
        average.sum.fallen += tries.fallen;
        average.sum.actions += tries.actions;
        average.careless += tried(teamsOfLevel(shop.heroes, level, 5, true), waves).victories;
        ++average.count;
    }
    std::printf("%4s %-8s %10s %14s %7s %8s\n", "map", "missions", "first wins", "placed anyhow", "fallen", "actions");
    for (const auto& [key, average] : maps)
        std::printf("%4d %-8s %9.0f%% %13.0f%% %7.1f %8.0f\n", key.first, key.second ? "bosses" : "others",
                    average.sum.victories / average.count, average.careless / average.count,
                    average.sum.fallen / average.count, average.sum.actions / average.count);
}

}  // namespace tables
