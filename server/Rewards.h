#pragma once

#include "server/World.h"

namespace server {

// So many of each item, by its id.
using Gifts = std::map<int, int>;

// A table's reward, a text such as {"52":5000,"38":1}.
Gifts giftsOf(const Json::Value& text);

// The fragments' id when the item stands for fragments of equipment, else 0.
int fragmentsOf(int item);

// For items that come one by one, with own ids: "hero" or "piece". Empty for those that are only counted.
std::string piecesOf(int item);
// Which member of the protocol's "User" the item adds to.
std::string userMemberOf(int item);
// Whether stamina among the gifts would be lost, since the player has all that he can have.
bool isWasted(const Player& player, const Gifts& gifts);

// The same as grant() for one card of this very hero.
Json::Value grantHero(Player& player, int hero);
// Credits the gifts to the player and answers what tells the client to do the same: call.reply("items", grant(...)).
Json::Value grant(World& world, Player& player, const Gifts& gifts);

}  // namespace server
