#include "Heroes.h"

#include <json/json.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <stdexcept>

namespace tables {

Heroes::Heroes(const std::string& file) {
    std::ifstream stream(file);
    Json::Value root;
    std::string errors;
    if (!stream || !Json::parseFromStream(Json::CharReaderBuilder(), stream, &root, &errors))
        throw std::runtime_error("can't read " + file + " " + errors);
    for (const Json::Value& row : root["heros"]) {
        Hero hero;
        hero.id = row["hero_id"].asInt();
        hero.name = row["hero_name"].asString();
        hero.quality = row["hero_quality"].asInt();
        hero.job = row["hero_job"].asInt();
        hero.picture = row["hero_imgid"].asInt();
        hero.gallery = row["picindex"].asInt();
        hero.material = row["refine_exp"].asInt();
        hero.first = row["hero_hp"].asDouble() + row["hero_attack"].asDouble() +
                     2.5 * (row["hero_defense"].asDouble() + row["hero_sdefense"].asDouble());
        hero.growth = row["hero_hpincrement"].asDouble() + row["hero_attackincrement"].asDouble() +
                      2.5 * (row["hero_defense_up"].asDouble() + row["hero_sdefense_up"].asDouble());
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

double Heroes::typicalStrength(double quality, int level) const {
    const auto average = [&](int wanted) {
        double sum = 0;
        int count = 0;
        for (const Hero& hero : _heroes)
            if (hero.quality == wanted && hero.collectable()) sum += hero.strength(level), ++count;
        return count > 0 ? sum / count : 0;
    };
    const int below = static_cast<int>(std::floor(quality)), above = std::min(below + 1, 5);
    return average(below) + (quality - below) * (average(above) - average(below));
}

}  // namespace tables
