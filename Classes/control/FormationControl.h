#pragma once

#include "Classes/control/Control.h"
#include "Classes/util/Screens.h"

namespace control {

struct FormationScreen : Screen {
    virtual void shengjiStory() = 0;  // the chosen formation was learned or raised
};

// The formations that the player learns and raises.
class FormationControl : public Controller {
public:
    static FormationControl& shareFormationControl();

private:
    FormationControl();
};

}  // namespace control
