#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

// What it costs to bring a skill to its level.
class SkillUpdateRequirement : public GameObject {
    GAME_RECORD(SkillUpdateRequirement);

    GAME_FIELD(int, Gold);
    GAME_FIELD(int, Treasure);
    GAME_FIELD(int, Soul);
};

// One skill at one level.
class SkillDetail : public GameObject {
    GAME_RECORD(SkillDetail);

public:
    static constexpr int levelStep = 10000;  // from a number to that of the next level
    int getLevel() const { return _SkillNO / levelStep; }

    GAME_FIELD(int, SkillID);
    GAME_FIELD(int, SkillNO);  // level x 10000 + the skill's own number
    GAME_FIELD(std::string, SkillDesc);
    GAME_FIELD(std::string, SkillName);
    GAME_FIELD(int, SkillMOD);
    GAME_FIELD(int, SkillReset);
    GAME_FIELD(int, SkillGold);
    GAME_FIELD(int, SkillTreasure);
    GAME_FIELD(int, SkillSoul);
    GAME_FIELD(int, SkillIMG);
    GAME_FIELD(int, SkillType);       // 0 heals
    GAME_FIELD(int, SkillPos);        // bits of the nine places
    GAME_FIELD(int, SkillMethod);     // 1 random targets, 2 the places above
    GAME_FIELD(int, SkillAttactSum);  // how many targets; 9 means all
    GAME_FIELD(Ref<SkillUpdateRequirement>, SkillRequirement);
};

// The cut-in that a special skill begins with.
class SpecialSkill : public GameObject {
    GAME_RECORD(SpecialSkill);

    GAME_FIELD(int, SkillID);
    GAME_FIELD(int, SkillType);  // 1 figure and word, 2 four words, 3 a layout of its own, named by the word
    GAME_FIELD(std::string, Ground);
    GAME_FIELD(std::string, Word1);
    GAME_FIELD(std::string, Effect);
    GAME_FIELD(std::string, Body);
};

}  // namespace gameobject
