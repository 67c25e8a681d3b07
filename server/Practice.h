#pragma once

#include "Classes/object/Rules.h"
#include "server/Fields.h"

// How far a player has come in the battles beside the story. What counts for a day begins anew with the next one.
namespace server {

struct EliteMission {
    static constexpr int coolDown = 600;

    int won = 0;     // since the last reset
    int resets = 0;  // bought today
    Until cd;        // after a lost one
    void fields(auto& f) { f("won", won)("resets", resets)("cd", cd); }
};

struct Arena {
    static constexpr int coolDown = 300;
    static constexpr int closingHour = 23;  // from then to midnight nobody fights

    int fight = rules::arenaFightsADay, victory = 0, buy = 0, resettimes = 0;  // of today
    int point = 0;
    Until cd;
    std::vector<int> opponents, beaten;  // on show, and those of them whom he has beaten
    int dayaward = 0, weekaward = 0;     // that wait: levels of opposeitems.json
    int weekEnded = 0;                   // 1: his rank is still to be looked up
    int settled = 0;                     // the last closing that has counted

    void fields(auto& f) {
        f("fight", fight)("victory", victory)("buy", buy)("resettimes", resettimes)("point", point)("cd", cd);
        f("opponents", opponents)("beaten", beaten)("dayaward", dayaward)("weekaward", weekaward);
        f("weekEnded", weekEnded)("settled", settled);
    }
    // What the closings since the last request bring; false when that is nothing.
    bool settle();
};

struct Tower {
    int record = 0;
    int floor = 0, resets = 0;  // cleared and bought today
    void fields(auto& f) { f("record", record)("floor", floor)("resets", resets); }
};

struct TreasureHouse {
    int status = 0;         // dungeon x 1000 + stages cleared
    int free = 1, buy = 0;  // runs left today, and bought ones
    void fields(auto& f) { f("status", status)("free", free)("buy", buy); }
};

struct Welkin {
    static constexpr int tries = 3;

    std::map<int, int> levels;  // of beaten bosses, by weekday; the others are as the table has them
    int left = tries;
    void fields(auto& f) { f("levels", levels)("left", left); }
};

struct Practice {
    std::map<int, EliteMission> elites;  // by map
    std::map<int, int> heroFights;       // today, by map
    std::map<int, int> dungeonFights;    // today, by mission
    Arena arena;
    Tower tower;
    TreasureHouse treasury;
    Welkin welkin;

    void fields(auto& f) {
        f("elites", elites)("heroFights", heroFights)("dungeonFights", dungeonFights);
        f("arena", arena)("tower", tower)("treasury", treasury)("welkin", welkin);
    }

    // Before a new day begins. True when the arena has closed and owes him something.
    bool catchUp();
    void beginDay() {
        elites.clear();
        heroFights.clear();
        dungeonFights.clear();
        arena.fight = rules::arenaFightsADay;
        arena.beaten.clear();
        arena.victory = arena.buy = arena.resettimes = 0;
        tower.floor = tower.resets = 0;
        treasury = {};
        welkin.left = Welkin::tries;
    }
};

}  // namespace server
