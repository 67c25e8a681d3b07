#include "Classes/control/WelkinControl.h"

#include "Classes/control/Screens.h"
#include "Classes/net/NetScreens.h"
#include "Classes/util/Tool.h"

using gameobject::WelkinData;
using util::Tool;

namespace control {

namespace {

void openToday(const Answer& answer) {
    if (!player().getWelkinData()) player().setWelkinData(WelkinData::create());
    WelkinData& boss = *player().getWelkinData();
    boss.setMissionID(answer.reply.integer("todayOpen", 0));
    boss.setBossLV(answer.reply.integer("bossLevel", 0));
    boss.setTold(Tool::currentTimeNow());
    boss.setTime(Tool::timeAfter(answer.reply.integer("residueTime", 0)));
    boss.setDekaron(answer.reply.integer("residueNum", 0));
    // Opening asks again while there is no time left, so it is left alone then.
    if (WelkinControl::isOpen())
        onScreen(&PracticeScreens::openWelkinView);
    else
        showAlert("今日的天宫讨伐已经结束");
}

}  // namespace

bool WelkinControl::isOpen() {
    const auto& boss = player().getWelkinData();
    const auto now = Tool::currentTimeNow();
    return boss && boss->getTime() > now && boss->getTold() <= now;  // a clock that is set back doesn't keep him
}

WelkinControl::WelkinControl() : Controller({{"stir.todayOpen", openToday}}) {}

WelkinControl& WelkinControl::shareWelkinControl() {
    static auto& instance = *new WelkinControl;
    return instance;
}

}  // namespace control
