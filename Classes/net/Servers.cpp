/*
 * Looks the server settings up at each call, with a default for those that aren't set.
 */
#include "Classes/net/Servers.h"

#include "engine/base/Settings.h"

using engine::Setup;

namespace servers {

std::string update() {
    return Setup::text("updateServer", "http://127.0.0.1:7080/");
}
std::string game() {
    return Setup::text("gameServer", "127.0.0.1:7080");
}
std::string chat() {
    return Setup::text("chatServer", "127.0.0.1");
}
std::string account() {
    return Setup::text("accountServer", "127.0.0.1:7080");
}
std::string signingSalt() {
    return Setup::text("salt", "devsalt1");
}

void useServer(const std::string& address) {
    // The update address needs scheme and closing slash, the other two are bare host and port; the
    // chat server keeps its own setting.
    Setup::override("updateServer", "http://" + address + "/");
    Setup::override("gameServer", address);
    Setup::override("accountServer", address);
}

}  // namespace servers
