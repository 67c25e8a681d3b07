// What screens of the home scene buy and ask for.
#include "server/Commands.h"
#include "server/Rewards.h"

namespace server {

void buyItem(Call& call) {
    constexpr int refill = 15, price = 50, staminaItem = 8, soldOut = 60004;
    Player& player = call.player();
    if (call.number("itemId") != refill) call.refuse(soldOut);
    call.spendCrystals(price);
    call.reply("itemId", refill)("treasure", player.treasure);
    call.reply("items", grant(call.world, player, {{staminaItem, Player::maxManual}}));
}

}  // namespace server
