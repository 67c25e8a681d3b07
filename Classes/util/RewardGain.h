#pragma once

#include <string>

#include "Classes/object/Reward.h"

namespace util {

// Adds a reward to the player, by the type of its item. Answers how he reads it, such as "金币x100"; nothing, when the
// tables don't know what it is: then he doesn't get it either.
std::string addReward(const gameobject::RewardItem& reward);
// A new card at level 1: "【哪吒】x1".
std::string addHeroCard(int heroId, int cardId);

}  // namespace util
