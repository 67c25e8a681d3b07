#include "server/Commands.h"
#include "server/Tasks.h"

namespace server {

void getHomeData(Call& call) {
    Player& player = call.player();
    call.reply("task", openTasks(call.world, player))("dailyTask", dailyTasks(player))("wish", player.wish)(
        "draw", player.draw);
    call.reply("boxNum", player.boxNum)("refreshTime", player.refreshTime)("dialTimes", player.openServer.spins());
    call.replyUser({"UserLogin"});  // midnight may have brought another day
    player.openServer.open(call.world.random);
    call.reply("anchor", player.openServer.hosts)("luckUser", player.openServer.luckyPlayers);
    call.reply("oneRecharge", player.oneRecharge);
}

}  // namespace server
