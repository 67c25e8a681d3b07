#pragma once

#include "Classes/data/UserHero.h"

// What every page and pop-up of the home scene about one hero card does, whatever feature it belongs to.
class AboutHero {
public:
    virtual ~AboutHero() = default;
    virtual void loaded(gameobject::UserHero* hero) = 0;  // null: the player is still to choose one
};
