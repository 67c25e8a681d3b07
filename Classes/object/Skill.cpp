#include "Classes/object/Skill.h"

#include <unordered_map>

#include "Classes/util/Row.h"
#include "engine/base/Json.h"

namespace gameobject {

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
    row.with("skill_requirement", [&](const Json::Value& text) {
        // The same few prices stand in all skills.
        static std::unordered_map<std::string, Ref<SkillUpdateRequirement>> prices;
        Ref<SkillUpdateRequirement>& price = prices[engine::json::looseText(text)];
        if (!price) {
            price = SkillUpdateRequirement::create();
            row.filled("skill_requirement").inside("skill_requirement", [&](Row& inner) { price->read(inner); });
        }
        _SkillRequirement = price;
        _SkillGold = price->getGold();
        _SkillTreasure = price->getTreasure();
        _SkillSoul = price->getSoul();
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

}  // namespace gameobject
