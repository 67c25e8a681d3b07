#pragma once

#include <random>

#include "server/battle/Roster.h"

namespace server::battle {

constexpr int mostRounds = 30;  // of a wave; who hasn't won by then has lost

struct Outcome {
    bool won = false;
    int fallen = 0;  // of the players
    int actions = 0;
};

// Fights the whole battle, one wave after the other. The same teams and random numbers always fight the same.
//   Turns   the players begin; then both sides take turns from the first place to the last.
//   Skills  a fighter strikes with his talent until his spirit is up, then with the active skill.
//   Aim     skills for a line reach that line, or the nearest that has somebody. All others find the front line first,
//           those of hunters the rear.
//   Damage  attack x skill x attack / (attack + defence), a tenth more or less, half as much again when critical.
// The record, if wanted, is what the client replays.
Outcome fight(const Team& players, const std::vector<Team>& waves, std::mt19937& random, std::string* record = nullptr);

}  // namespace server::battle
