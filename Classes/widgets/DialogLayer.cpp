#include "Classes/widgets/DialogLayer.h"

#include "Classes/widgets/Order.h"

bool DialogLayer::init() {
    if (!ColorLayer::init({125, 125, 0, 0})) return false;
    // Before it enters, so that menus inside the dialog register later and are asked first.
    setTouchPriority(order::menu, true);
    setTouchEnabled(true);
    onInitDialog();
    initMenu();
    if (Scene* scene = Stage::get().sceneForBoxes()) scene->add(this, order::boxDepth);
    return true;
}

bool DialogLayer::initMenu() {
    if (_menu || _menuItems.empty()) return true;
    _menu = Menu::create(_menuItems);
    _menu->setTouchEnabled(false);  // the dialog hands it the touches
    add(_menu);
    return true;
}

bool DialogLayer::touchBegan(const Touch& touch) {
    if (!_menuFinger && _menu && _menu->touchBegan(touch)) _menuFinger = touch.id;
    return isVisible();
}

void DialogLayer::touchMoved(const Touch& touch) {
    if (_menuFinger == touch.id) _menu->touchMoved(touch);
}

void DialogLayer::touchEnded(const Touch& touch) {
    if (_menuFinger != touch.id) return;
    _menuFinger.reset();
    _menu->touchEnded(touch);
}
