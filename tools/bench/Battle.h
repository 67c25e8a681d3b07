#pragma once

#include "engine/scene/Stage.h"

// Two armies of nine on the first map's ground, with shadows, bars of life and all that floats around them. The pictures
// are the game's own. None without them.
engine::Ref<engine::Scene> standingBattle();
// The right army is of the best quality, and a spell reaches all nine of it over and over.
engine::Ref<engine::Scene> hitBattle();
