#include "server/Player.h"

#include "engine/base/Clock.h"

namespace server {

void Player::catchUp() {
    constexpr int secondsForOne = 300;
    const int now = int(engine::Clock::now());
    if (lefttime.at == 0) lefttime.at = now + secondsForOne;
    if (now >= lefttime.at && manual < maxManual) {
        const int gained = (now - lefttime.at) / secondsForOne + 1;
        manual = std::min(manual + gained, maxManual);
        lefttime.at += gained * secondsForOne;
    }
    // Full: the next point begins when some are spent.
    if (manual >= maxManual) lefttime.at = now + secondsForOne;

    const int today = engine::Clock::local().date;
    if (today != day) {
        day = today;
        dailyTask.assign(dailyTask.size(), 0);
        wish.wish = wish.maxtimes;
        practice.beginDay();
    }
    monthlyVip.award = monthlyVip.time.left() > 0 && monthlyVip.awardDay != today;
}

void Player::logIn() {
    catchUp();
    if (logins.day != 0 && logins.day != day) {
        const bool sameMonth = logins.day / 100 == day / 100;
        if (!sameMonth) logins.monthaward = 0;
        logins.monthlogin = sameMonth ? logins.monthlogin + 1 : 1;
    }
    logins.day = day;
}

}  // namespace server
