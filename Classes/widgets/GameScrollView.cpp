#include "Classes/widgets/GameScrollView.h"

#include <cmath>

#include "Classes/widgets/Order.h"

bool GameScrollView::init() {
    if (!ScrollView::init()) return false;
    setTouchPriority(order::map, false);
    return true;
}

void GameScrollView::onEnter() {
    ScrollView::onEnter();
    setBouncing(false);
    if (_left.x != 0 && _left.y != 0) return setOffset(restFor(_left));
    if (_notCenter) return;
    const Size window = Stage::get().windowSize(), all = scrollSize();
    setOffset({std::trunc(window.width - std::trunc(all.width)), std::trunc(window.height - std::trunc(all.height))});
}

void GameScrollView::touchEnded(const Touch& touch) {
    const Ref<Node> self(this);
    ScrollView::touchEnded(touch);
    const Vec2 way = touch.delta();
    _left = offset() + Vec2{std::trunc(way.x), std::trunc(way.y)};
}
