#pragma once

#include "Classes/widgets/Common.h"

// A menu that the tutorial can point at: then the item that was pressed is activated wherever the finger goes up.
class GuideMenu : public Menu {
public:
    static Ref<GuideMenu> create() { return createWithInit<GuideMenu>(); }
    // Holds until the next touch on the menu ends.
    void setIsGuide(bool isGuide) { _isGuide = isGuide; }
    bool getIsGuide() const { return _isGuide; }
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;

private:
    bool _isGuide = false;
};

// The world map's menu comes after everything else that takes touches, the scrolling map too. A finger that drags the
// map has a place under it all the time, and mustn't open it.
class WorldCCMenu : public Menu {
public:
    static Ref<WorldCCMenu> create() { return createWithInit<WorldCCMenu>(); }
    bool init() override;
    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;

protected:
    MenuItem* itemUnder(const Touch& touch) const override { return _dragged ? nullptr : Menu::itemUnder(touch); }

private:
    Vec2 _start;
    bool _dragged = false;
};
