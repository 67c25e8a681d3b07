#include "Classes/object/Hero.h"

#include "Classes/util/Row.h"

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

}  // namespace gameobject
