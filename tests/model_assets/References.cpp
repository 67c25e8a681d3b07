#include "References.h"

#include <set>

namespace assets {

const std::vector<Reference> references{
    {"heros.json", "hero_upid/?", "heros.json", "hero_id"},
    {"heros.json", "hero_normalskill", "skilldetail.json", "skill_no"},
    {"heros.json", "hero_specialskill", "skilldetail.json", "skill_no"},
    {"heros.json", "hero_rageskill/?", "skilldetail.json", "skill_no"},
    {"heros.json", "hero_passiveskill/?", "skilldetail.json", "skill_no"},
    {"heros.json", "hero_group/,", "groups.json", "group_id"},
    {"groups.json", "group_cards/,", "heros.json", "hero_name"},
    {"skilldetail.json", "skill_no/base", "spelleffectinfo.json", "spell_id"},
    {"spelleffectinfo.json", "has_feature=1/feature", "specialskill2.json", "skill_id"},

    {"monsters.json", "hero_id_*/?", "heros.json", "hero_id"},
    {"missions.json", "mission_monster/,", "monsters.json", "monster_id"},
    {"missions.json", "mission_items/json/{}/abs", "heros.json", "hero_id"},
    {"missionspecial.json", "mission_monster/,", "monsters.json", "monster_id"},
    {"heroguanka.json", "mission_monster/,", "monsters.json", "monster_id"},
    {"heroguanka.json", "mission_main", "missions.json", "mission_main"},
    {"tower.json", "tower_monster", "monsters.json", "monster_id"},
    {"tower.json", "tower_boss", "heros.json", "hero_id"},
    {"tower.json", "tower_award/json/{}", "items.json", "item_id"},
    {"ectypalguanka.json", "ectypal_id", "activityectypal.json", "id"},
    {"ectypalguanka.json", "mission_monster/,", "monsters.json", "monster_id"},
    {"ectypalguanka.json", "mission_award/json/{}", "items.json", "item_id"},
    {"equipmissionlist.json", "mission_monster/,", "monsters.json", "monster_id"},
    {"equipmissionlist.json", "mission_award/json/{}", "items.json", "item_id"},
    {"stir.json", "mission_monster", "monsters.json", "monster_id"},
    {"stir.json", "equipderis_drop/json/1/0", "equipdebrislist.json", "debris_id"},
    {"stir.json", "herodebris_drop/json/1/0", "heros.json", "hero_id"},
    {"stir.json", "battleHero_drop/json/[]", "heros.json", "hero_id"},
    {"guide_war.json", "cards/[]/hero_id", "heros.json", "hero_id"},
    {"guide_war.json", "monster/[]/hero_id_*/?", "heros.json", "hero_id"},

    {"equipsetlist.json", "equips/json/[]", "equiplist.json", "equip_id"},
    {"equipdebrislist.json", "equip_id", "equiplist.json", "equip_id"},
    {"grid.json", "quality", "gridexp.json", "color"},
    {"items.json", "item_type=7|10|11/item_ext", "heros.json", "hero_id"},
    {"items.json", "item_type=16/item_ext", "equiplist.json", "equip_id"},
    {"items.json", "item_type=17/item_ext", "equipdebrislist.json", "debris_id"},
    {"loginitems.json", "detail/json/{}", "items.json", "item_id"},
    {"opposeitems.json", "detail/json/{}", "items.json", "item_id"},
    {"vip.json", "upgrade_award/json/{}", "items.json", "item_id"},
    {"dailytask.json", "award/json/{}", "items.json", "item_id"},
    {"tasks.json", "task_reward/json/{}", "items.json", "item_id"},
    {"tasks.json", "task_requirement/json/tactics/key", "tactics.json", "tactics_id"},
    {"tasks.json", "task_requirement/json/cards/key", "heros.json", "hero_quality"},
};

std::string place(const char* file, size_t row) {
    return std::string(file) + ", row " + std::to_string(row + 1);
}

Report checkReferences(const Tables& tables) {
    Report report;
    std::set<std::string> missing;
    for (const Reference& reference : references) {
        const auto& rows = tables.rows(reference.file);
        if (rows.empty()) {
            missing.insert(reference.file);
            continue;
        }
        std::set<std::string> known;
        for (const Json::Value& target : tables.rows(reference.targetFile))
            for (const std::string& value : valuesAt(target, reference.targetPath)) known.insert(value);
        size_t found = 0;
        for (size_t row = 0; row < rows.size(); ++row)
            for (const std::string& value : valuesAt(rows[row], reference.path)) {
                ++found;
                if (known.contains(value)) continue;
                report.broken.push_back(place(reference.file, row) + ", " + reference.path + ": no " +
                                        reference.targetPath + " " + value + " in " + reference.targetFile);
            }
        if (found == 0) report.idle.push_back(std::string(reference.file) + ", " + reference.path);
    }
    for (const std::string& file : missing) report.skipped.push_back(file + " isn't there");
    return report;
}

}  // namespace assets
