#pragma once

#include "Classes/control/Control.h"

namespace control {

// The boss that troubles the palace of heaven today.
class WelkinControl : public Controller {
public:
    static WelkinControl& shareWelkinControl();
    // Whether the player knows of a boss who is still there. He never stays longer than a day.
    static bool isOpen();

private:
    WelkinControl();
};

}  // namespace control
