#include "Classes/object/Monsters.h"

#include "Classes/util/Row.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"

using gameobject::Row;

std::vector<int> monsterIds(const std::string& text) {
    constexpr std::size_t mostWaves = 5;
    std::vector<int> ids = util::Tool::splitToIntger(text, ",");
    if (ids.size() > mostWaves) ids.resize(mostWaves);
    return ids;
}

void Monsters::read(Row& row) {
    static constexpr struct {
        const char *id, *level;
    } keys[] = {{"hero_id_1", "hero_level_1"}, {"hero_id_2", "hero_level_2"}, {"hero_id_3", "hero_level_3"},
                {"hero_id_4", "hero_level_4"}, {"hero_id_5", "hero_level_5"}, {"hero_id_6", "hero_level_6"},
                {"hero_id_7", "hero_level_7"}, {"hero_id_8", "hero_level_8"}, {"hero_id_9", "hero_level_9"}};
    row("monster_id", _MonsterID);
    row("monster_isboss", _Boss);
    for (std::size_t i = 0; i < _places.size(); ++i)
        row(keys[i].id, _places[i].heroID)(keys[i].level, _places[i].level);
}

void GuideWar::read(Row& row) {
    row.whole("map_id", _MapId);
    row("map_name", _MapName);
    row.with("cards", [this](const Json::Value& cards) {
        for (std::size_t i = 0; i < _cards.size(); ++i) {
            Row card(engine::json::element(cards, i), "guide_war.json, card", int(i) + 1);
            card("hero_id", _cards[i].heroID)("hero_level", _cards[i].level);
        }
    });
    row.records("monster", _Monsters);
    row("fightData", _FightData);
    engine::log("fightData:%s", _FightData.c_str());
}
