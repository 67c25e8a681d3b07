#include "Classes/widgets/TouchMenus.h"

#include <cmath>

#include "Classes/widgets/Order.h"

void GuideMenu::touchMoved(const Touch& touch) {
    if (!_isGuide) Menu::touchMoved(touch);
}

void GuideMenu::touchEnded(const Touch& touch) {
    const Ref<Node> self(this);
    Menu::touchEnded(touch);
    _isGuide = false;
}

bool WorldCCMenu::init() {
    if (!Menu::init()) return false;
    setTouchPriority(order::mapMenu, true);
    return true;
}

bool WorldCCMenu::touchBegan(const Touch& touch) {
    _start = touch.location;
    _dragged = false;
    return Menu::touchBegan(touch);
}

void WorldCCMenu::touchMoved(const Touch& touch) {
    _dragged = _dragged || (touch.location - _start).length() > Touch::slip;
    Menu::touchMoved(touch);
}
