#include "Classes/control/MissionControl.h"

#include "Classes/control/ChannelEvents.h"

namespace control {

namespace {

void showSweeps(const Answer& answer) {
    noteLevelUp(player().getLevel() > player().getPreLevel());
    onScreen(&MapResults::showSweepResultLayer, answer.reply.records<ReplyList>("probeItem"));
}

}  // namespace

MissionControl::MissionControl() : Controller({{"mission.probe", showSweeps, nullptr, Runs::always}}) {}

MissionControl& MissionControl::shareMissionControl() {
    static auto& instance = *new MissionControl;
    return instance;
}

// Whatever was asked: who finds something sees it.
void MissionControl::apply(const Answer& answer, bool complete) {
    if (const auto found = answer.reply.record<ReplyList>("item"); found && complete)
        onScreen(&MapResults::showResultLayer, found.get());
    Controller::apply(answer, complete);
}

bool MissionControl::sweep(int map, int level, int times) {
    if (!send("mission.probe", {{"missionMain", map}, {"missionSecondary", level}, {"num", times}})) return false;
    rememberLevel();
    return true;
}

}  // namespace control
