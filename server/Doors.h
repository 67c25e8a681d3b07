#pragma once

#include <set>
#include <string>

namespace httplib {
class Server;
}

namespace server {

class Game;
class Packages;

// Opens the doors for game requests, the server list, update packages and new accounts.
void openDoors(httplib::Server& http, Game& game, const Packages& packages);

}  // namespace server
