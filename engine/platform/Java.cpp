/*
 * Carries calls between the game and Java in both directions. call() goes to the VM if there is
 * one, and otherwise to a table of functions that note in pending and openView what they were
 * asked for. What comes from Java goes through receive(), which leaves it to the main thread to
 * find and run the handler. surfaceReady runs the whole game inside its call and uses an atomic
 * flag to keep a second one from starting meanwhile.
 */
#include "engine/platform/Java.h"

#include <algorithm>
#include <atomic>
#include <utility>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Settings.h"
#include "engine/platform/JavaVm.h"

namespace engine::java {

namespace {

std::vector<Notification> pending;
bool watching = false;  // showDue runs in the next frame
std::optional<WebView> openView;
std::atomic<bool> running = false;  // from surfaceReady's start to its end

// Looks in each frame as long as something waits.
void showDue() {
    const auto now = Clock::now();
    std::erase_if(pending, [&](const Notification& notification) {
        if (notification.due > now) return false;
        log("Notification %d: %s", notification.tag, notification.text.c_str());
        return true;
    });
    // Once nothing waits the chain of frames ends, and the next pushMessage starts it anew.
    watching = !pending.empty();
    if (watching) onMainThread(showDue);
}

template <class T>
T argument(const std::vector<Argument>& arguments, std::size_t index) {
    // A missing argument or one of another type gives zero or an empty text. Nothing is converted:
    // an int where a float is wanted gives 0.
    const T* value = index < arguments.size() ? std::get_if<T>(&arguments[index]) : nullptr;
    return value ? *value : T();
}

std::string macAddress(const std::vector<Argument>&) {
    // The player's id before login: never empty, and no longer than the phones' own.
    const std::string address = Setup::text("macAddress", "02:00:00:00:00:01").substr(0, 99);
    return address.empty() ? "02:00:00:00:00:01" : address;
}

std::string pushMessage(const std::vector<Argument>& arguments) {
    // The flag keeps a single chain of showDue going; without it each message would add another.
    if (!std::exchange(watching, true)) onMainThread(showDue);
    // Java's order is text, delay in seconds, tag. So "Hi", 60, 7 becomes tag 7, due a minute from
    // now.
    pending.push_back(
        {argument<std::string>(arguments, 0), argument<int>(arguments, 2), Clock::now() + argument<int>(arguments, 1)});
    return {};
}

std::string removeNotification(const std::vector<Argument>&) {
    pending.clear();
    return {};
}

std::string openWebView(const std::vector<Argument>& arguments) {
    openView = {argument<float>(arguments, 0), argument<float>(arguments, 1), argument<float>(arguments, 2)};
    log("Web view at %g, %g, scale %g", openView->x, openView->y, openView->scale);
    return {};
}

std::string removeWebView(const std::vector<Argument>&) {
    openView.reset();
    return {};
}

// The signature is part of the key, so a call with the wrong one finds nothing, just as in a VM.
std::string keyOf(const std::string& className, const std::string& method, const std::string& signature) {
    return className + "." + method + signature;
}

std::map<std::string, StandIn>& standIns() {
    // Made at first use and never destroyed, so it can still be asked while the program's other
    // static objects go.
    static auto& table = *new std::map<std::string, StandIn>{
        {"JniTool.getLocalMacAddress()Ljava/lang/String;", macAddress},
        {"GameActivity.pushMessage(Ljava/lang/String;II)V", pushMessage},
        {"pellan.removeNotification()V", removeNotification},
        {"GameActivity.openWebView(FFF)V", openWebView},
        {"GameActivity.removeWebView()V", removeWebView},
    };
    return table;
}

// Main thread only.
std::map<std::string, std::function<void(const Fields&)>>& handlers() {
    static auto& table = *new std::map<std::string, std::function<void(const Fields&)>>;
    return table;
}

Start& surfaceStart() {
    static auto& start = *new Start;
    return start;
}

}  // namespace

std::optional<std::string> call(const std::string& className, const std::string& method, const std::string& signature,
                                const std::vector<Argument>& arguments) {
    if (hasVm()) return callVm(className, method, signature, arguments);
    const auto found = standIns().find(keyOf(className, method, signature));
    if (found == standIns().end() || !found->second) {
        log("Java has no %s.%s%s", className.c_str(), method.c_str(), signature.c_str());
        return std::nullopt;
    }
    // A copy, because the function may call standIn and replace its own entry while it runs.
    const StandIn function = found->second;
    return function(arguments);
}

void standIn(const std::string& className, const std::string& method, const std::string& signature, StandIn function) {
    standIns()[keyOf(className, method, signature)] = std::move(function);
}

const std::vector<Notification>& notifications() {
    return pending;
}
const std::optional<WebView>& webView() {
    return openView;
}

void on(const std::string& exportName, std::function<void(const Fields&)> handler) {
    handlers()[exportName] = std::move(handler);
}

void receive(const std::string& exportName, const Fields& fields) {
    // Name and fields are copied, as the caller doesn't wait. The handler is looked up only on the
    // main thread, so one registered in the meantime still gets the call; without any, the call is
    // dropped.
    onMainThread([exportName, fields] {
        const auto found = handlers().find(exportName);
        if (found == handlers().end() || !found->second) return;
        const auto handler = found->second;  // outlives one that registers another
        handler(fields);
    });
}

void onSurface(Start start) {
    surfaceStart() = std::move(start);
}

bool surfaceReady(int width, int height, const std::string& folder) {
    // Test and set in one step: of two threads that come at once, only one starts the game.
    if (running.exchange(true)) return false;
    if (ENGINE_CHECK(surfaceStart(), "The game hasn't said how it starts")) surfaceStart()(width, height, folder);
    // Not before the start function has returned, that is, when the game has ended. From then on
    // isRunning answers false and another surface may start a game.
    running = false;
    return true;
}

bool isRunning() {
    return running;
}

}  // namespace engine::java
