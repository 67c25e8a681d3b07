#pragma once

#include "Classes/control/Control.h"

namespace control {

// The world map, as far as missions tell it what they have brought.
struct MapResults : Screen {
    virtual void showResultLayer(ReplyList* rewards) = 0;
    virtual void showSweepResultLayer(const gameobject::List<ReplyList>& battles) = 0;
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
