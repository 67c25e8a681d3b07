#pragma once

#include "server/World.h"

namespace server {

// So many of each item, by its id.
using Gifts = std::map<int, int>;

// A table's reward, a text such as {"52":5000,"38":1}.
Gifts giftsOf(const Json::Value& text);

// Credits the gifts to the player and answers what tells the client to do the same: call.reply("items", grant(...)).
Json::Value grant(World& world, Player& player, const Gifts& gifts);

}  // namespace server
