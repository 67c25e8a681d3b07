#include "Classes/control/ActivityControl.h"

#include "Classes/control/UserControl.h"
#include "Classes/util/Tool.h"

namespace control {

namespace {

void fillHome(const Answer& answer) {
    UserControl::takeItems(answer.reply);
    player().resetTaskComplete();
}

}  // namespace

ActivityControl::ActivityControl() : Controller({{"activity.getHomeDate", fillHome}}) {}

void ActivityControl::apply(const Answer& answer, bool complete) {
    using gameobject::User;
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
