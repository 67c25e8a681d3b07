#pragma once

#include "server/Player.h"
#include "server/battle/Roster.h"

// How strong players' heroes are: the client shows the same numbers, and its bars start with the same hit points.
namespace server {

// The heroes and skills of the game's tables.
const battle::Roster& roster();

// Cards that fight side by side. Formation, dragon and combinations strengthen each of them.
struct LineUp {
    const Player& owner;
    std::vector<const Card*> cards;
    int formation;  // its number: level x 10000 + id
};
// Captain and team under a formation (its id); the arena's defence under the active one.
LineUp teamOf(const Player& player, int formation);
LineUp defenceOf(const Player& player);

battle::Fighter fighterOf(const LineUp& lineUp, const Card& card, int place);

// By points or by percent: nobody wears two that raise the same.
bool raiseTheSame(const Destiny& one, const Destiny& other);

// One team for each monster row that has the number; all of one level, when it is given.
std::vector<battle::Team> wavesOf(const std::vector<int>& monsters, int level = 0);

}  // namespace server
