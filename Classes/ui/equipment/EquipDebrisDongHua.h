#pragma once

#include "Classes/object/UserItems.h"
#include "Classes/ui/main/HomeScreen.h"

// Reveals a piece of equipment that was made of fragments.
class EquipDebrisDongHua : public HomeScreen {
public:
    virtual void setUserEquipment(gameobject::UserEquipment* piece) = 0;
};
