#pragma once

#include "Classes/control/Control.h"

namespace control {

// The activity centre.
struct ActivityScreen : Screen {
    virtual void refreshPrompt() = 0;  // the open page and all marks
};

// The player's gift code.
struct GiftScreen : Screen {
    virtual void reflashCode(const std::string& code, bool store) = 0;
};
// What friends bring who used it.
struct InviteScreen : Screen {
    virtual void onInit() = 0;
};

// Tasks, wishes, boxes and gift codes.
class ActivityControl : public Controller {
public:
    static ActivityControl& shareActivityControl();

private:
    ActivityControl();
    void apply(const Answer& answer, bool complete) override;
    void refused(const Answer& answer);
};

}  // namespace control
