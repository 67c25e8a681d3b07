#pragma once

#include "Classes/control/Control.h"

namespace control {

struct TowerScreen : Screen {
    virtual void updateUI() = 0;
    virtual void onOnekey() = 0;  // the climb goes on with the next floor
};

// The tower of demons: how high the player is, resets, and the climb that nobody watches.
class TowerControl : public Controller {
public:
    static TowerControl& shareTowerControl();

    // Ends a climb: pays out what it has brought and tells so.
    static void settle();

private:
    TowerControl();
};

}  // namespace control
