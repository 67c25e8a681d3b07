/*
 * Prepares the enemies of the next battle. A loader for the battle's type first fills the list of
 * waves and Round, then initMapLevelMonster places one wave at a time as hero cards. Most loaders
 * pass through setWaves, which replaces the earlier list, so nothing of the last battle's waves
 * remains.
 */
#include "Classes/data/MapFormat.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"

using util::ConfigDatabase;
using util::tables;

// An id that no monster has is no wave.
void MapFormat::setWaves(std::string name, const std::vector<int>& monsterIds) {
    _MapName = std::move(name);
    _Monsters.clear();
    for (const int id : monsterIds)
        if (const Monsters* monsters = tables().getMonsterByID(id)) _Monsters.emplace_back(monsters);
    // Counted from the waves found, not from the ids given: three ids with one unknown make two
    // rounds.
    _Round = int(_Monsters.size());
}

void MapFormat::loadMapLevelMonster() {
    const auto missions = tables().getMissionsByMap(_MapIndex);
    // Levels count from 1 and the list from 0, so level 1 is the first mission; a level outside
    // the list leaves no waves.
    const bool exists = _MapLevel >= 1 && _MapLevel <= int(missions.size());
    if (!exists) return setWaves("", {});
    const Missions& mission = *missions[std::size_t(_MapLevel - 1)];
    setWaves(mission.getMissionsName(), monsterIds(mission.getMissionsMonster()));
}

void MapFormat::loadMapElityMonster() {
    const MissionSpecial* mission = tables().getMissionElityByID(_MapIndex);
    if (mission)
        setWaves(mission->getMissionsName(), monsterIds(mission->getMissionsMonster()));
    else
        setWaves("", {});
}

void MapFormat::setMapPlayerDefance(gameobject::Defender* opponent) {
    _Monsters.clear();
    _Defender = opponent;
    // A player's line-up is fought in a single round and stays in Defender. The wave list is empty
    // here, so initMapLevelMonster would place nobody.
    _Round = opponent && !opponent->getDefenderHeros().empty() ? 1 : 0;
}

void MapFormat::loadMapTowerMonster() {
    // The present name is passed back in, because setWaves would otherwise replace it.
    setWaves(_MapName, {_Tower ? _Tower->getTowerMonster() : 0});
}

void MapFormat::loadGuideWarMonster() {
    const GuideWar* war = util::tables().getGuideWar();
    // This sets the name and empties the list; the war has its monsters as objects, so they are
    // copied below without a lookup by id.
    setWaves(war ? war->getMapName() : "", {});
    if (!war) return;
    _Monsters.assign(war->getMonsters().begin(), war->getMonsters().end());
    _Round = int(_Monsters.size());
}

template <class Mission>
void MapFormat::setMissionWaves(const Mission* mission) {
    setWaves("", mission ? mission->getMissionMonster() : std::vector<int>());
}

void MapFormat::loadMapEctypalMonster() {
    setMissionWaves(_EctypalMission.get());
}

void MapFormat::loadMapEquipMonster() {
    setMissionWaves(_EquipMission.get());
}

void MapFormat::loadMapHeroMonster() {
    setMissionWaves(_HeroMission.get());
}

void MapFormat::loadTianGongMonster() {
    setWaves("", {_TianGongMission ? _TianGongMission->getMissionMonster() : 0});
}

void MapFormat::initMapLevelMonster(int wave, bool welkin) {
    // Clearing comes before the range check, so a wave that does not exist leaves all nine places
    // empty.
    clearHeroInFormatData();
    if (wave < 0 || wave >= int(_Monsters.size())) return;
    const Monsters& monsters = *_Monsters[std::size_t(wave)];
    _MapLevelRoundBossValue = monsters.getBoss();
    const auto& boss = player().getWelkinData();
    for (std::size_t place = 0; place < heroInFormatData.size(); ++place) {
        const auto& [id, level] = monsters.getPlaces()[place];
        // An id of 0 or less is an empty place. Without boss data even the welkin uses the level
        // from the table.
        if (id > 0)
            heroInFormatData[place] = gameobject::UserHero::create(id, welkin && boss ? boss->getBossLV() : level);
    }
}
