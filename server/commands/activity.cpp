#include "server/Commands.h"
#include "server/Tasks.h"

namespace server {

namespace {

// Lights the mark of the message box.
void tellOfNews(Call& call) {
    constexpr int inTheBox = 1, newsWait = 4;
    Json::Value notice(Json::arrayValue), notices(Json::arrayValue);
    for (const Json::Value& part : {Json::Value(inTheBox), Json::Value(newsWait), Json::Value(call.player().user_id),
                                    Json::Value(""), Json::Value(int(engine::Clock::now()))})
        notice.append(part);
    notices.append(notice);
    call.reply("message", notices);
}

}  // namespace

void getHomeData(Call& call) {
    Player& player = call.player();
    call.reply("task", openTasks(call.world, player))("dailyTask", dailyTasks(player))("wish", player.wish)(
        "draw", player.store.draw);
    call.reply("boxNum", player.boxNum)("refreshTime", player.refreshTime)("dialTimes", player.openServer.spins());
    call.replyUser({"UserLogin"});  // midnight may have brought another day
    player.openServer.open(call.world.random);
    call.reply("anchor", player.openServer.hosts)("luckUser", player.openServer.luckyPlayers);
    call.reply("oneRecharge", player.oneRecharge);
    if (player.lastMail > player.seenMail) tellOfNews(call);
}

}  // namespace server
