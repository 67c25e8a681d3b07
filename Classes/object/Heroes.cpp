#include "Classes/object/Hero.h"
#include "Classes/object/Row.h"
#include "Classes/object/Skill.h"
#include "Classes/object/Tactics.h"

namespace gameobject {

void Hero::read(Row& row) {
    row.whole("hero_id", _HeroID);
    row("hero_name", _HeroName);
    row.whole("hero_leaderships", _HeroLeaderships);
    row.whole("hero_hp", _HeroHp);
    row.whole("hero_attack", _HeroAttack);
    row.whole("hero_hpincrement", _HeroHpIncrement);
    row.whole("hero_attackincrement", _HeroAttackIncrement);
    row.whole("hero_upid", _HeroUpID);
    row.whole("hero_imgid", _HeroIMGID);
    row.whole("hero_attr", _HeroAttr);
    row.whole("hero_job", _HeroOccupation);
    row.whole("hero_quality", _HeroQuality);
    row.whole("hero_star", _HeroStar);
    row.whole("hero_normalskill", _HeroNormalSkill);
    row.whole("hero_specialskill", _HeroSpecialSkill);
    row.whole("hero_rageskill", _HeroRageSkill);
    row.whole("hero_passiveskill", _HeroPassiveSkill);
    row("hero_defense", _HeroDefense);
    row("hero_defense_up", _HeroDefenseUp);
    row("hero_sdefense", _HeroSDefense);
    row("hero_sdefense_up", _HeroSDefenseUp);
    row.whole("hero_crit", _HeroCrit);
    row.whole("hero_dodge", _HeroDodge);
    row.whole("hero_batting", _HeroBatting);
    row.whole("hero_toughness", _HeroToughness);
    row.whole("refine_exp", _HeroRefineExp);
    row.whole("hero_soul", _HeroSoul);
    row.list("hero_group", _HeroGroups);
    row.whole("hero_rare", _HeroRare);
    row("hero_des", _HeroDesc);
    row.whole("picindex", _HeroPicIndex);
}

void Group::read(Row& row) {
    row.whole("group_id", _ID);
    row("group_name", _Name);
    row("group_desc", _Desc);
    if (row.has("group_cards")) _MatchCard.clear();
    row.list("group_cards", _MatchCard);
    row.whole("att", _AddAtk);
    row.whole("def", _AddDfs);
    row.whole("spdf", _AddMDfs);
    row.whole("crit", _addCrit);
    row.whole("batting", _AddExact);
    row.whole("toughness", _AddToughness);
    row.whole("dodge", _addDodge);
    row.whole("hp", _addHp);
}

void SkillUpdateRequirement::read(Row& row) {
    row.whole("gold", _Gold);
    row.whole("treasure", _Treasure);
    row.whole("soul", _Soul);
}

void SkillDetail::read(Row& row) {
    row.whole("skill_id", _SkillID);
    row("skill_desc", _SkillDesc);
    row("skill_name", _SkillName);
    row.whole("skill_no", _SkillNO);
    row.whole("skill_mod", _SkillMOD);
    row.whole("skill_reset", _SkillReset);
    row.whole("skill_img", _SkillIMG);
    if (row.has("skill_requirement")) _SkillRequirement = SkillUpdateRequirement::create();
    row.filled("skill_requirement").inside("skill_requirement", [this](Row& inner) {
        _SkillRequirement->read(inner);
        _SkillGold = _SkillRequirement->getGold();
        _SkillTreasure = _SkillRequirement->getTreasure();
        _SkillSoul = _SkillRequirement->getSoul();
    });
    row.whole("skill_type", _SkillType);
    row.whole("skill_pos", _SkillPos);
    row.whole("skill_method", _SkillMethod);
    row.whole("skill_attactsum", _SkillAttactSum);
}

void SpecialSkill::read(Row& row) {
    row("skill_id", _SkillID);
    row("skill_type", _SkillType);
    row("skill_ground", _Ground);
    row("skill_word", _Word1);
    row("skill_effect", _Effect);
    row("skill_body", _Body);
}

void TacticsRequirement::read(Row& row) {
    row.whole("gold", _Gold);
    row.whole("treasure", _Treasure);
    row.whole("level", _Level);
}

void Tactics::read(Row& row) {
    row.whole("tactics_id", _ID);
    row("tactics_name", _Name);
    row("tactics_desc", _Desc);
    row.whole("tactics_attr", _Attr);
    row.whole("tactics_no", _Nomber);
    row.whole("tactics_attack", _Attack);
    row.whole("tactics_defense", _Defense);
    row.whole("tactics_sdefense", _Sdefanse);
    row.whole("tactics_hp", _HP);
    row.whole("tactics_crit", _Crit);
    row.whole("tactics_dodge", _Dodge);
    row.whole("tactics_batting", _Batting);
    row.whole("tactics_toughness", _Toughness);
    if (row.has("tactics_requirement")) _TacticsRequirement = gameobject::TacticsRequirement::create();
    row.filled("tactics_requirement").inside("tactics_requirement", [this](Row& inner) {
        _TacticsRequirement->read(inner);
    });
    row("tactics_dos", _Positions);
}

const char* Tactics::getElementFileNameByTYPE(int type) {
    switch (type) {
        case 1:
            return "nature_1.png";
        case 2:
            return "nature_2.png";
        case 4:
            return "nature_3.png";
        case 8:
            return "nature_4.png";
        case 16:
            return "nature_5.png";
        default:
            return "nature_all.png";
    }
}

}  // namespace gameobject
