#pragma once

#include "Classes/control/Control.h"

namespace control {

struct TheFiveScreen : Screen {
    virtual void drawMoment(const gameobject::UserHero& card) = 0;  // the card has its new element
    virtual void updateUI() = 0;
};

// The elements that heroes can be changed to.
class TheFiveControl : public Controller {
public:
    static TheFiveControl& shareTheFiveControl();

private:
    TheFiveControl();
};

}  // namespace control
