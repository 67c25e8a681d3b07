#include "Classes/control/IconShowControl.h"

#include "Classes/util/Tool.h"
#include "engine/base/Json.h"

namespace json = engine::json;

namespace control {

void IconShowControl::receiveData(const std::string& reply, const Json::Value&) {
    const Json::Value answer = json::parse(reply).value_or(Json::Value());
    onScreen(&GalleryScreen::setResponesData, util::Tool::getCStringValue(json::member(answer, "cardId")));
}

IconShowControl& IconShowControl::shareIconShowControl() {
    static auto& instance = *new IconShowControl;
    return instance;
}

}  // namespace control
