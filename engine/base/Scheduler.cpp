#include "engine/base/Scheduler.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>
#include <vector>

namespace engine {

namespace {

// Sums of float steps fall short of the interval by a hair; the call belongs to this frame all the same.
constexpr double hair = 1e-6;

struct Target;

struct Timer {
    Scheduler::Tick tick;
    Target* owner;
    double interval;
    double wait;         // until the next call
    double waited = 0;   // of that
    double silence = 0;  // since the last call
    int callsLeft;       // negative: no end
    bool stopped = false;
};

struct Target {
    Weak<const Object> object;
    std::vector<Timer*> timers;
    bool paused = false;
    std::size_t resumedIn = 0;  // the update that the target came back in; its timers go on in the next one
};

}  // namespace

struct Scheduler::Entries {
    std::vector<std::unique_ptr<Timer>> timers;  // in the order of their start
    std::unordered_map<const Object*, std::unique_ptr<Target>> targets;
    std::size_t sweepAt = 256;
    std::size_t updates = 0;
    int running = 0;
    bool untidy = false;

    Target* find(const Object* object) const {
        const auto found = targets.find(object);
        return found == targets.end() ? nullptr : found->second.get();
    }

    // A new object may lie where a dead one lay.
    Target& of(const Object* object) {
        if (targets.size() >= sweepAt) sweep();
        auto& target = targets[object];
        if (target && object && target->object != object) retire(target);
        if (!target) {
            target = std::make_unique<Target>();
            target->object = Weak<const Object>(object);
        }
        return *target;
    }

    Timer* find(const Tick& tick) const {
        const Target* target = find(tick.target());
        if (!target) return nullptr;
        const auto same = [&](const Timer* timer) { return timer->tick.sameAs(tick); };
        const auto found = std::find_if(target->timers.begin(), target->timers.end(), same);
        return found == target->timers.end() ? nullptr : *found;
    }

    void add(const Tick& tick, double interval, double wait, int calls) {
        Target& owner = of(tick.target());
        timers.push_back(std::make_unique<Timer>(
            Timer{.tick = tick, .owner = &owner, .interval = interval, .wait = wait, .callsLeft = calls}));
        owner.timers.push_back(timers.back().get());
    }

    void stop(Timer& timer) {
        std::erase(timer.owner->timers, &timer);
        timer.stopped = true;
        timer.owner = nullptr;
        untidy = true;
    }

    void retire(std::unique_ptr<Target>& target) {
        for (Timer* timer : target->timers) {
            timer->stopped = true;
            timer->owner = nullptr;
            untidy = true;
        }
        target = nullptr;
    }

    // Drops what is known of dead objects, and of living ones that have neither timers nor a pause.
    void sweep() {
        for (auto it = targets.begin(); it != targets.end();) {
            Target& target = *it->second;
            const bool dead = it->first && !target.object;
            if (dead) retire(it->second);
            it = dead || (target.timers.empty() && !target.paused) ? targets.erase(it) : std::next(it);
        }
        sweepAt = std::max<std::size_t>(256, targets.size() * 2);
    }
};

Scheduler::Scheduler() : _entries(std::make_unique<Entries>()) {}
Scheduler::~Scheduler() = default;

void Scheduler::schedule(const Tick& tick, float interval) {
    if (!tick || tick.targetGone()) return;
    const double seconds = std::max(interval, 0.0f);
    if (Timer* timer = _entries->find(tick)) {
        timer->interval = timer->wait = seconds;
        timer->callsLeft = forever;
    } else {
        _entries->add(tick, seconds, seconds, forever);
    }
}

void Scheduler::schedule(const Tick& tick, float interval, int repeats, float delay) {
    if (!tick || tick.targetGone()) return;
    unschedule(tick);
    const double seconds = std::max(interval, 0.0f);
    _entries->add(tick, seconds, delay > 0 ? delay : seconds, repeats < 0 ? forever : repeats + 1);
}

void Scheduler::unschedule(const Tick& tick) {
    if (Timer* timer = _entries->find(tick)) _entries->stop(*timer);
}

void Scheduler::unscheduleAll(const Object* target) {
    Target* known = _entries->find(target);
    if (!known) return;
    while (!known->timers.empty()) _entries->stop(*known->timers.back());
}

bool Scheduler::isScheduled(const Tick& tick) const {
    return _entries->find(tick) != nullptr;
}

void Scheduler::pause(const Object* target) {
    if (target) _entries->of(target).paused = true;
}

void Scheduler::resume(const Object* target) {
    Target* known = _entries->find(target);
    if (!known || !known->paused) return;
    known->paused = false;
    known->resumedIn = _entries->running > 0 ? _entries->updates : 0;
}

void Scheduler::update(float seconds) {
    auto& timers = _entries->timers;
    const std::size_t update = ++_entries->updates;
    ++_entries->running;
    // Timers that start meanwhile stand behind these and wait for the next frame.
    for (std::size_t i = 0, count = timers.size(); i < count; ++i) {
        Timer& timer = *timers[i];
        if (timer.stopped || timer.owner->paused || timer.owner->resumedIn == update) continue;
        timer.waited += seconds;
        timer.silence += seconds;
        if (timer.waited < timer.wait * (1 - hair)) continue;
        if (timer.tick.targetGone()) {
            _entries->stop(timer);
            continue;
        }
        // The beat is kept: a late call doesn't push the next one back, but it never makes up for missed ones.
        timer.waited -= timer.wait;
        timer.wait = timer.interval;
        const double missed = timer.interval > 0 ? std::floor(timer.waited / timer.interval + hair) : 0;
        timer.waited = timer.interval > 0 ? timer.waited - missed * timer.interval : 0;
        const float silence = float(std::exchange(timer.silence, 0));
        if (timer.callsLeft > 0 && --timer.callsLeft == 0) _entries->stop(timer);
        timer.tick(silence);
    }
    if (--_entries->running == 0 && std::exchange(_entries->untidy, false)) {
        std::erase_if(timers, [](const auto& timer) { return timer->stopped; });
    }
}

}  // namespace engine
