#pragma once

#include "Classes/control/Control.h"

namespace control {

struct DragonScreen : Screen {
    virtual void load() = 0;
};

// The dragon soul, which strengthens the whole team.
class DragonControl : public Controller {
public:
    static DragonControl& shareDragonControl();

private:
    DragonControl();
};

}  // namespace control
