#pragma once

#include "Classes/control/Control.h"

namespace control {

// The page of the hero whose equipment has changed.
struct EquipmentScreens : Screen {
    virtual void openHeroEquipment(gameobject::UserHero& hero) = 0;
};

// Where a piece is raised.
struct RaisingScreen : Screen {
    virtual void raised(const gameobject::UserEquipment& piece) = 0;
    virtual void notRaised() = 0;
};

// Some of the player's pieces are no more.
struct EquipmentListScreen : Screen {
    virtual void piecesGone() = 0;
};

// Equipment: worn, taken off, raised and sold.
class EquipmentControl : public Controller {
public:
    static EquipmentControl& shareEquipmentControl();

private:
    EquipmentControl();
};

}  // namespace control
