#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

// One stat of a piece of equipment, a set or a dragon soul.
class EqProperty : public GameObject {
public:
    // Destinies count their stats differently.
    enum Kind { Attack = 1, Hp, PhysicalDefence, MagicDefence, Crit, Hit, Toughness, Dodge };
    enum Value { Flat = 1, Percent };

    static Ref<EqProperty> create() { return make<EqProperty>(); }
    bool onInit(int kind, int value, int valueType);

    GAME_FIELD(int, PropertyType);
    GAME_FIELD(int, PropertyValue);
    GAME_FIELD(int, ValueType);
};

// Appends the stats of a JSON text such as {"attack":12,"hit_prob":3} in the order of their names. Only values above 0
// count.
void readStats(Row& row, const char* key, List<EqProperty>& stats);

// A piece of equipment. What the player wears are copies of the table's rows.
class Equipment : public GameObject {
public:
    // Raises the main stat of the type from the present level to the new one. Each time rounds: a piece's numbers are
    // those of a fresh copy, raised at once.
    void load(int newLevel);
    // What pieces of this type are worn for, an EqProperty::Kind; 0 for an unknown type.
    int mainStat() const;

    GAME_RECORD(Equipment);

    GAME_FIELD(int, EquipmentID);
    GAME_FIELD(int, EquipmentType);
    GAME_FIELD(int, LevelLimit);
    GAME_FIELD(int, Level) = 1;
    GAME_FIELD(std::string, Name);
    GAME_FIELD(std::string, Describle);
    GAME_FIELD(int, Quality);
    GAME_FIELD(int, Resource);
    GAME_FIELD(List<EqProperty>, EqProperty);
};

class Equipset : public GameObject {
    GAME_RECORD(Equipset);

    GAME_FIELD(int, EquipsetID);
    GAME_FIELD(std::vector<int>, Equips);
    GAME_FIELD(std::string, Name);
    GAME_FIELD(std::string, Describle);
    // What the set gives for so many worn pieces.
    GAME_FIELD(List<EqProperty>, EqProperty2);
    GAME_FIELD(List<EqProperty>, EqProperty4);
    GAME_FIELD(List<EqProperty>, EqProperty6);
};

// Fragments of a piece of equipment.
class Debris : public GameObject {
    GAME_RECORD(Debris);

    GAME_FIELD(int, DebrisID);
    GAME_FIELD(std::string, DebrisName);
    GAME_FIELD(std::string, DebrisDis);
    GAME_FIELD(int, DebrisGlod);  // gold for merging
    GAME_FIELD(int, DebrisNum);   // fragments for one piece
    GAME_FIELD(int, DebrisResource);
    GAME_FIELD(int, EqID);
};

}  // namespace gameobject
