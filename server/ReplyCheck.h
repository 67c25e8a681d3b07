#pragma once

#include "server/Call.h"

namespace server {

// What is wrong with the reply to a command, empty when the client reads from it what the server means. Each kind of
// mistake has happened or would be hard to find in the game: a text where a number belongs, a total that is there
// twice, a hero whom no table has, a battle without an end. `before` and `after` are the player without and with the
// command; null when there is none.
std::string faultIn(const std::string& command, const Call& call, const Player* before, const Player* after);

}  // namespace server
