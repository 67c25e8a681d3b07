#pragma once

#include <string>

// Where the game's servers are and what they share with it: settings from the set-up file, which begin with the sample
// server on this very machine.
namespace servers {

std::string update();       // base URL with "/" at its end: "serverlist.html" and "server/updateRes" stand below it
std::string game();         // host and port of the game server while no server list has come
std::string chat();         // IPv4 address of the chat server when a login reply names none; its port is then chatPort
std::string account();      // host and port of the account service
std::string signingSalt();  // 8 characters, known to the game server

constexpr int chatPort = 7003;

// One program does it all: host and port.
void useServer(const std::string& address);

}  // namespace servers
