#include "server/Activities.h"

#include <algorithm>

namespace server {

void Activities::catchUp() {
    const int now = int(engine::Clock::now());
    // Nobody waits longer because the clock was set back.
    refreshTime.at = std::min(refreshTime.at, now + newBoxes);
    wish.cd.at = std::min(wish.cd.at, now + Wish::coolDown);
    if (refreshTime.left() > 0) return;
    boxNum = 0;
    refreshTime.at = refreshTime.at == 0 ? now + newBoxes : now + newBoxes - (now - refreshTime.at) % newBoxes;
}

void Activities::beginDay() {
    constexpr int halfDay = 12 * 3600;
    const auto now = engine::Clock::now();
    const int yesterday = engine::Clock::local(now - engine::Clock::local(now).secondOfDay() - halfDay).date;
    if (wish.day != yesterday) wish.continuous = 0;
    wish.wish = wish.maxtimes;
    exchanges = 1;
}

}  // namespace server
