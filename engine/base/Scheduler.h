#pragma once

#include <memory>

#include "engine/base/Callback.h"

namespace engine {

// Timers, known by target and method. The callback gets the seconds since its last call.
class Scheduler {
public:
    using Tick = Callback<void(float)>;
    static constexpr int forever = -1;

    Scheduler();
    ~Scheduler();

    // Interval 0 is every frame. Scheduled again, a timer takes the new interval and keeps the time already waited.
    void schedule(const Tick& tick, float interval = 0);
    // First after the delay (0: after one interval), then repeats times more; a negative count runs until stopped.
    // Scheduled again, it starts anew.
    void schedule(const Tick& tick, float interval, int repeats, float delay);
    void once(const Tick& tick, float delay) { schedule(tick, 0, 0, delay); }

    void unschedule(const Tick& tick);
    void unscheduleAll(const Object* target);
    bool isScheduled(const Tick& tick) const;

    // Holds for the target's present and future timers.
    void pause(const Object* target);
    void resume(const Object* target);

    void update(float seconds);

private:
    struct Entries;
    std::unique_ptr<Entries> _entries;
};

}  // namespace engine
