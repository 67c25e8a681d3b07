/*
 * Turns table rows into destiny records. readLevels spreads one row over up to ten Destiny objects
 * that share grid id, name, quality and resource but differ in level and stat; readStat picks that
 * stat through the stats table. DestinyExp keeps the costs for one quality, indexed by the level
 * they start from.
 */
#include "Classes/object/Destiny.h"

#include "Classes/util/Row.h"

namespace gameobject {

namespace {

// The first of these with a value of 1 or more is the level's stat.
constexpr struct {
    const char* key;
    Destiny::Kind kind;
    int valueType;
} stats[] = {
    {"vitality", Destiny::Hp, 1},
    {"vitality_prob", Destiny::Hp, 2},
    {"aggressivity", Destiny::Attack, 1},
    {"aggressivity_prob", Destiny::Attack, 2},
    {"strike", Destiny::Crit, 1},
    {"strike_prob", Destiny::Crit, 2},
    {"tenacity", Destiny::Toughness, 1},
    {"tenacity_prob", Destiny::Toughness, 2},
    {"hit", Destiny::Hit, 1},
    {"hit_prob", Destiny::Hit, 2},
    {"elude", Destiny::Dodge, 1},
    {"elude_prob", Destiny::Dodge, 2},
    {"physics", Destiny::PhysicalDefence, 1},
    {"physics_prob", Destiny::PhysicalDefence, 2},
    {"method", Destiny::MagicDefence, 1},
    {"method_prob", Destiny::MagicDefence, 2},
};

void readStat(Row& addition, Destiny& destiny) {
    // The order of stats decides when several are set: vitality 50 with vitality_prob 5 gives a
    // flat Hp of 50.
    for (const auto& stat : stats) {
        int value = 0;
        addition.whole(stat.key, value);
        if (value < 1) continue;
        destiny.setPropertyType(stat.kind);
        destiny.setPropertyValue(value);
        destiny.setValueType(stat.valueType);
        return;
    }
}

}  // namespace

void Destiny::readLevels(Row& grid, List<const Destiny>& levels) {
    // A higher topLevel needs more names here, as the missing ones would be null pointers.
    static constexpr const char* additions[topLevel] = {"addition_1", "addition_2", "addition_3", "addition_4",
                                                        "addition_5", "addition_6", "addition_7", "addition_8",
                                                        "addition_9", "addition_10"};
    int id = 0, quality = 0, resource = 0;
    std::string name;
    grid.whole("id", id)("name", name).whole("quality", quality).whole("resource", resource);
    for (int level = 1; level <= topLevel; ++level) {
        const char* key = additions[level - 1];
        // A level without a text isn't there; one with a broken text gives nothing.
        const Json::Value& text = grid[key];
        if (!text.isString() || *text.asCString() == 0) continue;
        const auto destiny = create();
        destiny->setGridID(id);
        // Id 25 at level 3 becomes 30025, from which getLevel gets 3 back; that holds for ids from
        // 0 to 9999. The sum is unsigned, since a huge id would overflow an int.
        destiny->setDestinyID(int(unsigned(level * levelStep) + unsigned(id)));
        destiny->setName(name);
        destiny->setQuality(quality);
        destiny->setResource(resource);
        grid.inside(key, [&](Row& addition) { readStat(addition, *destiny); });
        levels.push_back(destiny);
    }
}

void DestinyExp::read(Row& row) {
    static constexpr const char* keys[] = {"exp_2", "exp_3", "exp_4", "exp_5", "exp_6",
                                           "exp_7", "exp_8", "exp_9", "exp_10"};
    row.whole("color", _Quality);
    // exp_2, the cost from level 1 to 2, goes to _exp[1], and exp_10 to _exp[9]; _exp[0] stays 0.
    for (std::size_t i = 0; i < std::size(keys); ++i) row.whole(keys[i], _exp[i + 1]);
    row.whole("devour_exp", _DevourExp);
}

}  // namespace gameobject
