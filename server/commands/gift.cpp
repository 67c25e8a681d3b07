#include <cctype>

#include "server/Commands.h"
#include "server/Rewards.h"

namespace server {

namespace {

enum Refusal {
    noSuchCode = 60005,
    usedOne = 60030,
    ownCode = 60031,
    onlyForNewPlayers = 60032,
};

using namespace rules::item;

// Letters and digits that nobody mistakes for others. The last one of a code proves the rest.
constexpr std::string_view signs = "23456789ABCDEFGHJKLMNPQRSTUVWXYZ";

std::string codeOf(int userId) {
    std::string code;
    std::size_t check = 7;
    for (auto rest = std::size_t(userId); rest > 0; rest /= signs.size()) {
        const std::size_t digit = rest % signs.size();
        code.insert(code.begin(), signs[digit]);
        check = check * 5 + digit;  // an odd factor: two signs that changed places show
    }
    return code + signs[check % signs.size()];
}

// Null when nobody has the code. Small letters and blanks don't matter.
Player* ownerOf(World& world, const std::string& typed) {
    std::string code;
    for (const char sign : typed)
        if (sign != ' ') code += char(std::toupper(static_cast<unsigned char>(sign)));
    std::size_t id = 0;
    for (std::size_t i = 0; i + 1 < code.size() && id < 1u << 30; ++i) {
        const std::size_t digit = signs.find(code[i]);
        if (digit == signs.npos) return nullptr;
        id = id * signs.size() + digit;
    }
    Player* owner = id < 1u << 30 ? world.change(int(id)) : nullptr;
    return owner && codeOf(owner->user_id) == code ? owner : nullptr;
}

}  // namespace

void showGiftCode(Call& call) {
    const Player& player = call.player();
    call.reply("code", codeOf(player.user_id))("award", player.invitations.waiting());
    call.reply("recruit", player.invitations.friends);
}

// Both get the same; the owner's share comes by mail.
void useGiftCode(Call& call) {
    constexpr int lastNewLevel = 20;
    const Gifts share{{crystals, 20}};
    Player& player = call.player();
    Player* owner = ownerOf(call.world, call.text("code"));
    if (!owner) call.refuse(noSuchCode);
    if (owner == &player) call.refuse(ownCode);
    if (player.invitations.invitedBy != 0) call.refuse(usedOne);
    if (player.level > lastNewLevel) call.refuse(onlyForNewPlayers);
    player.invitations.invitedBy = owner->user_id;
    ++owner->invitations.friends;
    owner->sendMail(player.nickname + "用您的礼品码来到了昆仑，这是给您的谢礼。", share);
    call.reply("items", grant(call.world, player, share));
}

void claimInvitations(Call& call) {
    constexpr int crystalsForStage[] = {20, 50, 100, 150, 200};
    Player& player = call.player();
    const int stage = call.number("stage");
    if (stage < 1 || stage > int(std::size(crystalsForStage))) call.refuse(incomplete);
    const int bit = 1 << (stage - 1);
    if (player.invitations.claimed & bit) call.refuse(alreadyClaimed);
    if (!(player.invitations.waiting() & bit)) call.refuse(notEarned);
    player.invitations.claimed |= bit;
    call.reply("items", grant(call.world, player, {{crystals, crystalsForStage[stage - 1]}, {pill, stage}}));
}

}  // namespace server
