#include "Heroes.h"

#include <json/json.h>

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace tables {

Json::Value readRows(const std::string& assets, const std::string& name) {
    const std::string file = assets + "/" + name + ".json";
    std::ifstream stream(file);
    Json::Value document;
    std::string errors;
    if (!stream || !Json::parseFromStream(Json::CharReaderBuilder(), stream, &document, &errors))
        throw std::runtime_error("can't read " + file + " " + errors);
    return document[name];
}

double Hero::fightPoints(int level) const {
    const double levels = level - 1, defences = fighter->physical + fighter->magic,
                 defencesUp = fighter->physicalUp + fighter->magicUp;
    return (fighter->hp + fighter->attack + 2.5 * defences +
            (fighter->hpUp + fighter->attackUp + 2.5 * defencesUp) * levels) /
           120 * (quality + 7);
}

Heroes::Heroes(const std::string& assets) : Heroes(readRows(assets, "heros"), readRows(assets, "skilldetail")) {}

Heroes::Heroes(const Json::Value& rows, const Json::Value& skills) : _roster(rows, skills) {
    for (const Json::Value& row : rows) {
        Hero hero;
        hero.id = row["hero_id"].asInt();
        hero.name = row["hero_name"].asString();
        hero.quality = row["hero_quality"].asInt();
        hero.job = row["hero_job"].asInt();
        hero.picture = row["hero_imgid"].asInt();
        hero.gallery = row["picindex"].asInt();
        hero.drawn = row["hero_rare"].asInt() > 0;
        hero.material = row["refine_exp"].asInt();
        hero.fighter = _roster.hero(hero.id);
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

double Heroes::typicalFightPoints(double quality, int level) const {
    const auto of = [&](int wanted) {
        double sum = 0;
        int count = 0;
        for (const Hero& hero : _heroes)
            if (hero.quality == wanted && hero.collectable()) sum += hero.fightPoints(level), ++count;
        return count > 0 ? sum / count : 0;
    };
    const int below = static_cast<int>(quality), above = std::min(below + 1, 5);
    return of(below) + (quality - below) * (of(above) - of(below));
}

}  // namespace tables
