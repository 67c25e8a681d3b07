#pragma once

#include "Classes/control/Control.h"

namespace control {

// The world map, as far as missions tell it what they have brought.
struct MapResults : Screen {
    virtual void showResultLayer(ReplyList* rewards) = 0;
    virtual void showSweepResultLayer(const gameobject::List<ReplyList>& battles) = 0;
};

// A map's elite mission, as the server told it last.
struct EliteMission {
    int stamina = 0;    // what it costs
    int points = 0;     // to win
    int resets = 0;     // bought today, each dearer than the one before
    int challenge = 0;  // 0: only after a reset
    int coolDownEnd = 0;
};

// The missions of a map.
struct MissionScreen : Screen {
    virtual int getMapIndex() const = 0;
    EliteMission elite;
    virtual void refreshElity() = 0;
    virtual void eliteNotTold() = 0;
    virtual void showHeroMissions(int fightsLeft) = 0;
};

// The missions of the world map but for their battles, which FightControl asks for.
class MissionControl : public Controller {
public:
    static MissionControl& shareMissionControl();

    // Has a mission fought so many times without watching.
    bool sweep(int map, int level, int times);

private:
    MissionControl();
    void apply(const Answer& answer, bool complete) override;
};

}  // namespace control
