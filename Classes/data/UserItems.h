#pragma once

#include "Classes/object/Destiny.h"
#include "Classes/object/Equipment.h"

namespace gameobject {

class UserHero;

// A piece of equipment that the player owns.
class UserEquipment : public GameObject {
    GAME_RECORD(UserEquipment);

    GAME_FIELD(int, EquipmentCardID);
    GAME_FIELD(Ref<Equipment>, Equipment);  // a copy of the table's row, at this piece's level
    GAME_FIELD(Weak<UserHero>, UserHero);   // who wears it
};

// A destiny that the player owns.
class UserDestiny : public GameObject {
    GAME_RECORD(UserDestiny);

public:
    // Finds the card that CardId names, and the table's row for kind and level. False when there is no such row.
    bool loadObject();

    GAME_FIELD(int, UserDestinyId);
    GAME_FIELD(int, GridId);  // the kind
    GAME_FIELD(int, Level) = 1;
    GAME_FIELD(int, CardId);  // the card that holds it; 0 when none does
    GAME_FIELD(int, Exp);
    GAME_FIELD(Ref<const Destiny>, Destiny);
    GAME_FIELD(Weak<UserHero>, UserHero);
};

// So many fragments of a piece of equipment.
class DebrisItem : public GameObject {
    GAME_RECORD(DebrisItem);

    GAME_FIELD(int, Count);
    GAME_FIELD(Ref<const Debris>, Debris);  // null when the tables don't know it
};

// Gold and crystals, given at once.
class BountyReward : public GameObject {
    GAME_RECORD(BountyReward);

public:
    // Adds both to the player and has the head-up display redrawn.
    void userUpdate() const;

    GAME_FIELD(int, Treasure);
    GAME_FIELD(int, Gold);
};

}  // namespace gameobject
