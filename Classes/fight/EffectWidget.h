#pragma once

#include "Classes/widgets/Common.h"

// An effect by its number, for any place: a burst of particles, or an animation that plays once or for ever. What ends
// takes itself away; what doesn't is its owner's to remove.
class EffectWidget : public Sprite {
public:
    static Ref<EffectWidget> create() { return createWithInit<EffectWidget>(); }

    // Where to is for what flies; the parameter is the element of effect 160. Answers a time that the effect takes or
    // needs before the next one; 0 for a number that there isn't.
    float startEffect(Vec2 from, Vec2 to, int type, int parameter);
    void endEffect() { removeFromParent(); }
};
