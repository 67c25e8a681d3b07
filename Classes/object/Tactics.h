#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

class TacticsRequirement : public GameObject {
    GAME_RECORD(TacticsRequirement);

    GAME_FIELD(int, Gold);
    GAME_FIELD(int, Treasure);
    GAME_FIELD(int, Level);
};

// One formation at one level. Each has ten rows, one for each level, in order.
class Tactics : public GameObject {
public:
    static constexpr int levelStep = 10000;  // from a number to that of the next level
    static constexpr int topLevel = 10;

    int getLevel() const { return _Nomber / levelStep; }
    // The picture of an element, given as its bit.
    static const char* getElementFileNameByTYPE(int type);

    GAME_RECORD(Tactics);

    GAME_FIELD(int, ID);
    GAME_FIELD(bool, Learn);
    GAME_FIELD(std::string, Name);
    GAME_FIELD(std::string, Desc);
    GAME_FIELD(int, Attr);
    GAME_FIELD(int, Nomber);  // level x 10000 + ID
    // In percent.
    GAME_FIELD(int, Attack);
    GAME_FIELD(int, Defense);
    GAME_FIELD(int, Sdefanse);
    GAME_FIELD(int, HP);
    GAME_FIELD(int, Crit);
    GAME_FIELD(int, Dodge);
    GAME_FIELD(int, Batting);
    GAME_FIELD(int, Toughness);
    GAME_FIELD(std::string, Positions);  // cells 1 to 9 in the order of filling, "2,1,3,5"
    GAME_FIELD(Ref<TacticsRequirement>, TacticsRequirement);

public:
    // The next level's row; null after the last.
    Tactics* getNextTactics() const { return _next; }
    void setNextTactics(Tactics* next) { _next = next; }

private:
    Tactics* _next = nullptr;
};

}  // namespace gameobject
