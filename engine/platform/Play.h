#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

namespace engine {

class LayoutClasses;
class Node;

// Plays the real program by hand: taps, types, looks, and steps its frames with a clock of its own.
class Play {
public:
    // Steps whole frames until the seconds are over.
    static void run(float seconds);
    // Steps until the condition holds; false after so many seconds of the game's time.
    static bool until(const std::function<bool()>& condition, float seconds = 10);

    // Away from the game for so many seconds, as to answer a call.
    static void leave(float seconds);
    // The wall clock jumps to the next moment of this time of day, on this day (MMDD) if one is given. No frames pass.
    static void jumpTo(int secondOfDay, int day = 0);

    static void tap(Vec2 point);
    static void drag(Vec2 from, Vec2 to, float seconds = 0.3f);
    static void type(const std::string& text);
    // Two fingers that tap and draw whatever they find, and don't wait for it. The same seed does the same again, as
    // far as servers answer alike; the log tells each touch.
    static void tapAnything(float seconds, unsigned seed);

    // See NodePath. Only nodes on the stage count.
    static Node* find(const std::string& path);
    // For tapping it: a player sees a button first, so one that has just come under his finger takes a moment.
    static Node* findSeen(const std::string& path);
    static std::string text(const std::string& path);  // of a label, a button's title or an edit box, as shown
    static Vec2 middleOf(const Node& node);
    static bool tap(const std::string& path);

    static bool screenshot(const std::string& file);
    // What drawing the present picture costs, in times of drawing an empty screen with one background.
    static float floors();
    // The tree on show, a line for each node: what a failed play prints.
    static std::string describe();
};

// A road through the game, a command a line:
//     tap     StoreMainView _buy
//     expect  StoreMainView _gold "1200"
// Answers what went wrong, with file and line; empty when all went well. docs/plays.md lists the commands.
std::string playRoad(const std::string& file, const std::string& screenshotFolder, const std::string& from = {});
// For a program that is to go on with the road behind its present command: where that is.
std::string nextRoadLine();
// Shows layout files alone, "all" of a folder or one by name, in each design size, and saves pictures when there is a
// folder for them. Each is bound to its own class of the screens first, then shown with widgets alone. Answers how many
// of them the log complained about.
int previewLayouts(const std::string& name, const std::string& layoutFolder, const std::string& screenshotFolder,
                   const LayoutClasses& widgets, const LayoutClasses& screens);
// Adds a command for the game's own roads.
void addRoadCommand(const std::string& name,
                    std::function<std::string(const std::vector<std::string>& arguments)> command);

}  // namespace engine
