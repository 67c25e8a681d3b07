#pragma once

#include <string>

namespace control {

// What takes the server's replies for one feature. Controllers live until the program ends.
class Control {
public:
    virtual ~Control() = default;
    virtual void receiveData(const std::string& reply) = 0;
};

}  // namespace control
