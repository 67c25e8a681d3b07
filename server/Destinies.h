#pragma once

#include <random>

#include "server/Player.h"

// What can be done with destinies: the rules for the commands and for tools/career. Whatever is refused answers a line
// of errors.txt and changes nothing; 0 is success.
namespace server {

const Json::Value& kindOf(const Destiny& destiny);  // its row

// Draws at the player's stage, which changes with it; what is drawn is his last one then.
int drawDestiny(Player& player, std::mt19937& random);
// Leads to the fourth stage at once.
int reachStage(Player& player);

// Who wears the destiny; null when it is free.
Card* wearerOf(Player& player, const Destiny& destiny);
// On an empty place, or on that of another one by its own id. Whoever wore it before does without.
int putOn(Player& player, Card& card, const Destiny& destiny, int replaced = 0);

// The destiny eats the others, named by their own ids.
int feed(Player& player, Destiny& destiny, const std::vector<int>& food);

}  // namespace server
