#pragma once

#include "Classes/control/Control.h"

namespace control {

// The activity centre.
struct ActivityScreen : Screen {
    virtual void refreshPrompt() = 0;  // the open page and all marks
};

// Tasks, wishes and boxes.
class ActivityControl : public Controller {
public:
    static ActivityControl& shareActivityControl();

private:
    ActivityControl();
    void apply(const Answer& answer, bool complete) override;
};

}  // namespace control
