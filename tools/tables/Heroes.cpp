#include "Heroes.h"

#include <json/json.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace tables {
namespace {

// A fighter strikes with the talent skill, and each third round with the active one.
constexpr double activeShare = 1 / 3.0;
// A skill for all nine places finds about so many there.
constexpr int mostReached = 4;
// Healing comes when it is too late, or not needed.
constexpr double healingWorth = 0.7;

Json::Value readRows(const std::string& file, const char* root) {
    std::ifstream stream(file);
    Json::Value document;
    std::string errors;
    if (!stream || !Json::parseFromStream(Json::CharReaderBuilder(), stream, &document, &errors))
        throw std::runtime_error("can't read " + file + " " + errors);
    return document[root];
}

std::map<int, double> readReach(const std::string& file) {
    std::map<int, double> reach;
    for (const Json::Value& row : readRows(file, "skilldetail"))
        reach[row["skill_no"].asInt()] = row["skill_mod"].asInt() / 100.0 *
                                         std::min(row["skill_attactsum"].asInt(), mostReached) *
                                         (row["skill_type"].asInt() == 0 ? healingWorth : 1);
    return reach;
}

// Between the averages of the two qualities around the one wanted.
template <class Value>
double average(const std::vector<Hero>& heroes, double quality, Value value) {
    const auto of = [&](int wanted) {
        double sum = 0;
        int count = 0;
        for (const Hero& hero : heroes)
            if (hero.quality == wanted && hero.collectable()) sum += value(hero), ++count;
        return count > 0 ? sum / count : 0;
    };
    const int below = static_cast<int>(quality), above = std::min(below + 1, 5);
    return of(below) + (quality - below) * (of(above) - of(below));
}

}  // namespace

Power Hero::power(int level) const {
    const double points = hp + hpUp * (level - 1), strike = attack + attackUp * (level - 1),
                 shield = defence + defenceUp * (level - 1);
    return {points * (1 + shield / strike), strike * reach};
}

double Hero::fightPoints(int level) const {
    return (hp + attack + 5 * defence + (hpUp + attackUp + 5 * defenceUp) * (level - 1)) / 120 * (quality + 7);
}

Heroes::Heroes(const std::string& assets) {
    const std::map<int, double> reach = readReach(assets + "/skilldetail.json");
    const auto reachOf = [&](const Json::Value& skill) {
        const auto found = reach.find(skill.asInt());
        return found == reach.end() ? 0 : found->second;
    };
    for (const Json::Value& row : readRows(assets + "/heros.json", "heros")) {
        Hero hero;
        hero.id = row["hero_id"].asInt();
        hero.name = row["hero_name"].asString();
        hero.quality = row["hero_quality"].asInt();
        hero.job = row["hero_job"].asInt();
        hero.picture = row["hero_imgid"].asInt();
        hero.gallery = row["picindex"].asInt();
        hero.material = row["refine_exp"].asInt();
        hero.hp = row["hero_hp"].asDouble();
        hero.hpUp = row["hero_hpincrement"].asDouble();
        hero.attack = row["hero_attack"].asDouble();
        hero.attackUp = row["hero_attackincrement"].asDouble();
        hero.defence = (row["hero_defense"].asDouble() + row["hero_sdefense"].asDouble()) / 2;
        hero.defenceUp = (row["hero_defense_up"].asDouble() + row["hero_sdefense_up"].asDouble()) / 2;
        hero.reach =
            (1 - activeShare) * reachOf(row["hero_normalskill"]) + activeShare * reachOf(row["hero_specialskill"]);
        _names.emplace(hero.name, _heroes.size());
        _heroes.push_back(hero);
    }
}

const Hero* Heroes::find(const std::string& name) const {
    const auto place = _names.find(name);
    return place == _names.end() ? nullptr : &_heroes[place->second];
}

const Hero* Heroes::find(int id) const {
    const auto place = std::find_if(_heroes.begin(), _heroes.end(), [id](const Hero& hero) { return hero.id == id; });
    return place == _heroes.end() ? nullptr : &*place;
}

Power Heroes::typicalPower(double quality, int level) const {
    return {average(_heroes, quality, [&](const Hero& hero) { return hero.power(level).endurance; }),
            average(_heroes, quality, [&](const Hero& hero) { return hero.power(level).damage; })};
}

double Heroes::typicalFightPoints(double quality, int level) const {
    return average(_heroes, quality, [&](const Hero& hero) { return hero.fightPoints(level); });
}

}  // namespace tables
