#include "Classes/control/OpenServer.h"

#include "Classes/control/UserControl.h"
#include "Classes/net/NetScreens.h"

namespace control {

void spinWheel(const Answer& answer) {
    if (!screen<WheelScreen>()) return UserControl::takeItems(answer.reply);
    onScreen(&WheelScreen::Rotation);
    if (const auto kind = answer.reply.integer("awardId")) onScreen(&WheelScreen::setAward_num, *kind);
    onScreen(&WheelScreen::setAwardItems, answer.reply.records<gameobject::RewardItem>("items"));
}

void failToSpin(const Sent&) {
    onScreen(&WheelScreen::notDrawn);
}

void changeHosts(const Answer&) {
    onScreen(&HostScreen::refreshData);
}

void bookHost(const Answer& answer) {
    onScreen(&HostScreen::refreshData);
    if (answer.reply.integer("result") == 1)
        showAlert("恭喜你", "您已预约与该主播进行\n互动，稍后会将该主播的相关\n信息发送至邮箱，请及时查收!!!");
}

// The mark on the host goes.
void failToBook(const Sent&) {
    onScreen(&HostScreen::refreshData);
}

}  // namespace control
