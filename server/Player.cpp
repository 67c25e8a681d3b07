#include "server/Player.h"

#include "engine/base/Clock.h"

namespace server {

void Player::catchUp() {
    constexpr int secondsForOne = 300;
    const int now = int(engine::Clock::now());
    // He doesn't wait longer because the clock was set back.
    if (lefttime.at == 0 || (manual < maxManual && lefttime.left() > secondsForOne)) lefttime.at = now + secondsForOne;
    if (now >= lefttime.at && manual < maxManual) {
        const int gained = (now - lefttime.at) / secondsForOne + 1;
        manual = std::min(manual + gained, maxManual);
        lefttime.at += gained * secondsForOne;
    }
    // Full: the next point begins when some are spent.
    if (manual >= maxManual) lefttime.at = now + secondsForOne;

    practice.catchUp();
    // A clock that is set back brings no day twice.
    const int today = std::max(engine::Clock::local().date, day);
    // Who is seen for the first time has all that he begins with.
    if (today != day && day != 0) {
        dailyTask.assign(dailyTask.size(), 0);
        wish.wish = wish.maxtimes;
        givenTo.clear();
        practice.beginDay();
        openServer.beginDay();
        logins.beginDay(today / 100 == day / 100);
    }
    day = today;
    monthlyVip.award = monthlyVip.time.left() > 0 && monthlyVip.awardDay != today;
}

}  // namespace server
