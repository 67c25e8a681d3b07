#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

// So many of an item.
class TowerAward : public GameObject {
public:
    static Ref<TowerAward> create() { return make<TowerAward>(); }

    GAME_FIELD(int, AwardID);
    GAME_FIELD(int, AwardNum);
};

// A floor of the tower. Floor n stands at position n - 1.
class Tower : public GameObject {
    GAME_RECORD(Tower);

    GAME_FIELD(int, TowerID);
    GAME_FIELD(int, TowerMonster);
    GAME_FIELD(int, TowerBoss);  // a hero's id
    GAME_FIELD(int, TowerPower);
    GAME_FIELD(std::string, TowerDesc);
    GAME_FIELD(List<TowerAward>, TowerAwards);
};

// An activity dungeon and the days when it is open: 1 Monday to 7 Sunday.
class ActivityEctypal : public GameObject {
    GAME_RECORD(ActivityEctypal);

    GAME_FIELD(int, AEID);
    GAME_FIELD(std::string, AETitle);
    GAME_FIELD(std::string, AEDiscription);
    GAME_FIELD(std::vector<int>, AEOpenTime);
};

// A battle of an activity dungeon.
class EctypalMission : public GameObject {
    GAME_RECORD(EctypalMission);

    GAME_FIELD(int, MissionID);
    GAME_FIELD(int, EctypalID);
    GAME_FIELD(int, MissionType);  // difficulty 0 to 2
    GAME_FIELD(int, MissionManual);
    GAME_FIELD(int, MissionLevel);
    GAME_FIELD(int, MissionCount);
    GAME_FIELD(std::string, MissionName);
    GAME_FIELD(std::string, MissionDes);
    GAME_FIELD(std::vector<int>, MissionMonster);
    GAME_FIELD(List<TowerAward>, MissionAward);
};

// A battle of the treasure house.
class EquipMission : public GameObject {
    GAME_RECORD(EquipMission);

    GAME_FIELD(int, MissionID);
    GAME_FIELD(int, EctypalID);
    GAME_FIELD(int, MainId);    // beast dungeon 1 to 4
    GAME_FIELD(int, SecondId);  // its battles, from 1
    GAME_FIELD(int, MissionManual);
    GAME_FIELD(int, MissionLevel);
    GAME_FIELD(std::string, MissionName);
    GAME_FIELD(std::string, MissionDes);
    GAME_FIELD(std::vector<int>, MissionMonster);
    GAME_FIELD(List<TowerAward>, MissionAward);
};

// One of the three hero missions of a map.
class HeroMission : public GameObject {
    GAME_RECORD(HeroMission);

    GAME_FIELD(int, MissionID);
    GAME_FIELD(std::string, MissionName);
    GAME_FIELD(std::string, MissionDes);
    GAME_FIELD(int, MainID);
    GAME_FIELD(int, SecondID);
    GAME_FIELD(int, HeroCount);  // heroes that fight
    GAME_FIELD(int, MissionManual);
    GAME_FIELD(int, MissionLevel);
    GAME_FIELD(int, MissionCount);  // attempts left today, from the server
    GAME_FIELD(std::vector<int>, MissionMonster);
    // No table fills these.
    GAME_FIELD(int, Gold);
    GAME_FIELD(int, Exp);
    GAME_FIELD(int, Treasure);
    GAME_FIELD(List<TowerAward>, MissionAward);
};

// A welkin boss and what he can drop.
class TianGongMission : public GameObject {
    GAME_RECORD(TianGongMission);

    GAME_FIELD(int, MissionID);
    GAME_FIELD(int, MainId);
    GAME_FIELD(int, MissionLevel);
    GAME_FIELD(std::string, MissionName);
    GAME_FIELD(std::string, MissionDes);
    GAME_FIELD(int, MissionMonster);
    GAME_FIELD(int, DebrisEquipIDDrop);
    GAME_FIELD(int, DebrisHeroIDDrop);
    GAME_FIELD(std::vector<int>, BattleHeroDrop);
};

}  // namespace gameobject
