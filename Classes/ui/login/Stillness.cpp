#include "Classes/ui/login/Stillness.h"

#include "Classes/ui/login/GameBeginningLayer.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/Order.h"

namespace {
Weak<Stillness> instance;
}

bool Stillness::init() {
    if (!Layer::init()) return false;
    instance = this;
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

void Stillness::end() {
    if (const auto open = instance.lock()) open->wake();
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
