#pragma once

#include "Classes/util/Tool.h"

// Notices when a new day has begun or the clock was set back. What the server told before no longer holds then.
class ClockWatch {
public:
    bool hasJumped() {
        const int time = util::Tool::currentTimeNow(), date = util::Tool::currentDateNow();
        const bool jumped = time < std::exchange(_time, time);
        return date != std::exchange(_date, date) || jumped;
    }

private:
    int _time = util::Tool::currentTimeNow(), _date = util::Tool::currentDateNow();
};
