#include <gtest/gtest.h>

#include <chrono>

#include "engine/base/Scheduler.h"

using namespace engine;

namespace {

constexpr float frame = 1.0f / 60;

struct Beat : Object {
    explicit Beat(Scheduler& scheduler) : scheduler(scheduler) {}
    void tick(float seconds) {
        calls.push_back(seconds);
        if (then) std::exchange(then, nullptr)();
    }
    void other(float) { ++others; }
    Scheduler::Tick timer() { return {this, &Beat::tick}; }
    Scheduler::Tick otherTimer() { return {this, &Beat::other}; }

    Scheduler& scheduler;
    std::vector<float> calls;
    int others = 0;
    std::function<void()> then;
};

struct SchedulerTest : testing::Test {
    Scheduler scheduler;
    Ref<Beat> beat = make<Beat>(scheduler);

    // Answers in which of the coming frames the timer called.
    std::vector<int> frames(int count, float seconds = frame) {
        std::vector<int> called;
        for (int i = 1; i <= count; ++i) {
            const auto before = beat->calls.size();
            scheduler.update(seconds);
            EXPECT_LE(beat->calls.size(), before + 1);
            if (beat->calls.size() > before) called.push_back(i);
        }
        return called;
    }
};

using Frames = std::vector<int>;

TEST_F(SchedulerTest, CallsAtTheRightFrames) {
    struct Case {
        const char* what;
        std::function<void()> start;
        float step;
        Frames expected;
    };
    const auto timer = beat->timer();
    const Case cases[] = {
        {"every frame", [&] { scheduler.schedule(timer); }, frame, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}},
        {"every half second in tenths", [&] { scheduler.schedule(timer, 0.5f); }, 0.1f, {5, 10}},
        {"shorter than a frame",
         [&] { scheduler.schedule(timer, 0.03f); },
         0.5f,
         {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}},
        {"no multiple of the frame", [&] { scheduler.schedule(timer, 0.25f); }, 0.1f, {3, 5, 8, 10}},
        {"two more after the first", [&] { scheduler.schedule(timer, 0.2f, 2, 0.5f); }, 0.1f, {5, 7, 9}},
        {"no delay: after one interval", [&] { scheduler.schedule(timer, 0.3f, 1, 0); }, 0.1f, {3, 6}},
        {"once", [&] { scheduler.once(timer, 0.4f); }, 0.1f, {4}},
        {"once, at once", [&] { scheduler.once(timer, 0); }, 0.1f, {1}},
        {"delay, then for ever", [&] { scheduler.schedule(timer, 0.3f, -1, 0.1f); }, 0.1f, {1, 4, 7, 10}},
    };
    for (const auto& [what, start, step, expected] : cases) {
        SCOPED_TRACE(what);
        beat->calls.clear();
        start();
        EXPECT_EQ(frames(12, step), expected);
        scheduler.unscheduleAll(beat.get());
        EXPECT_EQ(frames(12, step), Frames{});
    }
}

TEST_F(SchedulerTest, TellsTheSecondsSinceTheLastCall) {
    scheduler.schedule(beat->timer(), 1);
    for (const float step : {0.75f, 0.5f, 0.5f, 0.5f, 3.5f, 0.25f, 0.5f}) scheduler.update(step);
    // A long frame brings one call; the beat stays on whole seconds.
    EXPECT_EQ(beat->calls, (std::vector<float>{1.25f, 1.0f, 3.5f, 0.25f}));
}

TEST_F(SchedulerTest, SchedulingAgain) {
    scheduler.schedule(beat->timer(), 1);
    EXPECT_EQ(frames(6, 0.125f), Frames{});
    scheduler.schedule(beat->timer(), 0.875f);  // keeps the 0.75 s already waited
    EXPECT_EQ(frames(8, 0.125f), (Frames{1, 8}));
    frames(3, 0.125f);
    scheduler.schedule(beat->timer(), 0.5f, 0, 0);  // starts anew
    EXPECT_EQ(frames(8, 0.125f), Frames{4});
    EXPECT_FALSE(scheduler.isScheduled(beat->timer()));
    scheduler.once(beat->timer(), 0.5f);
    scheduler.schedule(beat->timer(), 0.25f);  // the count is gone with the old rule
    EXPECT_EQ(frames(6, 0.125f), (Frames{2, 4, 6}));
}

TEST_F(SchedulerTest, CallbacksChangeTimers) {
    auto first = make<Beat>(scheduler), last = make<Beat>(scheduler);
    scheduler.schedule(first->timer());
    scheduler.schedule(beat->timer());
    scheduler.schedule(last->timer());

    first->then = [&] {
        scheduler.unschedule(beat->timer());             // later in this frame: not called any more
        scheduler.schedule(beat->otherTimer());          // new: waits for the next frame
        scheduler.schedule(last->timer(), 0, 0, frame);  // anew: counts from here
    };
    scheduler.update(frame);
    EXPECT_EQ(beat->calls.size() + beat->others + last->calls.size(), 0u);
    scheduler.update(frame);
    EXPECT_EQ(beat->others, 1);
    EXPECT_EQ(last->calls.size(), 1u);

    // The last call of a counted timer may start it again, and a timer may end its own target.
    last->then = [&] { scheduler.once(last->timer(), 0); };
    scheduler.once(last->timer(), 0);
    scheduler.update(frame);
    scheduler.update(frame);
    EXPECT_EQ(last->calls.size(), 3u);

    Weak<Beat> look = first;
    first->then = [&] {
        first = nullptr;
        EXPECT_TRUE(look);  // lives until the call returns
    };
    scheduler.update(frame);
    EXPECT_FALSE(look);
    scheduler.update(frame);
}

TEST_F(SchedulerTest, PausedTargetsWait) {
    scheduler.pause(beat.get());
    scheduler.schedule(beat->timer(), 0.5f);  // created paused
    EXPECT_EQ(frames(8, 0.25f), Frames{});
    scheduler.resume(beat.get());
    EXPECT_EQ(frames(1, 0.25f), Frames{});
    scheduler.pause(beat.get());
    scheduler.pause(beat.get());
    EXPECT_EQ(frames(8, 0.25f), Frames{});
    scheduler.resume(beat.get());
    EXPECT_EQ(frames(2, 0.25f), Frames{1});
    EXPECT_EQ(beat->calls, std::vector<float>{0.5f});  // the time away doesn't count

    // Brought back by another timer of the same frame, it goes on in the next one.
    scheduler.schedule(beat->timer());
    scheduler.pause(beat.get());
    auto other = make<Beat>(scheduler);
    scheduler.unscheduleAll(beat.get());
    other->then = [&] { scheduler.resume(beat.get()); };
    scheduler.schedule(other->timer());
    scheduler.schedule(beat->timer());
    EXPECT_EQ(frames(2), Frames{2});
}

TEST_F(SchedulerTest, DeadTargetsLeaveNothingBehind) {
    // New objects soon lie where dead ones lay: none may inherit a pause or a timer.
    for (int i = 0; i < 2000; ++i) {
        auto brief = make<Beat>(scheduler);
        scheduler.update(frame);
        ASSERT_TRUE(brief->calls.empty());
        scheduler.schedule(brief->timer());
        ASSERT_EQ(brief->calls.size(), 0u);
        scheduler.update(frame);
        ASSERT_EQ(brief->calls.size(), 1u);
        scheduler.pause(brief.get());
    }
    int calls = 0;
    const auto loose = Scheduler::Tick::always([&] { ++calls; });
    scheduler.schedule(loose);
    scheduler.update(frame);
    scheduler.unschedule(loose);
    scheduler.update(frame);
    EXPECT_EQ(calls, 1);
}

}  // namespace
