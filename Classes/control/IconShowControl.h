#pragma once

#include "Classes/control/Control.h"

namespace control {

// The gallery. It hears which qualities the player has of each picture.
struct GalleryScreen : Screen {
    virtual void setResponesData(const std::string& owned) = 0;
};

// Its answers are no news of the player: whatever comes is what he has, nothing included.
class IconShowControl : public Controller {
public:
    static IconShowControl& shareIconShowControl();
    void receiveData(const std::string& reply, const Json::Value& sent = {}) override;

private:
    IconShowControl() : Controller({}) {}
};

}  // namespace control
