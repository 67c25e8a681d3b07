#pragma once

#include "server/Fields.h"

namespace server {

// Something ordered for money. Its mark stands in Player::markMsg from the payment until it is credited.
struct Order {
    std::string mark;
    int pid = 0;
    bool paid = false;
    void fields(auto& f) { f("mark", mark)("pid", pid)("paid", paid); }
};

}  // namespace server
