#include "Classes/ui/custom/DialogLayer.h"

bool DialogLayer::init() {
    if (!ColorLayer::init({125, 125, 0, 0})) return false;
    // Before it enters, so that menus inside the dialog register later and are asked first.
    setTouchPriority(priority, true);
    setTouchEnabled(true);
    onInitDialog();
    initMenu();
    if (Scene* scene = Stage::get().sceneForBoxes()) scene->add(this, depth);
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
    _menuTouched = _menu && _menu->touchBegan(touch);
    return isVisible();
}

void DialogLayer::touchMoved(const Touch& touch) {
    if (_menuTouched) _menu->touchMoved(touch);
}

void DialogLayer::touchEnded(const Touch& touch) {
    if (std::exchange(_menuTouched, false)) _menu->touchEnded(touch);
}
