#pragma once

#include <gtest/gtest.h>

#include "Classes/widgets/Widgets.h"
#include "engine/platform/Application.h"
#include "engine/platform/Play.h"

// A scene on show, the game's files, and a finger.
class Widgets : public testing::Test {
protected:
    Widgets() {
        Files::setSearchFolders({Files::writableFolder(), SOURCE_DIR "/tests/ui_widgets/", SOURCE_DIR "/assets/",
                                 SOURCE_DIR "/assets/ui/", ART_DIR "/"});
        Stage::get().setFrameSize({1136, 640});
        showScene();
    }
    ~Widgets() override {
        scene = nullptr;
        Stage::get().reset();
        Window::close();
    }
    // With a real picture of the scene, in one of the design sizes.
    void openWindow(Size size = {1136, 640}) {
        scene = nullptr;
        Stage::get().reset();
        Window::close();
        ASSERT_TRUE(Window::open({.width = int(size.width), .height = int(size.height), .offscreen = true}));
        showScene();
    }
    void showScene() {
        Stage::get().show(scene = Scene::create());
        Play::run(0);
    }
    static void tap(Vec2 point) { Play::tap(point); }
    void down(Vec2 point, int finger = 0) { Stage::get().touches().began(finger, point); }
    void move(Vec2 point, int finger = 0) { Stage::get().touches().moved(finger, point); }
    void up(Vec2 point, int finger = 0) { Stage::get().touches().ended(finger, point); }

    Ref<Scene> scene;
};

// Counts the touches that get through to it.
struct Ground : Layer {
    static Ref<Ground> create() { return createWithInit<Ground>(); }
    bool init() override {
        setTouchPriority(1000, false);
        setTouchEnabled(true);
        return Layer::init();
    }
    bool touchBegan(const Touch&) override { return ++touches, false; }
    int touches = 0;
};

// Remembers what it is called with.
struct Listener : Object {
    void hear(Node* sender) { heard.push_back(sender); }
    void timeOut() { ++timeOuts; }
    std::vector<Node*> heard;
    int timeOuts = 0;
};
