#pragma once

#include "Classes/object/UserItems.h"
#include "Classes/widgets/PopUp.h"

// A destiny and what can be done with it: the root of "DestinyInfo.ccbi".
class DestinyInfo : public PopUp {
public:
    virtual void show(gameobject::UserDestiny* destiny) = 0;
};
