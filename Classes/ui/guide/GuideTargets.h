#pragma once

#include "Classes/object/Guide.h"
#include "Classes/widgets/Common.h"

// Where a step of the tutorial points: a node of the running scene, found by the step's "touch_node" and "node_index".
struct GuideTarget {
    // How much larger than the node the lit place is.
    struct Border {
        float left = 0, bottom = 0, right = 0, top = 0;
        Size least = {};
    };
    Weak<Node> node;
    Border border;
    const char* reports = nullptr;  // the request that a tap sends, which can report the step
    bool speaks = false;            // the step's words belong to it
    bool isBelow = false;           // what is to be admired, which stays bright

    // In the window, wherever the node is by now.
    Rect place() const;
};

// Null when there is no such node now, when nobody sees it, or when a box lies over it.
GuideTarget findTarget(const Guide& step);
// Whether the step has nothing more to point at: what it wants chosen is.
bool isChosenAlready(const Guide& step);
// Whether what it points at isn't to be had: no such row, or no money for it.
bool isOutOfReach(const Guide& step);
// Makes the screen ready for a finger that knows only this target.
void holdStill(const Guide& step, const GuideTarget& target);
// From where to where a hero is drawn on the ground before a battle; false for other steps.
bool findDrag(const Guide& step, Vec2& from, Vec2& to);
