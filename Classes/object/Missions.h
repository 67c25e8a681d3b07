#pragma once

#include "Classes/util/GameObject.h"

// A hero card that a mission can drop. An id below 1 stands for the soul of the hero with that number.
class MissionItemCard : public gameobject::GameObject {
public:
    static Ref<MissionItemCard> create() { return make<MissionItemCard>(); }

    GAME_FIELD(int, CardId);
    GAME_FIELD(int, CardLev);
};

class Missions : public gameobject::GameObject {
    GAME_RECORD(Missions);

    GAME_FIELD(std::string, MissionsName);
    GAME_FIELD(std::string, MissionsDes);
    GAME_FIELD(int, MapIndex);
    GAME_FIELD(int, MapLevel);      // its number within the map, from 1
    GAME_FIELD(int, MissionsType);  // 0 ordinary, else with a boss
    GAME_FIELD(std::string, MissionsMonster);
    GAME_FIELD(int, MissionsLevel);
    GAME_FIELD(int, Tili);
    GAME_FIELD(gameobject::List<MissionItemCard>, MissionItems);
    GAME_FIELD(int, StarLevel);
};

// An elite mission.
class MissionSpecial : public gameobject::GameObject {
    GAME_RECORD(MissionSpecial);

    GAME_FIELD(std::string, MissionsName);
    GAME_FIELD(int, MapIndex);
    GAME_FIELD(int, MissionsType);
    GAME_FIELD(std::string, MissionsMonster);
    GAME_FIELD(int, MissionsLevel);
    GAME_FIELD(int, MissionPoint);
};

// The waves of a battle that a text of monster ids names: five at most.
std::vector<int> monsterIds(const std::string& text);
