#include "Classes/control/ActivityControl.h"

#include "Classes/control/OpenServer.h"
#include "Classes/control/Screens.h"
#include "Classes/control/UserControl.h"
#include "Classes/util/Tool.h"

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
      }) {}

void ActivityControl::apply(const Answer& answer, bool complete) {
    using gameobject::User;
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
