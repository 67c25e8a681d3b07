#include "server/Commands.h"
#include "server/Tables.h"

namespace server {

namespace {

// All that the player hasn't claimed. Of those of type 0 the client must be told whether they are done.
Json::Value taskLists(const Player& player) {
    Json::Value lists;
    lists["normal"] = Json::Value(Json::arrayValue);
    lists["special"] = Json::Value(Json::objectValue);
    for (const Json::Value& task : table("tasks")) {
        const int id = engine::json::integer(task["task_id"]);
        if (contains(player.tasksClaimed, id)) continue;
        if (engine::json::integer(task["task_type"]) == 0)
            lists["special"][std::to_string(id)] = int(contains(player.tasksDone, id));
        else
            lists["normal"].append(id);
    }
    return lists;
}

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
    player.dailyTask.resize(table("dailytask").size());
    call.reply("task", taskLists(player))("dailyTask", player.dailyTask)("wish", player.wish)("draw", player.draw);
    call.reply("boxNum", player.boxNum)("refreshTime", player.refreshTime)("dialTimes", player.dialTimes);
    if (player.lastMail > player.seenMail) tellOfNews(call);
    call.reply("anchor", player.anchor)("luckUser", player.luckUser)("oneRecharge", player.oneRecharge);
}

}  // namespace server
