#pragma once

#include "Classes/control/Control.h"
#include "Classes/control/Screens.h"

namespace control {

// The home page's button for the month card.
struct MonthCardScreen : Screen {
    virtual void monthCardClaimed() = 0;
};

// The player's hero cards, and the daily crystals of his month card.
class HeroCardControl : public Controller {
public:
    static HeroCardControl& shareHeroCardControl();

private:
    HeroCardControl();
};

}  // namespace control
