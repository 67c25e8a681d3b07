#pragma once

#include <map>
#include <optional>
#include <string>

#include "Classes/object/Destiny.h"
#include "Classes/object/DragonObj.h"
#include "Classes/object/Drama.h"
#include "Classes/object/Dungeon.h"
#include "Classes/object/Equipment.h"
#include "Classes/object/Guide.h"
#include "Classes/object/Hero.h"
#include "Classes/object/Levels.h"
#include "Classes/object/LockInfo.h"
#include "Classes/object/Missions.h"
#include "Classes/object/Monsters.h"
#include "Classes/object/Reward.h"
#include "Classes/object/Skill.h"
#include "Classes/object/SpellEffectInfo.h"
#include "Classes/object/Tactics.h"
#include "Classes/object/Task.h"
#include "Classes/util/Index.h"

// A table of the database: getHeros() answers its rows in the order of the file.
#define GAME_TABLE(Class, Name)                              \
public:                                                      \
    const gameobject::List<const Class>& get##Name() const { \
        return _##Name;                                      \
    }                                                        \
                                                             \
private:                                                     \
    gameobject::List<const Class> _##Name

namespace util {

// All configuration tables. They are read at the first use, and again after an update; what was read stays for the life
// of the process: whoever finds a record may keep the plain pointer. Nobody changes a row: what a player makes of it
// lives in records of his own.
class ConfigDatabase {
public:
    static ConfigDatabase& shareConfigDatabase();
    // Files have changed: whoever asks from now on gets the new tables.
    static void readAnew();
    static int timesChanged();  // for others who keep what they read of the files
    // Reads the tables of the search folders.
    ConfigDatabase();
    ConfigDatabase(const ConfigDatabase&) = delete;
    ConfigDatabase& operator=(const ConfigDatabase&) = delete;

    // A file of the search folders; null when it is missing or broken.
    static Json::Value getJsonFromFile(const std::string& name);

    // ---- Lookups. They answer the first row that fits, or null.
    const gameobject::Hero* getHeroByID(int id) const { return _heroByID.find(id); }
    // An empty name is nobody's.
    const gameobject::Hero* getHeroByName(const std::string& name) const;
    const BasicProperties* getBasicPropertiesByLevel(int level) const { return _levelByNumber.find(level); }
    // The text of a server's error code.
    std::optional<std::string> getErrorByCode(int code) const;
    const Monsters* getMonsterByID(int id) const { return _monsterByID.find(id); }
    const MissionSpecial* getMissionElityByID(int id) const { return _elityByID.find(id); }
    // Where the map's missions begin in getMissions().
    std::optional<int> getMissionPositionByMap(int map) const;
    gameobject::List<const Missions> getMissionsByMap(int map) const;
    const gameobject::Group* getGroupByID(int id) const { return _groupByID.find(id); }
    const gameobject::Item* getItemByID(int id) const { return _itemByID.find(id); }
    const gameobject::Tactics* getTacticsByNumber(int number) const { return _tacticsByNumber.find(number); }
    const gameobject::SkillDetail* getSkillDetailByNumber(int number) const { return _skillByNumber.find(number); }
    const gameobject::SpecialSkill* getSpecialSkillByID(int id) const { return _specialSkillByID.find(id); }
    const SpellEffectInfo* getSpellEffectInfoByID(int id) const { return _spellByID.find(id); }
    const Guide* getGuideByID(int id) const { return _guideByID.find(id); }
    const gameobject::DramaData* getDramaByMap(int map) const { return _dramaByMap.find(map); }
    const gameobject::Task* getTaskByID(int id) const { return _taskByID.find(id); }
    const gameobject::DailyTask* getDailyTaskByTypeID(int type) const { return _dailyTaskByType.find(type); }
    const gameobject::Vip* getVipByLevel(int level) const;
    const gameobject::Tower* getTowerByID(int id) const { return _towerByID.find(id); }
    const gameobject::Destiny* getDestinyByDestinyID(int id) const { return _destinyByID.find(id); }
    const gameobject::DestinyExp* getDestinyExpByQuality(int quality) const {
        return _destinyExpByQuality.find(quality);
    }
    const gameobject::ActivityEctypal* getActivityEctypalByID(int id) const { return _ectypalByID.find(id); }
    const gameobject::EctypalMission* getEctypalMissionByID(int missionID) const {
        return _ectypalMissionByID.find(missionID);
    }
    const gameobject::EctypalMission* getEctypalMissionByID(int type, int ectypalID) const {
        return _ectypalMissionByType.find(type, ectypalID);
    }
    const gameobject::EquipMission* getEquipMissionByID(int mainID, int secondID) const {
        return _equipMissionByIDs.find(mainID, secondID);
    }
    gameobject::List<const gameobject::EquipMission> getEquipMissionsByID(int mainID) const;
    const gameobject::HeroMission* getHeroMissionByID(int mainID, int secondID) const {
        return _heroMissionByIDs.find(mainID, secondID);
    }
    const gameobject::TianGongMission* getTianGongMissionByID(int mainID) const { return _tianGongByID.find(mainID); }
    const gameobject::Debris* getEquipDebrisByID(int id) const { return _debrisByID.find(id); }
    const gameobject::Equipset* getEquipSetByEquipsetID(int id) const { return _equipSetByID.find(id); }
    // The set that a piece of equipment belongs to.
    const gameobject::Equipset* getEquipSetByID(int equipmentID) const;
    const gameobject::DragonObj* getDragonObjByID(int id) const { return _dragonByID.find(id); }

    // A copy of its own, free to be levelled; null when there is no such equipment.
    Ref<gameobject::Equipment> getEquipmentByID(int id, int level = 1) const;
    // The experience that a destiny takes from level 1 to this one.
    int getTotalDestinyExp(const gameobject::DestinyExp* exp, int level) const;
    // The sign-in calendar of this month.
    const gameobject::List<const gameobject::Reward>& getLoginItems() const;
    // Read at the first call that finds the file.
    const GuideWar* getGuideWar() const;

    // The first row of each type.
    const std::map<gameobject::LockMenuType, Ref<const gameobject::LockInfo>>& lockInfoMap() const {
        return _lockInfoMap;
    }
    const gameobject::LockInfo* getLockInfo(gameobject::LockMenuType type) const;
    // The arena's rewards for rank bands by their level.
    const std::map<int, Ref<const gameobject::OpposeItem>>& opposeItemLevelMap() const { return _opposeItemLevelMap; }
    const gameobject::OpposeItem* getOpposeItemByLevel(int level) const;

    // ---- Tables
    GAME_TABLE(gameobject::Hero, Heros);
    GAME_TABLE(BasicProperties, BasicProperties);
    GAME_TABLE(Missions, Missions);
    GAME_TABLE(MissionSpecial, MissionElities);
    GAME_TABLE(Monsters, Monsters);
    GAME_TABLE(Exp, Exps);
    GAME_TABLE(gameobject::Group, Groups);
    GAME_TABLE(gameobject::Item, Items);
    GAME_TABLE(gameobject::Tactics, Tacticses);
    GAME_TABLE(gameobject::SkillDetail, SkillDetails);
    GAME_TABLE(gameobject::SpecialSkill, SpecialSkill);
    GAME_TABLE(Guide, Guides);
    GAME_TABLE(gameobject::DramaData, Drama);
    GAME_TABLE(SpellEffectInfo, SpellEffectInfos);
    GAME_TABLE(gameobject::ActivityEctypal, ActivityEctypals);
    GAME_TABLE(gameobject::EctypalMission, EctypalMissions);
    GAME_TABLE(gameobject::Reward, LoginItemsFirst);
    GAME_TABLE(gameobject::Reward, LoginItemsSecond);
    GAME_TABLE(gameobject::Task, Tasks);
    GAME_TABLE(gameobject::Vip, Vips);
    GAME_TABLE(gameobject::Tower, Towers);
    GAME_TABLE(gameobject::Destiny, Destinys);
    GAME_TABLE(gameobject::DestinyExp, DestinyExps);
    GAME_TABLE(gameobject::DailyTask, DailyTasks);
    GAME_TABLE(gameobject::Debris, EquipDebrises);
    GAME_TABLE(gameobject::Equipment, Equipments);
    GAME_TABLE(gameobject::Equipset, EquipSets);
    GAME_TABLE(gameobject::EquipMission, EquipMissions);
    GAME_TABLE(gameobject::HeroMission, HeroMissions);
    GAME_TABLE(gameobject::TianGongMission, TianGongMission);
    GAME_TABLE(gameobject::OpposeItem, OpposeItems);
    GAME_TABLE(gameobject::DragonObj, DragonObjs);

public:
    // The lines of errors.txt: code, ":", text.
    const std::vector<std::string>& getErrors() const { return _errors; }

private:
    void loadConfig();
    void loadErrors();
    void loadGuideWar() const;

    std::vector<std::string> _errors;
    std::map<gameobject::LockMenuType, Ref<const gameobject::LockInfo>> _lockInfoMap;
    std::map<int, Ref<const gameobject::OpposeItem>> _opposeItemLevelMap;
    mutable Ref<GuideWar> _guideWar;  // read on first use

    Index<gameobject::Hero, &gameobject::Hero::getHeroID> _heroByID{_Heros};
    Index<BasicProperties, &BasicProperties::getUserLevel> _levelByNumber{_BasicProperties};
    Index<Monsters, &Monsters::getMonsterID> _monsterByID{_Monsters};
    Index<MissionSpecial, &MissionSpecial::getMapIndex> _elityByID{_MissionElities};
    Index<gameobject::Group, &gameobject::Group::getID> _groupByID{_Groups};
    Index<gameobject::Item, &gameobject::Item::getItemID> _itemByID{_Items};
    Index<gameobject::Tactics, &gameobject::Tactics::getNomber> _tacticsByNumber{_Tacticses};
    Index<gameobject::SkillDetail, &gameobject::SkillDetail::getSkillNO> _skillByNumber{_SkillDetails};
    Index<gameobject::SpecialSkill, &gameobject::SpecialSkill::getSkillID> _specialSkillByID{_SpecialSkill};
    Index<SpellEffectInfo, &SpellEffectInfo::getSpellID> _spellByID{_SpellEffectInfos};
    Index<Guide, &Guide::getGuideId> _guideByID{_Guides};
    Index<gameobject::DramaData, &gameobject::DramaData::getMapIndex> _dramaByMap{_Drama};
    Index<gameobject::Task, &gameobject::Task::getTaskID> _taskByID{_Tasks};
    Index<gameobject::DailyTask, &gameobject::DailyTask::getDailyTaskType> _dailyTaskByType{_DailyTasks};
    Index<gameobject::Tower, &gameobject::Tower::getTowerID> _towerByID{_Towers};
    Index<gameobject::Destiny, &gameobject::Destiny::getDestinyID> _destinyByID{_Destinys};
    Index<gameobject::DestinyExp, &gameobject::DestinyExp::getQuality> _destinyExpByQuality{_DestinyExps};
    Index<gameobject::ActivityEctypal, &gameobject::ActivityEctypal::getAEID> _ectypalByID{_ActivityEctypals};
    Index<gameobject::EctypalMission, &gameobject::EctypalMission::getMissionID> _ectypalMissionByID{_EctypalMissions};
    Index<gameobject::EctypalMission, &gameobject::EctypalMission::getMissionType,
          &gameobject::EctypalMission::getEctypalID>
        _ectypalMissionByType{_EctypalMissions};
    Index<gameobject::EquipMission, &gameobject::EquipMission::getMainId, &gameobject::EquipMission::getSecondId>
        _equipMissionByIDs{_EquipMissions};
    Index<gameobject::HeroMission, &gameobject::HeroMission::getMainID, &gameobject::HeroMission::getSecondID>
        _heroMissionByIDs{_HeroMissions};
    Index<gameobject::TianGongMission, &gameobject::TianGongMission::getMainId> _tianGongByID{_TianGongMission};
    Index<gameobject::Debris, &gameobject::Debris::getDebrisID> _debrisByID{_EquipDebrises};
    Index<gameobject::Equipment, &gameobject::Equipment::getEquipmentID> _equipmentByID{_Equipments};
    Index<gameobject::Equipset, &gameobject::Equipset::getEquipsetID> _equipSetByID{_EquipSets};
    Index<gameobject::DragonObj, &gameobject::DragonObj::getDragonID> _dragonByID{_DragonObjs};
    std::unordered_map<std::string, const gameobject::Hero*> _heroByName;
    std::unordered_map<int, const gameobject::Equipset*> _equipSetByMember;
    std::unordered_map<int, std::vector<int>> _missionPositionsByMap;
    std::unordered_map<int, std::string> _errorByCode;
};

// Short for the only database.
inline const ConfigDatabase& tables() {
    return ConfigDatabase::shareConfigDatabase();
}

}  // namespace util
