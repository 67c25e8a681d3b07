#include "engine/base/Utf8.h"
#include "server/Commands.h"
#include "server/Tables.h"

namespace server {

namespace {

// Beside the captain somebody who heals him, and food for both.
void giveFirstThings(Player& player) {
    constexpr int captain = 1, follower = 102, food = 239;
    constexpr int firstStones = 100;  // the treasure house, which brings more, opens late
    player.hero_captain = player.addCard(captain).card_id;
    player.hero_team = {player.addCard(follower).card_id};
    for (int i = 0; i < 2; ++i) player.addCard(food);
    player.extras.intensive = firstStones;
    player.sendMail("欢迎来到昆仑！一点薄礼，助你踏上寻名之路。",
                    {{rules::item::gold, 2000}, {rules::item::upgradeSouls, 50}});
    player.sendMail("白泽：忘了自己是谁的人，都在等你叫出他们的名字。");
}

// Blanks around a name would make it look like somebody else's, or like none.
std::string withoutBlanks(const std::string& name) {
    constexpr const char32_t* blanks = U" \t\r\n\u3000";
    const std::u32string characters = engine::charactersOf(name);
    const std::size_t first = characters.find_first_not_of(blanks);
    if (first == characters.npos) return {};
    return engine::utf8From(characters.substr(first, characters.find_last_not_of(blanks) + 1 - first));
}

// The words that the chat masks can't be part of a name.
bool isForbidden(const std::string& name) {
    static const std::string words = gameFile("filter.txt");
    for (std::size_t at = 0; at < words.size();) {
        const std::size_t end = std::min(words.find_first_of(",\r\n", at), words.size());
        if (end > at && name.find(words.substr(at, end - at)) != std::string::npos) return true;
        at = end + 1;
    }
    return false;
}

}  // namespace

void userLogin(Call& call) {
    Player& player = call.world.playerOf(call.text("userId"), call.userId);
    player.catchUp();
    call.reply("c", std::to_string(player.user_id))("isNew", player.registered ? 0 : 1);
    if (!player.registered) return;
    call.reply("User", player.user())("chatIp", call.chatIp)("port", std::to_string(call.chatPort));
    if (!player.partners.empty()) call.reply("FightFriends", player.partners);
}

// A client that never got the reply asks for the same name again, and gets the same reply.
void userReg(Call& call) {
    constexpr std::size_t longest = 8;  // characters
    constexpr int emptyName = 10020, longName = 10021, badName = 10022, takenName = 10023, alreadyNamed = 10024;

    Player& player = call.player();
    const std::string nickname = withoutBlanks(call.text("nickname"));
    if (player.registered && nickname != player.nickname) call.refuse(alreadyNamed);
    if (!player.registered) {
        if (nickname.empty()) call.refuse(emptyName);
        if (engine::charactersOf(nickname).size() > longest) call.refuse(longName);
        if (isForbidden(nickname)) call.refuse(badName);
        for (const auto& [id, other] : call.world.players()) {
            if (other.nickname == nickname) call.refuse(takenName);
            // Since he began, a login has given him another hero, and can lead to one only.
            if (other.registered && other.account == player.account) call.refuse(notLoggedIn);
        }

        player.nickname = nickname;
        player.registered = true;
        giveFirstThings(player);
    }
    Json::Value user = player.user();
    user.removeMember("newbie");  // it would move the running tutorial
    call.reply("c", std::to_string(player.user_id))("User", user);
    call.reply("chatIp", call.chatIp)("port", std::to_string(call.chatPort));
}

void getManual(Call& call) {
    call.reply("manual", call.player().manual)("lefttime", call.player().lefttime);
}

}  // namespace server
