#pragma once

#include "Classes/control/Control.h"

namespace control {

// Tasks, wishes and boxes.
class ActivityControl : public Controller {
public:
    static ActivityControl& shareActivityControl();

private:
    ActivityControl();
    void apply(const Answer& answer, bool complete) override;
};

}  // namespace control
