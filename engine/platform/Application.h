#pragma once

#include <functional>
#include <string>

#include "engine/base/Geometry.h"

namespace engine {

class Application {
public:
    virtual ~Application() = default;
    // Builds the first scene; false ends the program.
    virtual bool started() = 0;
    virtual void wentToBackground() {}
    virtual void comesToForeground() {}
};

struct WindowOptions {
    std::string title = "Game";
    int width = 1136;
    int height = 640;
    bool offscreen = false;  // no display needed; frames are stepped by hand
    bool wholeScreen = false;
    std::string icon = {};  // picture file
};

// The window with its drawing context, sound and input. There is one.
class Window {
public:
    // False, with a log line that says what is missing, when there is no display or context.
    static bool open(const WindowOptions& options);
    static void close();
    static bool isOpen();

    // Runs until the stage has ended or the window is closed. False when the application couldn't start.
    static bool run(Application& application);
    // One frame by hand: update and draw.
    static void step(float seconds);

    // What a phone does when the drawing context was made anew; also the F5 key.
    static void loseContext();
    // As when a phone is turned or unfolded.
    static void resize(int width, int height);
    // The player leaves for another program, and comes back: frames and music stand still in between.
    static void setBackground(bool background);
    // Little moves by itself here: while nobody touches it, every second picture is enough and saves the battery.
    static void setCalm(bool calm);
    // In the player's web browser.
    static void openAddress(const std::string& url);
    // Called when the surface has another size. The scene on show keeps its own and stands in the middle.
    static void onResize(std::function<void()> handler);
};

}  // namespace engine
