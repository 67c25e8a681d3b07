#pragma once

#include "Classes/ui/main/HomeScreen.h"

// Where destinies are drawn, at the level that the player has reached.
class DestinyExtraction : public HomeScreen {
public:
    virtual void setPenetrateLV(int level) = 0;
};
