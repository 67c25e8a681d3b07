#include "server/Practice.h"

#include <algorithm>

namespace server {

bool Arena::settle() {
    constexpr int day = 24 * 3600;
    constexpr int wanted[] = {2, 5, 10, 15, 25};  // victories
    const int now = int(engine::Clock::now());
    int closing = now - engine::Clock::local(now).secondOfDay() + closingHour * 3600;
    if (closing > now) closing -= day;

    bool isOwed = false;
    // The first time there is nothing to count, and a clock that is set back brings no closing twice.
    if (settled != 0 && closing > settled) {
        const int tier =
            int(std::count_if(std::begin(wanted), std::end(wanted), [&](int many) { return victory >= many; }));
        if (tier > 0) dayaward = tier;
        isOwed = tier > 0;
        for (int each = closing; each > settled && closing - each < 7 * day; each -= day)
            if (engine::Clock::local(each).weekday == 0) weekEnded = 1;
    }
    settled = std::max(settled, closing);
    return isOwed;
}

bool Practice::catchUp() {
    const bool isOwed = arena.settle();
    arena.cd.atMost(Arena::coolDown);
    for (auto& [map, elite] : elites) elite.cd.atMost(EliteMission::coolDown);
    return isOwed;
}

}  // namespace server
