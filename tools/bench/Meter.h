#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

// Milliseconds on the clock, and of work by all threads: the second hardly feels what else the machine does.
struct Cost {
    double clock = 0;
    double work = 0;
};

Cost now();
inline Cost operator-(Cost a, Cost b) {
    return {a.clock - b.clock, a.work - b.work};
}
// Of each member by itself.
Cost median(std::vector<Cost> costs);
Cost measure(int times, const std::function<void()>& work);

// What one scene costs beside the floor; frames of both take turns, so that a busy machine slows them alike.
struct Drawn {
    Cost frame;
    Cost floor;
    Cost build;  // the tree's walk and the sorting into batches, without OpenGL
    engine::RenderStats stats;
    std::size_t allocations = 0;  // in one frame
};
Drawn compare(engine::Scene* scene, engine::Scene* floor);
