#pragma once

#include "Classes/control/Control.h"

namespace control {

// Reports finished steps of the tutorial, and takes what the server gives for them.
class GuideControl : public Controller {
public:
    static constexpr const char* submission = "task.submitNewbieTask";

    static GuideControl& shareGuideControl();
    void submit(int step);

private:
    GuideControl();
};

}  // namespace control
