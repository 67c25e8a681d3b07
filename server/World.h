#pragma once

#include <random>
#include <string>

#include "server/Player.h"

namespace server {

// All that the server remembers. It is a value: a command works on a copy, which a refusal throws away.
struct World {
    std::map<int, Player> players;  // by user id
    std::mt19937 random;
    int lastUserId = 10000;

    Player* player(int id) {
        const auto found = players.find(id);
        return found == players.end() ? nullptr : &found->second;
    }
    // Made when nobody has this account yet.
    Player& playerOf(const std::string& account);

    // {"players":[{"account":"1","registered":1,"nickname":"abc","gold":5000, ...}]}: members that are left out begin
    // as a new player's do. "mails" beside "players" go to each of them, once. False, with the reason, when the text is
    // no such thing.
    bool load(const std::string& text, std::string& problem);
    // The same text again, with everything in it.
    std::string save() const;
};

}  // namespace server
