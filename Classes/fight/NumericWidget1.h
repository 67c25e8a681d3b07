#pragma once

#include "Classes/fight/SceneWidget.h"

// What a hit does, in large digits over the one who is hit: damage, healing (below 0), or the word for a miss. Waits
// out its delay, rises and goes by itself.
class NumericWidget1 : public SceneWidget {
public:
    static Ref<NumericWidget1> create(SceneManager& manager, int value, bool crit, int unitX, int unitY, float delay);
    int getLayerIndex() const override { return 3; }  // over the strike's own light

private:
    void endEffect() { removeFromParent(); }
};
