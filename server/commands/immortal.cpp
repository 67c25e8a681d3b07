#include "server/Battles.h"
#include "server/Commands.h"
#include "server/Training.h"

namespace server {

void summonDragon(Call& call) {
    Player& player = call.player();
    if (const int refusal = feedDragon(player, DragonMeal(call.number("type")))) call.refuse(refusal);
    countDaily(player, DailyDragon);
    call.reply("changeinfo", player.dragon)("treasure", player.treasure)("upgradesoul", player.souls.user_upgradesoul);
}

}  // namespace server
