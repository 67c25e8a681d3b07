#pragma once

#include <string>

#include "Classes/data/Soul.h"
#include "Classes/data/UserHero.h"
#include "Classes/object/Reward.h"

namespace util {

// Adds a reward to the player, by the type of its item. Answers how he reads it, such as "金币x100"; nothing, when the
// tables don't know what it is: then he doesn't get it either.
std::string addReward(const gameobject::RewardItem& reward);
// A new card at level 1: "【哪吒】x1".
std::string addHeroCard(int heroId, int cardId);
// These add to the player's stock and answer what he has of it then; null, when the tables don't know what it is.
Ref<gameobject::CardSoul> addHeroSouls(const gameobject::Hero* hero, int count);
Ref<gameobject::DebrisItem> addFragments(const gameobject::Debris* kind, int count);
Ref<gameobject::UserEquipment> addEquipment(int equipmentId, int ownId);
Ref<gameobject::UserHero> addCard(int heroId, int cardId, int level = 1);

}  // namespace util
