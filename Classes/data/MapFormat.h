#pragma once

#include <array>

#include "Classes/data/Arena.h"
#include "Classes/object/Dungeon.h"
#include "Classes/object/Monsters.h"

// Against what the next battle is fought. The screens that lead to a battle fill it.
class MapFormat : public gameobject::GameObject {
public:
    static Ref<MapFormat> create() { return make<MapFormat>(); }

    // The enemies of the present wave by their place.
    std::array<Ref<gameobject::UserHero>, 9> heroInFormatData;
    void clearHeroInFormatData() { heroInFormatData = {}; }

    // ---- The waves to fight, from what the screens have chosen. One call for each battle, by its type; Round is then
    // the number of waves, 0 when there is nobody.
    void loadMapLevelMonster();
    void loadMapElityMonster();
    void setMapPlayerDefance(gameobject::Defender* opponent);
    void loadMapTowerMonster();
    void loadGuideWarMonster();
    void loadMapEctypalMonster();
    void loadMapEquipMonster();
    void loadTianGongMonster();
    void loadMapHeroMonster();
    // Puts a wave, counted from 0, into its places. In the welkin all have the level that its boss has reached.
    void initMapLevelMonster(int wave, bool welkin);

    GAME_FIELD(int, MapIndex);  // 1 to 13; 0 while no map is open
    GAME_FIELD(int, MapLevel);
    GAME_FIELD(int, MapLevelRound);
    GAME_FIELD(std::string, MapName);
    GAME_FIELD(int, MapLevelRoundBossValue);
    GAME_OPEN_FIELD(gameobject::List<const Monsters>, Monsters);  // one for each wave
    GAME_FIELD(Ref<gameobject::Defender>, Defender);
    GAME_FIELD(Ref<const gameobject::Tower>, Tower);
    GAME_FIELD(Ref<const gameobject::EctypalMission>, EctypalMission);
    // Difficulty (1 to 3) and battles left today in turn, as the server sent them last.
    GAME_OPEN_FIELD(std::vector<int>, EctypalMissionCounts);
    GAME_FIELD(Ref<const gameobject::EquipMission>, EquipMission);
    GAME_FIELD(Ref<const gameobject::TianGongMission>, TianGongMission);
    GAME_FIELD(Ref<const gameobject::HeroMission>, HeroMission);
    GAME_FIELD(int, Round);
    GAME_FIELD(int, Maptype);

private:
    void setWaves(std::string name, const std::vector<int>& monsterIds);
    template <class Mission>
    void setMissionWaves(const Mission* mission);
};
