#pragma once

#include "server/Fields.h"

// What brings a player back: stamina at noon and in the evening, wishes, boxes, other heroes for his surplus ones.
namespace server {

struct Wish {
    static constexpr int aDay = 3, coolDown = 30 * 60;
    static constexpr int daysForBlessing = 3, daysForGreatOne = 12;

    int continuous = 0;  // days with a wish, one after the other
    int wish = aDay, maxtimes = aDay;
    int complete = 0;  // 1 while a blessing waits, 2 a great one
    int day = 0;       // of the last wish
    Until cd;
    void fields(auto& f) {
        f("continuous", continuous)("cd", cd)("wish", wish)("maxtimes", maxtimes)("complete", complete).own("day", day);
    }
};

struct Activities {
    static constexpr int newBoxes = 8 * 3600;

    Wish wish;
    int recovered = 0;  // the last claim of stamina: its day x 10 + window
    int exchanges = 1;  // left today
    int boxNum = 0;     // opened
    Until refreshTime;  // of the boxes

    void fields(auto& f) {
        f("wish", wish)("recovered", recovered)("exchanges", exchanges)("boxNum", boxNum)("refreshTime", refreshTime);
    }

    void catchUp();
    void beginDay();
};

}  // namespace server
