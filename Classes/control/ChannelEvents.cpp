#include "Classes/control/ChannelEvents.h"

#include "Classes/control/Control.h"
#include "Classes/util/Tool.h"
#include "engine/base/Json.h"
#include "engine/platform/ChannelSdk.h"

namespace control {

// In the channel's own order; all values are texts.
void tellChannel(const char* event) {
    const gameobject::User& user = player();
    const gameobject::Server& server = *user.getSelectServer();
    const std::pair<const char*, std::string> values[] = {
        {"partyName", user.getNickname()},
        {"balance", std::to_string(user.getGold())},
        {"vip", std::to_string(user.getVipLevel())},
        {"_id", event},
        {"roleLevel", std::to_string(user.getLevel())},
        {"roleName", user.getNickname()},
        {"zoneName", server.getName()},
        {"roleId", std::to_string(user.getUserID())},
        {"zoneId", std::to_string(server.getAID())},
    };
    std::string data;
    for (const auto& [name, value] : values)
        data +=
            (data.empty() ? "{\"" : ",\"") + std::string(name) + "\":" + util::Tool::trim(engine::json::write(value));
    GameProxy::SetExtRoleData(data + "}");
}

void rememberLevel() {
    player().setPreLeaderShips(player().getLeaderShips());
    player().setPreLevel(player().getLevel());
    player().setPreManual(player().getManual());
}

void noteLevelUp(bool rose) {
    if (rose) tellChannel("levelUp");
    player().setStatusFlag(rose);
}

}  // namespace control
