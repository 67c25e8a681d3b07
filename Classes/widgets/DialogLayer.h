#pragma once

#include "Classes/widgets/Common.h"

// Covers the scene and keeps all touches from what lies beneath as long as it is visible. Adds itself to the scene.
class DialogLayer : public ColorLayer {
public:
    // Buttons pushed by onInitDialog() get into a menu by themselves.
    void pushMenu(Ref<MenuItem> item) { _menuItems.push_back(std::move(item)); }
    bool initMenu();
    using ColorLayer::init;
    bool init() override;

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    // Counts as the finger's going up: the pressed button fires.
    void touchCancelled(const Touch& touch) override { touchEnded(touch); }

protected:
    virtual bool onInitDialog() = 0;

private:
    std::vector<Ref<MenuItem>> _menuItems;
    Ref<Menu> _menu;
    std::optional<int> _menuFinger;  // whose touch the menu has taken
};
