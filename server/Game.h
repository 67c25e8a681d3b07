#pragma once

#include <mutex>
#include <optional>
#include <string>

#include "server/Database.h"
#include "server/World.h"

namespace server {

// Answers the game's requests: text in, text out. Any thread may ask.
class Game {
public:
    std::string salt = "devsalt1";
    std::string chatIp = "127.0.0.1";
    int chatPort = 7003;

    bool load(const std::string& state, std::string& problem);
    // Goes on with the world of this database, "world.db", and keeps it there: what a player has been told is on the
    // disk. A new one begins with the state file beside it, "world.json"; naming that one means the same. False, with
    // the reason, when either can't be read; then it stays as it is.
    bool keep(const std::string& file, std::string& problem);
    // A request's body; the answer is always a signed reply.
    std::string answer(const std::string& body);
    // For the chat: whether the player exists.
    bool knows(int userId);

private:
    std::mutex _lock;
    World _world;
    std::optional<Database> _database;  // without it the world ends with the program
};

}  // namespace server
