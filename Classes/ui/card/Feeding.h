#pragma once

#include "Classes/data/UserHero.h"

// What cards are worth as food. The server reckons the same.
namespace feeding {

using Cards = gameobject::List<gameobject::UserHero>;

int expFor(const gameobject::UserHero& card, int level);  // that completes the level; 0 beyond the table
int expOf(const gameobject::UserHero& food);              // that the eater gains
int goldFor(const gameobject::UserHero& eater, const Cards& food);

}  // namespace feeding
