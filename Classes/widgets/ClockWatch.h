#pragma once

#include <limits>

#include "Classes/util/Tool.h"

// Notices when a new day has begun or the clock was set back. What the server told before no longer holds then. A
// minute later it says so again, since the server's midnight may have come after this one.
class ClockWatch {
public:
    bool hasJumped() {
        constexpr int minute = 60;
        const int time = util::Tool::currentTimeNow(), date = util::Tool::currentDateNow();
        const bool wasSetBack = time < std::exchange(_time, time);
        const bool jumped = date != std::exchange(_date, date) || wasSetBack;
        if (!jumped && time < _again) return false;
        _again = jumped ? time + minute : never;
        return true;
    }

private:
    static constexpr int never = std::numeric_limits<int>::max();
    int _again = never;
    int _time = util::Tool::currentTimeNow(), _date = util::Tool::currentDateNow();
};
