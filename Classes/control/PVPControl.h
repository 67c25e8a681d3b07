#pragma once

#include "Classes/control/Control.h"

namespace control {

struct ArenaScreen : Screen {
    virtual void onInit() = 0;    // everything has changed
    virtual void updateUI() = 0;  // only the player's own standing
};

// The arena: whom the player may fight, how often, and what he has earned.
class PVPControl : public Controller {
public:
    static PVPControl& sharePVPControl();
    // The award of the day, or of the week.
    void claimAward(bool weekly);

private:
    PVPControl();
};

}  // namespace control
