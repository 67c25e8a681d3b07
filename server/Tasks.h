#pragma once

#include "server/World.h"

// What the player gets for what he does: once for each task, and each day anew for the daily ones.
namespace server {

// What dailytask.json counts, by its types.
enum Daily {
    DailyMission,
    DailyElite,
    DailyTower,
    DailyArena,
    DailyDraw,
    DailyWish,
    DailyWelkin,
    DailyDungeon,
    DailyTreasury,
    DailyHeroes,
    DailyFeeding,
    DailyGift,
    DailyDragon,
    DailyDestiny
};
// Each command that does one of them calls this.
void countDaily(Player& player, Daily type, int times = 1);

// How often each was done today, by type; -1 once it is claimed.
std::vector<int>& dailyTasks(Player& player);

// All tasks that the player hasn't claimed, as replies have them.
Json::Value openTasks(const World& world, const Player& player);

}  // namespace server
