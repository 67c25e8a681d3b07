#pragma once

#include "Classes/control/Control.h"

namespace control {

struct TreasureHouseScreen : Screen {
    virtual void reLoad() = 0;
};

// The treasure house: which dungeon is under way, how far, and how often it may be begun anew.
class BaokuControl : public Controller {
public:
    static BaokuControl& shareBaokuControl();

private:
    BaokuControl();
};

struct DungeonScreen : Screen {
    virtual void fightsTold() = 0;
};

// The activity dungeons: how often each difficulty may still be fought today.
class EctypeControl : public Controller {
public:
    static EctypeControl& shareEctypeControl();
    void askForFights(int dungeon);

private:
    EctypeControl();
};

}  // namespace control
