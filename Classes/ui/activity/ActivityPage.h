#pragma once

#include "Classes/widgets/Common.h"

// The pages of the activity centre, in the order of its tabs; the banners have none.
enum class ActivityTab { dailyTask, activityReward, change, box, wish, recover, activityShow };

// A page that opens under its tab. It shows the player's records and keeps none of its own.
class ActivityPage : public Layer {
public:
    // The player came here, or tapped its tab again: asks the server for what it shows.
    virtual void shown(ActivityTab) {}
    // Shows everything: at first, and after each answer.
    virtual void refresh() {}
    // Once a second.
    virtual void timeUpdate() {}

protected:
    // "01：09：59"
    static std::string timeToString(int seconds) {
        return format("%02d：%02d：%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
    }
};
