#pragma once

#include "Classes/object/Dungeon.h"
#include "Classes/ui/main/HomeScreen.h"

// An activity dungeon with its three difficulties.
class EctypeView : public HomeScreen {
public:
    virtual void setActivityEctypal(const gameobject::ActivityEctypal* ectypal) = 0;
};
