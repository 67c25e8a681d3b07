#include "server/Commands.h"
#include "server/Rewards.h"
#include "server/Tables.h"

namespace server {

void claimLogin(Call& call) {
    const int day = call.number("day");
    Logins& logins = call.player().logins;
    if (day < 1 || day > rules::signInDays || day > logins.monthlogin) call.refuse(notEarned);
    const int mark = 1 << (day - 1);
    if (logins.monthaward & mark) call.refuse(alreadyClaimed);
    if ((logins.monthaward & (mark - 1)) != mark - 1) call.refuse(notEarned);  // one after the other
    logins.monthaward |= mark;

    const int month = call.player().day / 100 % 100, calendar = month % 2 == 1 ? 1 : 2;
    for (const Json::Value& gift : table("loginitems"))
        if (gift["type"] == calendar && gift["day"] == day)
            call.reply("items", grant(call.world, call.player(), giftsOf(gift["detail"])));
}

void claimMonthCard(Call& call) {
    MonthlyVip& card = call.player().monthlyVip;
    if (card.time.left() == 0) call.refuse(notEarned);
    if (card.award == 0) call.refuse(alreadyClaimed);
    card.award = 0;
    card.awardDay = call.player().day;
    gain(call.player().treasure, rules::cardCrystals);
    call.reply("treasure", rules::cardCrystals);
}

}  // namespace server
