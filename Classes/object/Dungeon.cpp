/*
 * Reads the tables of towers, activities and four sorts of missions into records. The read methods
 * fetch columns by name; readAwards and readDrop take apart the nested ones for awards and debris.
 * Awards and battle heroes are appended, so a second read into the same record would double them.
 */
#include "Classes/object/Dungeon.h"

#include "Classes/util/Row.h"
#include "engine/base/Json.h"
#include "engine/base/Trace.h"

namespace json = engine::json;

namespace gameobject {

namespace {

void readAwards(Row& row, const char* key, List<TowerAward>& awards) {
    // The column pairs award ids with counts: id 2061 with count 3 becomes one TowerAward holding
    // these two numbers.
    row.numbered(key, [&](int id, const Json::Value& count) {
        const auto award = TowerAward::create();
        award->setAwardID(id);
        award->setAwardNum(json::looseInteger(count));
        awards.push_back(award);
    });
}

// A chance and what can drop: [30,[2061]].
void readDrop(Row& row, const char* key, int& drop) {
    // In the example above, element 1 is [2061] and its element 0 is 2061, which is kept; the
    // chance of 30 isn't.
    row.withNested(
        key, [&](const Json::Value& value) { drop = json::looseInteger(json::element(json::element(value, 1), 0)); });
}

}  // namespace

void Tower::read(Row& row) {
    row("tower_id", _TowerID);
    row("tower_monster", _TowerMonster);
    row("tower_boss", _TowerBoss);
    row("tower_power", _TowerPower);
    row("tower_desc", _TowerDesc);
    readAwards(row, "tower_award", _TowerAwards);
}

void ActivityEctypal::read(Row& row) {
    row("id", _AEID);
    row("title", _AETitle);
    row("discription", _AEDiscription);
    row.list("open_time", _AEOpenTime);
}

void EctypalMission::read(Row& row) {
    row("mission_id", _MissionID);
    row("ectypal_id", _EctypalID);
    row("mission_type", _MissionType);
    row("mission_manual", _MissionManual);
    row("mission_level", _MissionLevel);
    row("mission_name", _MissionName);
    row("mission_des", _MissionDes);
    row.list("mission_monster", _MissionMonster);
    readAwards(row, "mission_award", _MissionAward);
}

void EquipMission::read(Row& row) {
    row("mission_id", _MissionID);
    row("ectypal_id", _EctypalID);
    row("mission_main", _MainId);
    row("mission_secondary", _SecondId);
    row("mission_level", _MissionLevel);
    row("mission_manual", _MissionManual);
    row("mission_name", _MissionName);
    row("mission_des", _MissionDes);
    row.list("mission_monster", _MissionMonster);
    readAwards(row, "mission_award", _MissionAward);
}

void HeroMission::read(Row& row) {
    row("mission_id", _MissionID);
    row("mission_name", _MissionName);
    row("mission_des", _MissionDes);
    row("mission_main", _MainID);
    row("mission_secondary", _SecondID);
    row("mission_heros", _HeroCount);
    row("mission_level", _MissionLevel);
    row("mission_manual", _MissionManual);
    row.list("mission_monster", _MissionMonster);
    // Not read from a column: the count begins at 0 whenever the row is read.
    _MissionCount = 0;
}

void TianGongMission::read(Row& row) {
    row("mission_id", _MissionID);
    row("mission_main", _MainId);
    row("mission_level", _MissionLevel);
    row("mission_name", _MissionName);
    row("mission_des", _MissionDes);
    // One value here, where the other missions read a list.
    row("mission_monster", _MissionMonster);
    readDrop(row, "equipderis_drop", _DebrisEquipIDDrop);
    readDrop(row, "herodebris_drop", _DebrisHeroIDDrop);
    row.withNested("battleHero_drop", [this](const Json::Value& heroes) {
        // isArray is asked before size, so a value that is no array gives no heroes; [11,12] adds
        // 11 and then 12.
        for (std::size_t i = 0; heroes.isArray() && i < heroes.size(); ++i) {
            _BattleHeroDrop.push_back(json::looseInteger(json::element(heroes, i)));
        }
    });
    engine::trace("setDebrisEquipIDDrop::%d,setDebrisHeroIDDrop::%d,m_battleHeroDrop::%d", _DebrisEquipIDDrop,
                  _DebrisHeroIDDrop, int(_BattleHeroDrop.size()));
}

}  // namespace gameobject
