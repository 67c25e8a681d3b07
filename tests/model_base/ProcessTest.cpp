#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <thread>

#include "engine/base/Callback.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Http.h"
#include "engine/base/Log.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Notices.h"
#include "engine/base/Process.h"

using namespace engine;

namespace {

struct LogLines {
    std::vector<std::string> lines;
    LogLines() {
        setLogHook([this](const std::string& line) { lines.push_back(line); });
    }
    ~LogLines() { setLogHook(nullptr); }
};

TEST(Log, CarriesTextsOfAnyLength) {
    LogLines heard;
    std::string longText(100000, 'x');
    longText += "%s%n";
    log("%s", longText.c_str());
    log("%d of %s", 3, "上仙");
    logFailedCheck("A.cpp", "run", 7, "100% wrong %s");
    logFailedCheck("A.cpp", "run", 7, "");
    EXPECT_TRUE(ENGINE_CHECK(heard.lines.size() == 4, "not said"));
    EXPECT_EQ(heard.lines,
              (std::vector<std::string>{longText, "3 of 上仙", "100% wrong %s", "A.cpp function:run line:7"}));
    EXPECT_EQ(format("%s|%.1f", longText.c_str(), 0.25), longText + "|0.2");
}

TEST(MainQueue, RunsWorkOfManyThreadsInOrder) {
    std::vector<int> done[4];
    std::vector<std::thread> threads;
    for (int thread = 0; thread < 4; ++thread) {
        threads.emplace_back([&, thread] {
            for (int i = 0; i < 2000; ++i) onMainThread([&, thread, i] { done[thread].push_back(i); });
        });
    }
    for (int i = 0; i < 20; ++i) runMainThreadWork();
    for (auto& thread : threads) thread.join();
    runMainThreadWork();
    for (const auto& numbers : done) {
        EXPECT_EQ(numbers.size(), 2000u);
        EXPECT_TRUE(std::is_sorted(numbers.begin(), numbers.end()));
    }
    int late = 0;
    onMainThread([&] { onMainThread([&] { ++late; }); });
    runMainThreadWork();
    EXPECT_EQ(late, 0);
    runMainThreadWork();
    EXPECT_EQ(late, 1);
}

TEST(Clock, StandsStillWhenHeld) {
    Clock::hold(1735659001.5);  // 2024-12-31, 23:30:01 in Shanghai
    const auto time = Clock::local();
    EXPECT_EQ(std::tuple(time.hour, time.minute, time.second, time.weekday, time.date),
              std::tuple(23, 30, 1, 2, 20241231));
    Clock::advance(0.4);
    EXPECT_EQ(Clock::now(), 1735659001);
    Clock::advance(1799.2);
    EXPECT_EQ(Clock::local().date, 20250101);
    Clock::release();
    EXPECT_GT(Clock::now(), 1735659001 + 86400);
    for (const auto odd : {INT64_MIN, INT64_MAX}) EXPECT_GE(Clock::local(odd).date, 10101);
}

struct Listener : Object {
    Notices* notices = nullptr;
    std::vector<Object*> heard;
    std::function<void()> then;
    void hear(Object* object) {
        heard.push_back(object);
        if (then) then();
    }
};

TEST(Notices, ReachWhoListensNow) {
    Notices notices;
    auto first = make<Listener>(), second = make<Listener>(), own = make<Listener>(), posted = make<Listener>();
    notices.observe("world_msg", {first.get(), &Listener::hear}, own);
    notices.observe("world_msg", {second.get(), &Listener::hear});
    notices.observe("other", {second.get(), &Listener::hear});
    notices.post("world_msg", posted.get());
    EXPECT_EQ(first->heard, std::vector<Object*>{own.get()});
    EXPECT_EQ(second->heard, std::vector<Object*>{posted.get()});

    // The first one takes out itself and the second, and brings in a third that hears the next notice only.
    auto third = make<Listener>();
    first->then = [&] {
        notices.remove(first.get(), "world_msg");
        notices.remove(second.get(), "world_msg");
        notices.observe("world_msg", {third.get(), &Listener::hear});
    };
    notices.post("world_msg");
    EXPECT_EQ(first->heard.size() + second->heard.size() + third->heard.size(), 3u);
    notices.post("other");
    EXPECT_EQ(second->heard.size(), 2u);
    notices.removeAll(second.get());
    notices.post("other");
    EXPECT_EQ(second->heard.size(), 2u);

    third->then = [&] { third = nullptr; };
    notices.post("world_msg");
    EXPECT_EQ(third, nullptr);
    notices.post("world_msg");
}

TEST(Callback, LivesAndDiesWithItsTarget) {
    auto listener = make<Listener>();
    Callback<void(Object*, int)> callback(listener.get(), &Listener::hear);
    EXPECT_TRUE(callback.sameAs({listener.get(), &Listener::hear}));
    EXPECT_FALSE(callback.sameAs({make<Listener>().get(), &Listener::hear}));
    listener->then = [&] {
        callback = nullptr;
        listener = nullptr;
    };
    const auto copy = callback;
    callback(listener.get(), 1);
    EXPECT_FALSE(callback);
    EXPECT_TRUE(copy.targetGone());
    copy(nullptr, 1);
}

// Threads of all kinds are at work and in sockets when the program ends, by the end of main or by endProcess.
void endWhileThreadsRun(bool atOnce) {
    static int pair[2];
    if (socketpair(AF_UNIX, SOCK_STREAM, 0, pair) != 0) std::abort();
    std::thread([] {
        char byte;
        while (recv(pair[0], &byte, 1, 0) >= 0) {
        }
    }).detach();
    for (int i = 0; i < 3; ++i) {
        std::thread([] {
            for (;;) {
                onMainThread([] {});
                Files::fullPath("some file");
                std::this_thread::yield();
            }
        }).detach();
    }
    auto request = make<HttpRequest>();
    request->url = "http://127.0.0.1:1/";
    for (int i = 0; i < 100; ++i) Http::send(request.get());
    usleep(20000);
    if (atOnce) endProcess(7);
    std::exit(7);
}

TEST(ProcessDeathTest, EndsCleanlyWhileThreadsRun) {
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    for (int i = 0; i < 5; ++i) {
        EXPECT_EXIT(endWhileThreadsRun(false), testing::ExitedWithCode(7), "");
        EXPECT_EXIT(endWhileThreadsRun(true), testing::ExitedWithCode(7), "");
    }
}

TEST(Process, APeerThatHangsUpIsOnlyAnError) {
    int pair[2];
    ASSERT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, pair), 0);
    close(pair[1]);
    EXPECT_EQ(write(pair[0], "x", 1), -1);
    EXPECT_EQ(errno, EPIPE);
    close(pair[0]);
}

}  // namespace
