// What players can get and keep: equipment in time, combinations through every evolution.
#include <algorithm>
#include <map>
#include <set>

#include "References.h"
#include "engine/base/Json.h"

namespace assets {
namespace {

namespace json = engine::json;
using Complaints = std::vector<std::string>;

// A piece's fragments have to be there for players who are at most so far above its level.
constexpr int levelsToWait = 20;

struct Source {
    int level;     // of a player who gets there
    int count;     // of fragments each time
    bool repeats;  // battles can be fought again, gifts come once
};
using Sources = std::multimap<std::string, Source>;  // by item

void addGifts(Sources& sources, const Json::Value& text, int level, bool repeats) {
    const Json::Value gifts = json::nested(text);
    if (!gifts.isObject()) return;
    for (const std::string& item : gifts.getMemberNames())
        sources.emplace(item, Source{level, json::looseInteger(gifts[item]), repeats});
}

Sources rewardSources(const Tables& tables) {
    std::map<std::string, int> opens;
    for (const Json::Value& lock : tables.rows("lock2.json"))
        opens[json::looseText(lock["menu_name"])] = json::looseInteger(lock["level"]);
    std::map<int, int> missions;  // levels by map x 1000 + number
    for (const Json::Value& row : tables.rows("missions.json"))
        missions[json::looseInteger(row["mission_main"]) * 1000 + json::looseInteger(row["mission_secondary"])] =
            json::looseInteger(row["mission_level"]);

    Sources sources;
    for (const Json::Value& row : tables.rows("tasks.json")) {
        const Json::Value aim = json::nested(row["task_requirement"]);
        if (const int level = json::looseInteger(json::member(aim, "level")))
            addGifts(sources, row["task_reward"], level, false);
        if (const int mission = json::looseInteger(json::member(aim, "mission")))
            addGifts(sources, row["task_reward"], missions[mission], false);
    }
    const struct {
        const char *file, *award, *level, *lock;
    } battles[] = {{"ectypalguanka.json", "mission_award", "mission_level", "lm_Sea"},
                   {"equipmissionlist.json", "mission_award", "mission_level", "lm_BaoKu"},
                   {"tower.json", "tower_award", "tower_id", "lm_PaTa"}};
    for (const auto& [file, award, level, lock] : battles)
        for (const Json::Value& row : tables.rows(file))
            addGifts(sources, row[award], std::max(json::looseInteger(row[level]), opens[lock]), true);
    return sources;
}

void checkEquipment(const Tables& tables, Complaints& complaints) {
    std::map<std::string, std::string> items;  // fragment's number to its item's
    for (const Json::Value& item : tables.rows("items.json"))
        if (json::looseInteger(item["item_type"]) == 17)
            items[json::looseText(item["item_ext"])] = json::looseText(item["item_id"]);
    std::map<std::string, int> levels;
    for (const Json::Value& piece : tables.rows("equiplist.json"))
        levels[json::looseText(piece["equip_id"])] = json::looseInteger(piece["limit_level"]);

    const Sources sources = rewardSources(tables);
    const auto& rows = tables.rows("equipdebrislist.json");
    for (size_t row = 0; row < rows.size(); ++row) {
        const int latest = levels[json::looseText(rows[row]["equip_id"])] + levelsToWait;
        const auto [first, last] = sources.equal_range(items[json::looseText(rows[row]["debris_id"])]);
        int given = 0;
        bool enough = false;
        for (auto source = first; source != last; ++source)
            if (source->second.level <= latest) {
                given += source->second.count;
                enough = enough || source->second.repeats;
            }
        if (!enough && given < json::looseInteger(rows[row]["collect_num"]))
            complaints.push_back(place("equipdebrislist.json", row) + ", debris_id: no way to collect it by level " +
                                 std::to_string(latest));
    }
}

// Whoever evolves a hero keeps all combinations that he stands in, as their owner and as a partner.
void checkCombinations(const Tables& tables, Complaints& complaints) {
    const auto& rows = tables.rows("heros.json");
    std::map<std::string, std::string> names, evolved;  // by number; by name
    for (const Json::Value& hero : rows) names[json::looseText(hero["hero_id"])] = json::looseText(hero["hero_name"]);
    for (const Json::Value& hero : rows)
        if (const auto next = names.find(json::looseText(hero["hero_upid"])); next != names.end())
            evolved[json::looseText(hero["hero_name"])] = next->second;

    std::map<std::string, const Json::Value*> groups;
    for (const Json::Value& group : tables.rows("groups.json")) groups[json::looseText(group["group_id"])] = &group;
    using Partners = std::set<std::string>;
    std::map<std::string, std::set<std::pair<std::string, Partners>>> owned;  // titles and partners by hero
    for (const Json::Value& hero : rows)
        for (const std::string& id : valuesAt(hero, "hero_group/,"))
            if (const auto group = groups.find(id); group != groups.end()) {
                const auto partners = valuesAt(*group->second, "group_cards/,");
                owned[json::looseText(hero["hero_name"])].emplace(json::looseText((*group->second)["group_name"]),
                                                                  Partners(partners.begin(), partners.end()));
            }

    for (size_t row = 0; row < rows.size(); ++row) {
        const std::string name = json::looseText(rows[row]["hero_name"]);
        const auto complain = [&](const std::string& title, const std::string& who) {
            complaints.push_back(place("heros.json", row) + ", hero_group: " + title + " ends when " + who +
                                 " evolves");
        };
        if (json::looseInteger(rows[row]["hero_rare"]) > 0 && owned[name].empty())
            complaints.push_back(place("heros.json", row) + ", hero_group: no combination");
        for (const auto& [title, partners] : owned[name]) {
            if (evolved.contains(name) && !owned[evolved[name]].contains({title, partners})) complain(title, name);
            for (const std::string& partner : partners) {
                if (!evolved.contains(partner)) continue;
                Partners later = partners;
                later.erase(partner);
                later.insert(evolved[partner]);
                if (!owned[name].contains({title, later})) complain(title, partner);
            }
        }
    }
}

}  // namespace

std::vector<std::string> checkReach(const Tables& tables) {
    Complaints complaints;
    checkEquipment(tables, complaints);
    checkCombinations(tables, complaints);
    return complaints;
}

}  // namespace assets
