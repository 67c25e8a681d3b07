#pragma once

#include "Classes/control/Control.h"
#include "Classes/control/Screens.h"

namespace control {

// Opens the extraction at the level that the player has reached.
struct DestinyScreens : Screen {
    virtual void openDestinyExtraction(int level) = 0;
};

// Destinies: extracted, worn and fed to each other.
class DestinyControl : public Controller {
public:
    static DestinyControl& shareDestinyControl();

private:
    DestinyControl();
};

}  // namespace control
