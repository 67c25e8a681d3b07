#pragma once

#include "server/Call.h"
#include "server/Rewards.h"
#include "server/Strength.h"
#include "server/Tasks.h"
#include "server/battle/Fight.h"

// What all battles share, from the line-up to the spoils.
namespace server {

// Lines of errors.txt.
enum BattleRefusal {
    vipTooLow = 20010,
    bagFull = 20011,
    nobodyFights = 30012,
    notYetOpen = 50001,
    closedToday = 50002,
    notEnoughStars = 50003,
    opponentGone = 50005,
    settling = 50006,
    tooManyHeroes = 50007,
    topReached = 50008,
    enoughFights = 50009,
};

// Refuses with notYetOpen or levelTooLow.
void checkLevel(Call& call, const Json::Value& mission);

// Fights with the request's line-up and formation, which becomes the active one, and writes the record into the reply.
battle::Outcome fightOut(Call& call, const std::vector<battle::Team>& waves, int mostHeroes = battle::places);
// The waves of a battle's row: "101,102", or a number.
std::vector<battle::Team> enemiesOf(const Json::Value& mission);

// Adds experience; levels bring leadership.
void earnExp(Player& player, int exp);

// The player's place in the arena.
int arenaRank(const World& world, const Player& player);

// What a battle brought: credited here, and told in the reply as "item" or as an element of "probeItem".
class Haul {
public:
    explicit Haul(Player& player) : _player(player) {}

    void exp(int amount);
    void gold(int amount);
    void card(int hero, int level);
    void soul(int hero, int count);

    const Json::Value& json() const { return _json; }

private:
    Player& _player;
    Json::Value _json{Json::objectValue};
};

}  // namespace server
