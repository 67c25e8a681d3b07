#pragma once

#include "Classes/widgets/Common.h"

// What the tutorial lays over the scene: darkness, and in it a place in the light with a frame and an arrow.
class GuideOverlay : public Node {
public:
    enum Arrow { none = 0, up = 1, down = 2, left = 3, right = 4 };

    static Ref<GuideOverlay> create() { return createWithInit<GuideOverlay>(); }
    bool init();

    // All of the window is dark but the hole, and what is above it where that is to stay bright. An arrow that the
    // window would cut stands on the other side.
    void light(const Rect& hole, Arrow arrow, bool isBrightAbove = false);
    // All of the window.
    void dim();
    // A finger that draws something from one point to the other, again and again.
    void showDrag(Vec2 from, Vec2 to);
    void hideDrag() { _finger->setVisible(false); }

    // Another place comes next: the arrow flies there.
    void nextPlace();
    void pass(float seconds) { _seconds += seconds; }

private:
    void placeArrow(const Rect& hole, Arrow arrow);

    std::array<Ref<ColorLayer>, 4> _dark;  // left, right, below and above the hole
    std::array<Ref<Sprite>, 4> _corners;
    Ref<NineSlice> _frame;
    Ref<Sprite> _arrow, _finger;
    float _seconds = 0;  // since the place was lit
    std::optional<Vec2> _arrowStart;
};
