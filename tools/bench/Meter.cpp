/*
 * Times work on two clocks and reduces many runs to medians, which a few slow runs hardly move.
 * compare() shows the floor and the scene in turn, draws several uncounted and then counted frames
 * of each, and times the building of the scene's batches separately. It leaves the scene on the
 * stage.
 */
#include "Meter.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <ctime>

#include "engine/platform/Application.h"
#include "tools/bench/Allocations.h"

namespace {

double milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

// Waits for OpenGL to finish, so that the drawing falls within the measured time.
void frame() {
    engine::Renderer::get().drawAnew();  // still scenes too
    engine::Window::step(engine::Stage::frameInterval);
    glFinish();
}

}  // namespace

Cost now() {
    return {milliseconds(CLOCK_MONOTONIC), milliseconds(CLOCK_PROCESS_CPUTIME_ID)};
}

// The costs mustn't be empty. The two members may come from different runs, and an even count
// gives the upper of the middle two: of 72 costs, the 37th smallest.
Cost median(std::vector<Cost> costs) {
    const auto middle = [&](double Cost::*member) {
        const auto at = costs.begin() + static_cast<std::ptrdiff_t>(costs.size() / 2);
        std::nth_element(costs.begin(), at, costs.end(),
                         [member](const Cost& a, const Cost& b) { return a.*member < b.*member; });
        return *at.*member;
    };
    return {middle(&Cost::clock), middle(&Cost::work)};
}

Cost measure(int times, const std::function<void()>& work) {
    std::vector<Cost> costs;
    for (int i = 0; i < times; ++i) {
        const Cost start = now();
        work();
        costs.push_back(now() - start);
    }
    return median(std::move(costs));
}

Drawn compare(engine::Scene* scene, engine::Scene* floor) {
    constexpr int rounds = 12, framesEach = 6;
    Drawn drawn;
    std::vector<Cost> costs[2], builds;
    for (int round = 0; round < rounds; ++round)
        for (const bool isFloor : {true, false}) {
            engine::Stage::get().show(isFloor ? floor : scene);
            for (int i = 0; i < 3; ++i) frame();  // the change itself isn't counted
            for (int i = 0; i < framesEach; ++i) {
                const std::size_t before = heapAllocations();
                const Cost start = now();
                frame();
                costs[isFloor].push_back(now() - start);
                // Overwritten by each frame. The scene comes after the floor in every round, so
                // the last value is the scene's.
                drawn.allocations = heapAllocations() - before;
            }
            if (isFloor) continue;
            drawn.stats = engine::Renderer::get().lastFrame();
            engine::Renderer& renderer = engine::Renderer::get();
            renderer.beginFrame();
            // Only the draw call is timed; beginning and ending the frame stay outside.
            builds.push_back(measure(1, [&] { engine::Stage::get().draw(renderer); }));
            renderer.endFrame();
        }
    drawn.frame = median(std::move(costs[0]));
    drawn.floor = median(std::move(costs[1]));
    drawn.build = median(std::move(builds));
    return drawn;
}
