#pragma once

#include <functional>

#include "Classes/util/GameObject.h"

namespace gameobject {

// A hero as the game knows him; the player's own cards are UserHero.
class Hero : public GameObject {
    GAME_RECORD(Hero);

    GAME_FIELD(int, HeroID);
    GAME_FIELD(std::string, HeroName);
    GAME_FIELD(int, HeroLeaderships);
    // At level 1, and what each further level adds.
    GAME_FIELD(int, HeroHp);
    GAME_FIELD(int, HeroAttack);
    GAME_FIELD(int, HeroHpIncrement);
    GAME_FIELD(int, HeroAttackIncrement);
    GAME_FIELD(int, HeroUpID);  // the evolved form; 0 when there is none
    GAME_FIELD(int, HeroIMGID);
    GAME_FIELD(int, HeroOccupation);
    GAME_FIELD(int, HeroQuality);
    GAME_FIELD(int, HeroStar);
    GAME_FIELD(int, HeroNormalSkill);
    GAME_FIELD(int, HeroSpecialSkill);
    GAME_FIELD(int, HeroRageSkill);
    GAME_FIELD(int, HeroPassiveSkill);
    GAME_FIELD(float, HeroDefense);
    GAME_FIELD(float, HeroDefenseUp);
    GAME_FIELD(float, HeroSDefense);
    GAME_FIELD(float, HeroSDefenseUp);
    // In percent.
    GAME_FIELD(int, HeroCrit);
    GAME_FIELD(int, HeroDodge);
    GAME_FIELD(int, HeroBatting);
    GAME_FIELD(int, HeroToughness);
    GAME_FIELD(int, HeroSoul);  // how many of his souls make a card
    GAME_FIELD(std::vector<int>, HeroGroups);
    GAME_FIELD(int, HeroRare);
    GAME_FIELD(int, HeroAttr);  // the element
    GAME_FIELD(int, HeroRefineExp);
    GAME_FIELD(std::string, HeroDesc);
    GAME_FIELD(int, HeroPicIndex);  // the grades of one figure share it
};

// Heroes who are stronger together. All bonuses are percent.
class Group : public GameObject {
    GAME_RECORD(Group);

    GAME_FIELD(int, ID);
    GAME_FIELD(std::string, Name);
    GAME_FIELD(std::string, Desc);
    GAME_FIELD(std::vector<std::string>, MatchCard);  // names of the partners
    GAME_FIELD(int, AddAtk);
    GAME_FIELD(int, AddDfs);
    GAME_FIELD(int, AddMDfs);
    GAME_FIELD(int, addCrit);
    GAME_FIELD(int, AddToughness);
    GAME_FIELD(int, AddExact);
    GAME_FIELD(int, addDodge);
    GAME_FIELD(int, addHp);
};

// The hero's combinations that are complete. Those of one name are one, told for each form of the partners: it counts
// once, also for a team that has several of their forms.
std::vector<const Group*> completeGroups(const Hero& hero, const std::function<bool(const Group&)>& isComplete);

}  // namespace gameobject
