#include "Classes/control/HeroCardControl.h"

#include "Classes/util/Sum.h"

namespace control {

namespace {

void claimMonthCard(const Answer& answer) {
    player().setTreasure(util::sum(player().getTreasure(), answer.reply.integer("treasure", 0)));
    player().setMonthVipAward(0);
    onScreen(&MonthCardScreen::monthCardClaimed);
}

}  // namespace

HeroCardControl::HeroCardControl() : Controller({{"award.getMonthlyAward", claimMonthCard}}) {}

HeroCardControl& HeroCardControl::shareHeroCardControl() {
    static auto& instance = *new HeroCardControl;
    return instance;
}

}  // namespace control
