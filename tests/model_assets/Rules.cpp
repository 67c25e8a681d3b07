#include <algorithm>
#include <map>
#include <set>

#include "References.h"
#include "engine/base/Json.h"

namespace assets {
namespace {

namespace json = engine::json;
using Complaints = std::vector<std::string>;

// Found by the first match, so a second row of the same value is never seen.
constexpr struct {
    const char *file, *key;
} uniqueKeys[] = {
    {"heros.json", "hero_id"},
    {"heros.json", "hero_name"},
    {"groups.json", "group_id"},
    {"skilldetail.json", "skill_no"},
    {"spelleffectinfo.json", "spell_id"},
    {"specialskill2.json", "skill_id"},
    {"monsters.json", "monster_id"},
    {"items.json", "item_id"},
    {"equiplist.json", "equip_id"},
    {"equipsetlist.json", "equipset_id"},
    {"equipdebrislist.json", "debris_id"},
    {"grid.json", "id"},
    {"gridexp.json", "color"},
    {"tasks.json", "task_id"},
    {"heroguanka.json", "mission_id"},
    {"ectypalguanka.json", "mission_id"},
    {"equipmissionlist.json", "mission_id"},
    {"stir.json", "mission_main"},
    {"lock2.json", "menu_name"},
};

// Rows that the code finds by counting: the key rises by one from `first`, in each group of neighbours anew.
constexpr struct {
    const char* file;
    const char* key;
    int first, least, most;  // so many rows
    const char* group;       // key that a group's rows share; the groups count from 1 themselves
    int groups;
} sequences[] = {
    {"userexp.json", "user_level", 1, 100, 999, "", 0},
    {"exp.json", "hero_level", 1, 101, 101, "", 0},
    {"tower.json", "tower_id", 1, 100, 999, "", 0},
    {"vip.json", "vip_level", 1, 12, 99, "", 0},
    {"sprite.json", "sprite_id", 1, 10, 10, "", 0},
    {"dailytask.json", "type", 0, 14, 14, "", 0},
    {"missionspecial.json", "mission_id", 1, 13, 13, "", 0},
    {"activityectypal.json", "id", 1, 4, 4, "", 0},
    {"missions.json", "mission_secondary", 1, 10, 12, "mission_main", 13},
    {"heroguanka.json", "mission_secondary", 1, 3, 3, "mission_main", 13},
    {"equipmissionlist.json", "mission_secondary", 1, 1, 999, "mission_main", 4},
    {"ectypalguanka.json", "mission_type", 0, 3, 3, "ectypal_id", 4},
    {"loginitems.json", "day", 1, 20, 20, "type", 2},
    {"opposeitems.json", "level", 1, 5, 13, "type", 2},
};

// How many values a path of a row leads to.
constexpr struct {
    const char *file, *path;
    size_t least, most;
} counts[] = {
    {"missions.json", "mission_monster/,", 1, 5},
    {"missions.json", "mission_items/json/{}", 0, 6},
    {"missionspecial.json", "mission_monster/,", 1, 5},
    {"heroguanka.json", "mission_monster/,", 1, 5},
    {"ectypalguanka.json", "mission_monster/,", 2, 5},
    {"equipmissionlist.json", "mission_monster/,", 2, 5},
    {"stir.json", "battleHero_drop/json/[]", 1, 5},
    {"loginitems.json", "detail/json/{}", 1, 5},
    {"tasks.json", "task_reward/json/{}", 1, 4},
    {"dailytask.json", "award/json/{}", 1, 4},
    {"equipsetlist.json", "equips/json/[]", 6, 6},
    {"grid.json", "addition_*", 10, 10},
    {"sprite.json", "level*", 10, 10},
};

// Costs and needs that are divided by, or that would make something free.
constexpr struct {
    const char *file, *path;
} positive[] = {
    {"userexp.json", "user_exp"},        {"exp.json", "hero_lowexp"},       {"exp.json", "hero_lowexptotal"},
    {"exp.json", "hero_highexp"},        {"exp.json", "hero_highexptotal"}, {"gridexp.json", "exp_*"},
    {"gridexp.json", "devour_exp"},      {"vip.json", "upgrade_exp"},       {"equipdebrislist.json", "collect_num"},
    {"heros.json", "hero_soul"},         {"heros.json", "hero_hp"},         {"dailytask.json", "done_num"},
    {"missions.json", "mission_manual"},
};

void checkUnique(const Tables& tables, Complaints& complaints) {
    for (const auto& [file, key] : uniqueKeys) {
        std::set<std::string> seen;
        const auto& rows = tables.rows(file);
        for (size_t row = 0; row < rows.size(); ++row) {
            const std::string value = json::looseText(json::member(rows[row], key));
            if (!seen.insert(value).second) complaints.push_back(place(file, row) + ", " + key + ": a second " + value);
        }
    }
}

void checkSequences(const Tables& tables, Complaints& complaints) {
    for (const auto& [file, key, first, least, most, group, groups] : sequences) {
        const auto& rows = tables.rows(file);
        int last = 0, length = 0, groupsSeen = 0;
        for (size_t row = 0; row < rows.size(); ++row) {
            const int number = json::looseInteger(json::member(rows[row], key));
            const int owner = *group ? json::looseInteger(json::member(rows[row], group)) : 0;
            if (row == 0 || owner != last) {
                if (row > 0 && length < least) complaints.push_back(place(file, row) + ", " + group + ": begins early");
                length = 0;
                last = owner;
                if (*group && owner != ++groupsSeen)
                    complaints.push_back(place(file, row) + ", " + group + ": " + std::to_string(groupsSeen) +
                                         " expected");
            }
            if (number != first + length)
                complaints.push_back(place(file, row) + ", " + key + ": " + std::to_string(first + length) +
                                     " expected");
            if (++length > most)
                complaints.push_back(place(file, row) + ", " + key + ": more rows than the game has room for");
        }
        if (!rows.empty() && (length < least || groupsSeen != groups))
            complaints.push_back(std::string(file) + ": ends early");
    }
}

void checkValues(const Tables& tables, Complaints& complaints) {
    for (const auto& [file, path, least, most] : counts) {
        const auto& rows = tables.rows(file);
        for (size_t row = 0; row < rows.size(); ++row) {
            const size_t count = valuesAt(rows[row], path).size();
            if (count < least || count > most)
                complaints.push_back(place(file, row) + ", " + path + ": " + std::to_string(count) + " of them");
        }
    }
    for (const auto& [file, path] : positive) {
        const auto& rows = tables.rows(file);
        for (size_t row = 0; row < rows.size(); ++row) {
            const auto values = valuesAt(rows[row], path);
            if (values.empty() ||
                std::any_of(values.begin(), values.end(), [](auto& v) { return std::stoi("0" + v) < 1; }))
                complaints.push_back(place(file, row) + ", " + path + ": must be above 0");
        }
    }
}

// Skills and formations: ten rows each, numbered level x 10000 + what the ten have in common.
void checkTenLevels(const Tables& tables, Complaints& complaints) {
    for (const auto& [file, key] :
         {std::pair("skilldetail.json", "skill_no"), std::pair("tactics.json", "tactics_no")}) {
        const std::vector<int> numbers = column(tables.rows(file), key);
        for (size_t row = 0; row < numbers.size(); ++row) {
            const int expected = static_cast<int>(row % 10 + 1) * 10000 + numbers[row - row % 10] % 10000;
            if (numbers[row] != expected)
                complaints.push_back(place(file, row) + ", " + key + ": " + std::to_string(expected) + " expected");
        }
        if (numbers.size() % 10 != 0) complaints.push_back(std::string(file) + ": ends early");
    }
}

void checkFormations(const Tables& tables, Complaints& complaints) {
    const auto& rows = tables.rows("tactics.json");
    if (!rows.empty() && rows.size() != 90) complaints.push_back("tactics.json: nine formations expected");
    for (size_t row = 0; row < rows.size(); ++row) {
        const int id = static_cast<int>(row / 10) + 1;
        if (json::looseInteger(rows[row]["tactics_id"]) != id)
            complaints.push_back(place("tactics.json", row) + ", tactics_id: " + std::to_string(id) + " expected");
        const auto list = valuesAt(rows[row], "tactics_dos/,");
        const std::set<std::string> cells(list.begin(), list.end());
        const bool onBoard = std::all_of(cells.begin(), cells.end(),
                                         [](auto& cell) { return cell.size() == 1 && cell >= "1" && cell <= "9"; });
        if (!onBoard || cells.size() != list.size() || cells.size() < (id == 9 ? 9u : 6u))
            complaints.push_back(place("tactics.json", row) + ", tactics_dos: wrong cells");
    }
}

// Readers count on exactly one usable stat in each of these texts.
void checkStats(const Tables& tables, Complaints& complaints) {
    const std::set<std::string> dragon{"attack",      "blood",    "fence",         "vitality",
                                       "strike_prob", "hit_prob", "tenacity_prob", "elude_prob"};
    const std::set<std::string> destiny{"vitality",      "aggressivity",      "physics",       "method",
                                        "vitality_prob", "aggressivity_prob", "physics_prob",  "method_prob",
                                        "strike_prob",   "hit_prob",          "tenacity_prob", "elude_prob"};
    for (const auto& [file, path, stats] :
         {std::tuple("sprite.json", "level*", &dragon), {"grid.json", "addition_*", &destiny}}) {
        const auto& rows = tables.rows(file);
        for (size_t row = 0; row < rows.size(); ++row)
            for (const std::string& text : valuesAt(rows[row], path)) {
                const Json::Value stat = json::nested(text);
                if (!stat.isObject() || stat.size() != 1 || !stats->contains(stat.begin().name()) ||
                    json::integer(*stat.begin()) < 1)
                    complaints.push_back(place(file, row) + ", " + path + ": one stat above 0 expected, not " + text);
            }
    }
    const char* const mainStats[] = {"attack", "attack", "fence", "blood", "blood", "vitality"};
    const auto& pieces = tables.rows("equiplist.json");
    for (size_t row = 0; row < pieces.size(); ++row) {
        const int type = json::looseInteger(pieces[row]["type"]);
        const Json::Value stats = json::nested(pieces[row]["addition"]);
        if (type < 1 || type > 6 || json::integer(json::member(stats, mainStats[type - 1])) < 1)
            complaints.push_back(place("equiplist.json", row) + ", addition: the main stat of type " +
                                 std::to_string(type) + " is missing");
    }
}

// Screens show a battle's boss from a fixed place of its waves.
void checkBosses(const Tables& tables, Complaints& complaints) {
    std::map<std::string, const Json::Value*> waves;
    for (const Json::Value& wave : tables.rows("monsters.json"))
        waves.emplace(json::looseText(wave["monster_id"]), &wave);
    const auto heroesOf = [&](const std::string& wave, const std::string& path) {
        const auto found = waves.find(wave);
        return found == waves.end() ? std::vector<std::string>() : valuesAt(*found->second, path);
    };
    for (const char* file : {"ectypalguanka.json", "equipmissionlist.json"}) {
        const auto& rows = tables.rows(file);
        for (size_t row = 0; row < rows.size(); ++row) {
            const auto list = valuesAt(rows[row], "mission_monster/,");
            if (list.size() > 1 && heroesOf(list[1], "hero_id_8/?").empty())
                complaints.push_back(place(file, row) + ", mission_monster: nobody at place 8 of the second wave");
        }
    }
    const auto& floors = tables.rows("tower.json");
    for (size_t row = 0; row < floors.size(); ++row) {
        const auto heroes = heroesOf(json::looseText(floors[row]["tower_monster"]), "hero_id_*");
        if (std::count(heroes.begin(), heroes.end(), json::looseText(floors[row]["tower_boss"])) == 0)
            complaints.push_back(place("tower.json", row) + ", tower_boss: doesn't stand in the wave");
    }
}

void checkTaskMissions(const Tables& tables, Complaints& complaints) {
    std::set<int> missions;
    for (const Json::Value& row : tables.rows("missions.json"))
        missions.insert(json::looseInteger(row["mission_main"]) * 1000 + json::looseInteger(row["mission_secondary"]));
    const auto& tasks = tables.rows("tasks.json");
    for (size_t row = 0; row < tasks.size(); ++row)
        for (const std::string& mission : valuesAt(tasks[row], "task_requirement/json/mission"))
            if (!missions.contains(std::stoi("0" + mission)))
                complaints.push_back(place("tasks.json", row) + ", task_requirement: no mission " + mission);
}

}  // namespace

std::vector<std::string> checkRules(const Tables& tables) {
    Complaints complaints;
    for (const auto check : {checkUnique, checkSequences, checkValues, checkTenLevels, checkFormations, checkStats,
                             checkBosses, checkTaskMissions})
        check(tables, complaints);
    return complaints;
}

}  // namespace assets
