#pragma once

#include "Classes/control/Control.h"
#include "Classes/control/Screens.h"

namespace control {

struct DestinyScreens : Screen {
    // At the stage that the player has reached.
    virtual void openDestinyExtraction(int stage) = 0;
    virtual void openDestinyEquipment(gameobject::UserHero& hero) = 0;
};

struct ExtractionScreen : Screen {
    // What was drawn, and the stage of the next draw.
    virtual void drawn(const gameobject::List<gameobject::UserDestiny>& destinies, int stage) = 0;
};

// A hero with what he wears.
struct DestinySlotsScreen : Screen {
    virtual void reLoadUI() = 0;
};

struct DestinyUpgradeScreen : Screen {
    virtual void refleshData() = 0;  // the destiny has eaten
};

// Destinies: extracted, worn and fed to each other.
class DestinyControl : public Controller {
public:
    static DestinyControl& shareDestinyControl();
    // Feeds others to a destiny; all are named by their own ids.
    void gridUpgrade(int devourId, const std::vector<int>& eaten);

private:
    DestinyControl();
};

}  // namespace control
