#include "Classes/ui/custom/TouchMenus.h"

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
    setTouchPriority(priority, true);
    return true;
}
