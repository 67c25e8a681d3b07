#pragma once

#include <random>

#include "server/Player.h"

// What can be done with equipment: the rules for the commands and for tools/career. Whatever is refused answers a line
// of errors.txt and changes nothing; 0 is success.
namespace server {

const Json::Value& kindOf(const Equipment& piece);  // its row

// Makes a piece out of fragments; it is the player's last one then.
int assembleEquipment(Player& player, int equipment);

// Who wears the piece; null when it is free.
Card* wearerOf(Player& player, int piece);
// Whoever wore the piece before loses it, and what the card wore in its place comes off.
int putOn(Player& player, Card& card, const Equipment& piece);

struct RaisingPrice {
    int gold, stones;
};
RaisingPrice raisingPrice(const Equipment& piece);
// Up to the player's level; now and then by more than one.
int raiseEquipment(Player& player, Equipment& piece, std::mt19937& random);

int salePrice(const Equipment& piece);

}  // namespace server
