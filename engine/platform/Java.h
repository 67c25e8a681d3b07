#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

// The phone's Java side. Where a Java VM runs it answers; elsewhere a table of stand-ins does.
namespace engine::java {

// ---- To Java
using Argument = std::variant<int, float, std::string>;
// Calls a static method; a class without a package is one of the game's. Null when there is no such class or method, or
// when it throws; an empty text from methods without a result. Arguments are int, float and String, the result is
// String or void.
std::optional<std::string> call(const std::string& className, const std::string& method, const std::string& signature,
                                const std::vector<Argument>& arguments = {});

// Answers where no VM runs. The methods below have one from the start.
using StandIn = std::function<std::string(const std::vector<Argument>&)>;
void standIn(const std::string& className, const std::string& method, const std::string& signature, StandIn function);

// What the stand-ins were asked for.
struct Notification {
    std::string text;
    int tag = 0;
    std::int64_t due = 0;  // seconds since 1970; logged and dropped then
};
const std::vector<Notification>& notifications();  // GameActivity pushMessage, emptied by pellan removeNotification
struct WebView {
    float x = 0, y = 0;  // pixels
    float scale = 1;
};
const std::optional<WebView>& webView();  // GameActivity openWebView, closed by removeWebView

// ---- From Java: what each exported call does. The game registers it; it runs on the main thread. Fields are the text
// fields of the object that came with the call, missing ones are left out; validateUpdateStrat's text is "url".
using Fields = std::map<std::string, std::string>;
void on(const std::string& exportName, std::function<void(const Fields&)> handler);
// What the exports do, on any thread; desktops and tests call it themselves. The handler runs in the next frame.
void receive(const std::string& exportName, const Fields& fields = {});

// The phone's surface is there. The game's function makes the application and runs it, on this very thread, and keeps
// what is saved in the folder. While it runs surfaceReady does nothing and answers false, since only the drawing
// context was made anew.
using Start = std::function<void(int width, int height, const std::string& folder)>;
void onSurface(Start start);
bool surfaceReady(int width, int height, const std::string& folder);
// Whether a game runs that surfaceReady has started. From any thread.
bool isRunning();

}  // namespace engine::java
