#pragma once

#include "Classes/util/GameObject.h"

// What a player's level brings.
class BasicProperties : public gameobject::GameObject {
    GAME_RECORD(BasicProperties);

    GAME_FIELD(int, UserLevel);
    GAME_FIELD(int, UserExp);  // fills this level
    GAME_FIELD(int, UserManual);
    GAME_FIELD(int, UserBag);
    GAME_FIELD(int, UserLeaderships);
    GAME_FIELD(int, UserMaxFriends);
};

// What a hero's level costs: "low" for the qualities 1 and 2, "high" for better ones. The row at position n stands for
// level n + 1.
class Exp : public gameobject::GameObject {
    GAME_RECORD(Exp);

public:
    // For a hero of the quality.
    int needed(int quality) const { return quality <= 2 ? _Lowexp : _Highexp; }  // completes the level
    int total(int quality) const { return quality <= 2 ? _Lowexptotal : _Highexptotal; }

    GAME_FIELD(int, Level);
    GAME_FIELD(int, Lowexp);
    GAME_FIELD(int, Lowexptotal);
    GAME_FIELD(int, Highexp);
    GAME_FIELD(int, Highexptotal);
};
