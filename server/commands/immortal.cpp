#include "server/Commands.h"
#include "server/Tasks.h"
#include "server/Training.h"

namespace server {

void summonDragon(Call& call) {
    Player& player = call.player();
    const DragonMeal meal{call.number("type")};
    if (const int refusal = feedDragon(player, meal)) call.refuse(refusal);
    countDaily(player, DailyDragon, meal == DragonMeal::ten ? 10 : 1);
    call.reply("changeinfo", player.dragon)("treasure", player.treasure)("upgradesoul", player.souls.user_upgradesoul);
}

}  // namespace server
