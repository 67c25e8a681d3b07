#pragma once

#include "Classes/control/Control.h"

namespace control {

// The replies with which play begins: "user.login" of the login screen and "user.reg" of the nickname screen.
class LoginControl : public Controller {
public:
    static LoginControl& shareLoginControl();

private:
    LoginControl();
    void apply(const Answer& answer, bool complete) override;
};

}  // namespace control
