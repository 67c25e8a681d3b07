#include "Classes/control/ActivityControl.h"

#include "Classes/control/OpenServer.h"
#include "Classes/control/Screens.h"
#include "Classes/control/UserControl.h"
#include "Classes/util/Tool.h"

using gameobject::User;

namespace control {

namespace {

void takeItems(const Answer& answer) {
    UserControl::takeItems(answer.reply);
}

// Midnight has passed, or the player has come home.
void fillHome(const Answer& answer) {
    takeItems(answer);
    onScreen(&SignInScreen::refresh);
    onScreen(&HostScreen::refreshData);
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
    : Controller({
          {"activity.getHomeDate", fillHome},
          {"task.submitTask", takeItems},
          {"activity.getAward", takeItems},
          {"dial.getDial", spinWheel, failToSpin},
          {"anchor.refresh", changeHosts, nullptr, Runs::always},
          {"anchor.selectAnchor", bookHost, failToBook, Runs::always},
          {"rollCard.roll", takeItems},
          {"gift.myCode", showCode},
          {"gift.exchange", takeItems},
          {"gift.getAward", claimStage},
      }) {}

void ActivityControl::apply(const Answer& answer, bool complete) {
    takeTotals(answer.reply,
               {{"boxNum", &User::setBoxNum}, {"treasure", &User::setTreasure}, {"dialTimes", &User::setDialTimes}});
    if (const auto left = answer.reply.integer("refreshTime")) player().setRefreshTime(util::Tool::timeAfter(*left));
    Controller::apply(answer, complete);
    player().resetTaskComplete();
    onScreen(&ActivityScreen::refreshPrompt);
}

ActivityControl& ActivityControl::shareActivityControl() {
    static auto& instance = *new ActivityControl;
    return instance;
}

}  // namespace control
