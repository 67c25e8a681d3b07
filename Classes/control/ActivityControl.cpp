#include "Classes/control/ActivityControl.h"

#include "Classes/control/UserControl.h"
#include "Classes/util/Tool.h"

namespace control {

namespace {

void fillHome(const ReplyList& reply) {
    if (reply.has("items")) UserControl::getItems(reply.records<gameobject::RewardItem>("items"));
    player().resetTaskComplete();
}

}  // namespace

ActivityControl::ActivityControl() : Controller({{"activity.getHomeDate", fillHome}}) {}

void ActivityControl::apply(const ReplyList& reply, bool complete) {
    gameobject::User& user = player();
    user.setBoxNum(reply.integer("boxNum", user.getBoxNum()));
    if (reply.has("refreshTime")) user.setRefreshTime(util::Tool::timeAfter(reply.integer("refreshTime")));
    user.setTreasure(reply.integer("treasure", user.getTreasure()));
    user.setDialTimes(reply.integer("dialTimes", user.getDialTimes()));
    refreshMainMenu();
    Controller::apply(reply, complete);
}

ActivityControl& ActivityControl::shareActivityControl() {
    static auto& instance = *new ActivityControl;
    return instance;
}

}  // namespace control
