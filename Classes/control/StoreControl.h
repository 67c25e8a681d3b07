#pragma once

#include "Classes/control/Control.h"
#include "Classes/data/UserHero.h"

namespace control {

struct StoreScreen : Screen {
    virtual bool getBuyMode() const = 0;  // else the player looks at what he can have for points
    virtual void refreshUI() = 0;
    virtual void showAnimationView(gameobject::UserHero& hero) = 0;
    virtual void showAnimationView(const gameobject::List<gameobject::UserHero>& heroes) = 0;
};

// Goods and card draws, and the stamina that other screens buy.
class StoreControl : public Controller {
public:
    static StoreControl& shareStoreControl();

    // See DrawData::Kind.
    void buyStoreCard(int drawType);

private:
    StoreControl();
};

}  // namespace control
