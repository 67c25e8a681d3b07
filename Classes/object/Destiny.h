#pragma once

#include <array>

#include "Classes/util/GameObject.h"

namespace gameobject {

// One kind of destiny at one level, with the one stat that it raises.
class Destiny : public GameObject {
public:
    // Equipment counts its stats differently.
    enum Kind { Hp = 1, Attack, Crit, Toughness, Hit, Dodge, PhysicalDefence, MagicDefence };
    static constexpr int levelStep = 10000;  // from an id to that of the next level
    static constexpr int topLevel = 10;

    static Ref<Destiny> create() { return make<Destiny>(); }
    int getLevel() const { return _DestinyID / levelStep; }

    // A row of the table holds one kind with all its levels: appends a record for each.
    static void readLevels(Row& grid, List<const Destiny>& levels);

    GAME_FIELD(int, DestinyID);
    GAME_FIELD(int, GridID);
    GAME_FIELD(std::string, Name);
    GAME_FIELD(int, Quality);
    GAME_FIELD(int, Resource);
    GAME_FIELD(int, PropertyType);
    GAME_FIELD(int, PropertyValue);
    GAME_FIELD(int, ValueType);  // 1 flat, 2 percent
};

// What the levels of a quality cost.
class DestinyExp : public GameObject {
public:
    // From this level to the next.
    int getExp(int level) const { return level >= 1 && level < Destiny::topLevel ? _exp[level] : 0; }

    GAME_RECORD(DestinyExp);

    GAME_FIELD(int, Quality);
    GAME_FIELD(int, DevourExp);

private:
    std::array<int, Destiny::topLevel> _exp{};
};

}  // namespace gameobject
