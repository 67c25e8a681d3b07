#include "Classes/ui/login/Stillness.h"

#include "Classes/ui/login/GameBeginningLayer.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/Order.h"

bool Stillness::init() {
    if (!Layer::init()) return false;
    setTouchPriority(order::first, false);
    setTouchEnabled(true);
    return true;
}

void Stillness::onEnter() {
    Layer::onEnter();
    wake();
}

void Stillness::onExit() {
    Stage::get().setTimeScale(1);
    Layer::onExit();
}

bool Stillness::touchBegan(const Touch&) {
    wake();
    return false;
}

void Stillness::wake() {
    Stage::get().setTimeScale(1);
    unschedule(&Stillness::rest);
    scheduleOnce(&Stillness::rest, after);
}

void Stillness::rest(float) {
    const GameBeginningLayer* login = GameBeginningLayer::getInstance();
    const bool waitsForPlayer = login && login->isIdle() && !Alert::existAlert() && !EditBox::current();
    if (waitsForPlayer)
        Stage::get().setTimeScale(0);
    else
        wake();
}
