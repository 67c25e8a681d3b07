#include <algorithm>
#include <chrono>
#include <random>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/platform/Application.h"
#include "engine/platform/Play.h"
#include "engine/scene/EditBox.h"
#include "engine/scene/ListView.h"
#include "engine/scene/Menu.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

constexpr int fingers = 2;
constexpr int framesForPicture = 12;  // drawing is most of a frame's time

void collectTargets(const Node& node, const Rect& window, std::vector<Vec2>& points) {
    if (!node.isVisible()) return;
    if (dynamic_cast<const MenuItem*>(&node) || dynamic_cast<const ListRow*>(&node) ||
        dynamic_cast<const EditBox*>(&node))
        if (const Vec2 middle = Play::middleOf(node); window.contains(middle)) points.push_back(middle);
    for (const auto& child : node.children()) collectTargets(*child, window, points);
}

// A hand that hits buttons more often than not, and doesn't wait for anything.
class Hand {
public:
    explicit Hand(unsigned seed) : _random(seed) {}

    void move() {
        auto& touches = Stage::get().touches();
        const int id = below(fingers);
        Finger& finger = _fingers[id];
        if (finger.down && below(2)) {
            touches.ended(id, finger.place);
            finger.down = false;
        } else if (finger.down) {
            finger.place = finger.place + Vec2{float(below(241) - 120), float(below(161) - 80)};
            touches.moved(id, finger.place);
        } else {
            finger.place = somewhere();
            finger.down = true;
            log("taps: finger %d at %.0f %.0f", id, double(finger.place.x), double(finger.place.y));
            touches.began(id, finger.place);
        }
        if (const Ref<EditBox> box(EditBox::current()); box && below(4) == 0) box->type("道友");
    }
    void release() {
        for (int id = 0; id < fingers; ++id)
            if (std::exchange(_fingers[id].down, false)) Stage::get().touches().ended(id, _fingers[id].place);
    }
    // Mostly the next frame or the one after; now and then long enough for an animation to end.
    int framesToWait() { return below(10) == 0 ? 20 + below(80) : 1 + below(6); }

private:
    struct Finger {
        bool down = false;
        Vec2 place;
    };

    int below(int end) { return int(_random() % unsigned(end)); }
    Vec2 somewhere() {
        std::vector<Vec2> targets;
        const Size size = Stage::get().windowSize();
        const Scene* scene = Stage::get().runningScene();
        if (scene) collectTargets(*scene, {0, 0, size.width, size.height}, targets);
        if (!targets.empty() && below(4)) return targets[std::size_t(below(int(targets.size())))];
        return {float(below(int(size.width))), float(below(int(size.height)))};
    }

    std::mt19937 _random;
    Finger _fingers[fingers];
};

}  // namespace

void Play::tapAnything(float seconds, unsigned seed) {
    Hand hand(seed);
    const int frames = int(seconds / Stage::frameInterval);
    int nextMove = 0;
    for (int i = 0; i < frames && !Stage::get().hasEnded(); ++i) {
        if (i == nextMove) {
            hand.move();
            nextMove += hand.framesToWait();
        }
        if (i % framesForPicture == 0) {
            run(0);
        } else {
            Clock::advance(Stage::frameInterval);
            Stage::get().update(Stage::frameInterval);
        }
        // Servers answer in real time.
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    hand.release();
    run(0);
}

}  // namespace engine
