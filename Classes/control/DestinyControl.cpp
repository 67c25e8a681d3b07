#include "Classes/control/DestinyControl.h"

namespace control {

namespace {

void openExtraction(const Answer& answer) {
    if (const auto level = answer.reply.integer("penetrate_level"))
        onScreen(&DestinyScreens::openDestinyExtraction, *level);
}

}  // namespace

DestinyControl::DestinyControl() : Controller({{"penetrate.get_penetrate_lv", openExtraction}}) {}

DestinyControl& DestinyControl::shareDestinyControl() {
    static auto& instance = *new DestinyControl;
    return instance;
}

}  // namespace control
