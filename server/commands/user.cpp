#include "server/Commands.h"

namespace server {

// The account is the channel's user; without a channel it is the device.
void userLogin(Call& call) {
    std::string account = call.text("userId");
    if (account.empty()) account = call.userId;
    const Player& player = call.world.playerOf(account);
    call.reply("c", std::to_string(player.user_id))("isNew", player.registered ? 0 : 1);
    if (!player.registered) return;
    call.reply("User", player.user())("chatIp", call.chatIp)("port", std::to_string(call.chatPort));
}

void userReg(Call& call) {
    constexpr std::size_t maxBytes = 24;  // eight Chinese characters
    constexpr int emptyName = 10020, longName = 10021, takenName = 10023, alreadyNamed = 10024;
    constexpr int firstCaptain = 1, firstFollower = 102;

    Player& player = call.player();
    const std::string nickname = call.text("nickname");
    if (player.registered) call.refuse(alreadyNamed);
    if (nickname.empty()) call.refuse(emptyName);
    if (nickname.size() > maxBytes) call.refuse(longName);
    for (const auto& [id, other] : call.world.players)
        if (other.nickname == nickname) call.refuse(takenName);

    player.nickname = nickname;
    player.registered = true;
    player.hero_captain = player.addCard(firstCaptain).card_id;
    player.hero_team = {player.addCard(firstFollower).card_id};
    Json::Value user = player.user();
    user.removeMember("newbie");  // it would move the running tutorial
    call.reply("c", std::to_string(player.user_id))("User", user);
    call.reply("chatIp", call.chatIp)("port", std::to_string(call.chatPort));
}

}  // namespace server
