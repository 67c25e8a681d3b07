#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <thread>
#include <vector>

#include "Classes/net/NetClient.h"
#include "Classes/net/NetScreens.h"
#include "engine/scene/Stage.h"

// Stands in for the boxes that the player would see, and runs the game's frames.
struct Boxes : engine::Object, Shows<MessageBoxes> {
    struct Box {
        std::string title, message;
        Handler ok;
    };
    std::vector<Box> alerts;
    std::vector<std::string> waiting;  // those that still stand

    void showAlert(const std::string& title, const std::string& message, const Handler& ok) override {
        alerts.push_back({title, message, ok});
    }
    std::function<void()> showWaiting(const std::string& title, float seconds, const Handler& timeout) override {
        waiting.push_back(title);
        _timeout = timeout;
        auto& scheduler = engine::Stage::get().scheduler();
        const engine::Scheduler::Tick tick{this, &Boxes::onTimeout};
        scheduler.once(tick, seconds);
        return [this, tick] {
            waiting.clear();
            engine::Stage::get().scheduler().unschedule(tick);
        };
    }

    static void frame(float seconds = 0.01f) { engine::Stage::get().update(seconds); }
    // Frames until it is so; false after 20 seconds.
    static bool until(const std::function<bool()>& condition) {
        const auto start = std::chrono::steady_clock::now();
        while (!condition()) {
            if (std::chrono::steady_clock::now() - start > std::chrono::seconds(20)) return false;
            frame(0.001f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }
    // Every request has its answer, or is given up.
    static bool answered() {
        return until([] { return !NetClient::shareNetClient().isWaiting(); });
    }

private:
    void onTimeout() {
        waiting.clear();
        _timeout();
    }
    Handler _timeout;
};
