#pragma once

#include "Classes/object/Equipment.h"

namespace gameobject {

using DragonProperty = EqProperty;

// A stage of the dragon soul.
class DragonObj : public GameObject {
    GAME_RECORD(DragonObj);

    GAME_FIELD(int, DragonID);
    GAME_FIELD(std::string, Name);
    GAME_FIELD(int, Treasure);
    GAME_FIELD(int, Resource);
    GAME_FIELD(List<DragonProperty>, DragonProperty);  // entry n - 1 is what level n adds
};

}  // namespace gameobject
