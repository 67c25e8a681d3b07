#pragma once

#include "Classes/ui/main/HomeScreen.h"

// Souls of heroes and fragments of equipment, a tab each.
class HeroSoulListView : public HomeScreen {
public:
    virtual void setShowType(int tab) = 0;  // 1 souls, 2 fragments
};
