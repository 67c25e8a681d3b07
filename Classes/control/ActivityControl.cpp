#include "Classes/control/ActivityControl.h"

#include "Classes/control/UserControl.h"
#include "Classes/util/Tool.h"

using gameobject::User;

namespace control {

namespace {

void fillHome(const Answer& answer) {
    UserControl::takeItems(answer.reply);
    player().resetTaskComplete();
}

void takeItems(const Answer& answer) {
    UserControl::takeItems(answer.reply);
}

void showCode(const Answer& answer) {
    const std::string code = answer.reply.text("code");
    if (code.empty()) return;
    player().setGiftCode(code);
    takeTotals(answer.reply, {{"award", &User::setInviteAward}, {"recruit", &User::setInviteFriend}});
    onScreen(&GiftScreen::reflashCode, code, true);
    onScreen(&InviteScreen::onInit);
}

void claimStage(const Answer& answer) {
    const int stage = answer.sent.integer("stage");
    if (stage > 0 && stage < 32) player().setInviteAward(player().getInviteAward() & ~(1 << (stage - 1)));
    UserControl::takeItems(answer.reply);
    onScreen(&InviteScreen::onInit);
}

}  // namespace

ActivityControl::ActivityControl()
    : Controller({{"activity.getHomeDate", fillHome},
                  {"gift.myCode", showCode},
                  {"gift.exchange", takeItems},
                  {"gift.getAward", claimStage}}) {}

void ActivityControl::apply(const Answer& answer, bool complete) {
    takeTotals(answer.reply,
               {{"boxNum", &User::setBoxNum}, {"treasure", &User::setTreasure}, {"dialTimes", &User::setDialTimes}});
    if (const auto left = answer.reply.integer("refreshTime")) player().setRefreshTime(util::Tool::timeAfter(*left));
    Controller::apply(answer, complete);
}

ActivityControl& ActivityControl::shareActivityControl() {
    static auto& instance = *new ActivityControl;
    return instance;
}

}  // namespace control
