#include "Classes/control/DestinyControl.h"

namespace control {

namespace {

void openExtraction(const ReplyList& reply) {
    onScreen(&DestinyScreens::openDestinyExtraction, reply.integer("penetrate_level"));
}

}  // namespace

DestinyControl::DestinyControl() : Controller({{"penetrate.get_penetrate_lv", openExtraction}}) {}

DestinyControl& DestinyControl::shareDestinyControl() {
    static auto& instance = *new DestinyControl;
    return instance;
}

}  // namespace control
