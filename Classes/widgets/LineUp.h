#pragma once

#include "Classes/data/UserHero.h"

// Whom the player sends into battle, and where they stand. Cells are numbered as FightPreparedLayer does it.
namespace lineup {

gameobject::List<gameobject::UserHero> heroes();  // the captain first

// Where a hero stood last, counted from 1 for the captain; 0: nowhere. The device remembers it for each player.
constexpr int rememberedHeroes = 6;
int lastCell(int hero);
void remember(int hero, int cell);

// As a request names a hero and his cell.
std::string entry(const gameobject::UserHero& hero, int cell);

}  // namespace lineup
