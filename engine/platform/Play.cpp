#include "engine/platform/Play.h"

#include <cxxabi.h>

#include <charconv>
#include <chrono>
#include <thread>

#include "engine/base/Clock.h"
#include "engine/base/Http.h"
#include "engine/base/Log.h"
#include "engine/platform/Application.h"
#include "engine/render/Renderer.h"
#include "engine/scene/ControlButton.h"
#include "engine/scene/EditBox.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

constexpr int finger = 0;

void frame(bool drawn) {
    // A server needs real time: while an answer is awaited, the game's time runs no faster.
    if (Http::isWaiting()) std::this_thread::sleep_for(std::chrono::duration<float>(Stage::frameInterval));
    Clock::advance(Stage::frameInterval);
    if (drawn && Window::isOpen())
        Window::step(Stage::frameInterval);
    else
        Stage::get().update(Stage::frameInterval);
}

// ---- Paths

// One part of a path: a class or member name, or a quoted text, with a number when it isn't the first of its kind.
struct Part {
    std::string name;
    bool isText = false;
    int number = 0;  // 0: any
};

std::vector<Part> partsOf(const std::string& path) {
    std::vector<Part> parts;
    for (std::size_t at = 0; (at = path.find_first_not_of(' ', at)) != path.npos;) {
        Part part;
        part.isText = path[at] == '"';
        const std::size_t begin = part.isText ? at + 1 : at;
        std::size_t end = std::min(path.find_first_of(part.isText ? "\"" : " [", begin), path.size());
        part.name = path.substr(begin, end - begin);
        if (part.isText && end < path.size()) ++end;
        if (end < path.size() && path[end] == '[') {
            std::from_chars(&path[end] + 1, path.data() + path.size(), part.number);
            end = std::min(path.find(']', end), path.size() - 1) + 1;
        }
        parts.push_back(std::move(part));
        at = end;
    }
    return parts;
}

std::optional<std::string> ownText(const Node& node) {
    if (const auto* label = dynamic_cast<const Label*>(&node)) return label->text();
    if (const auto* label = dynamic_cast<const BitmapLabel*>(&node)) return label->text();
    if (const auto* label = dynamic_cast<const DigitLabel*>(&node)) return label->text();
    if (const auto* box = dynamic_cast<const EditBox*>(&node)) return box->shownText();
    return std::nullopt;
}

std::string kindOf(const Node& node) {
    if (!node.className().empty()) return node.className();
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, &status), std::free);
    const std::string whole = status == 0 ? name.get() : "Node";
    return whole.substr(whole.rfind(':') + 1);  // without namespaces
}

bool fits(const Node& node, const Part& part) {
    if (part.isText) return ownText(node) == part.name;
    return node.name() == part.name || kindOf(node) == part.name;
}

// Depth first, in drawing order. What a later part doesn't fit under is passed over.
Node* findUnder(const Node& node, const std::vector<Part>& parts, std::size_t next, int& seen) {
    for (const auto& child : node.children()) {
        if (fits(*child, parts[next]) && (++seen == parts[next].number || parts[next].number == 0)) {
            if (next + 1 == parts.size()) return child.get();
            int inner = 0;
            if (Node* found = findUnder(*child, parts, next + 1, inner)) return found;
        }
        if (Node* found = findUnder(*child, parts, next, seen)) return found;
    }
    return nullptr;
}

std::string textUnder(const Node& node) {
    if (const auto own = ownText(node)) return *own;
    if (const auto* button = dynamic_cast<const ControlButton*>(&node)) {
        const Label* title = button->titleLabel(button->state());
        if (!title) title = button->titleLabel(ControlButton::normal);
        return title ? title->text() : "";
    }
    for (const auto& child : node.children())
        if (auto text = textUnder(*child); !text.empty()) return text;
    return {};
}

void describeNode(const Node& node, int depth, std::string& lines) {
    const Rect box = node.worldBox();
    lines += std::string(static_cast<std::size_t>(depth) * 2, ' ') + kindOf(node);
    if (!node.name().empty()) lines += " " + node.name();
    if (const auto text = ownText(node)) lines += " \"" + *text + "\"";
    lines +=
        format("  %.0f %.0f, %.0f x %.0f%s\n", box.x, box.y, box.width, box.height, node.isVisible() ? "" : ", hidden");
    if (!node.isVisible()) return;
    for (const auto& child : node.children()) describeNode(*child, depth + 1, lines);
}

}  // namespace

void Play::run(float seconds) {
    // Only the last frame is looked at, so only that one is drawn.
    const int frames = std::max(1, static_cast<int>(std::lround(seconds / Stage::frameInterval)));
    for (int i = 1; i <= frames; ++i) frame(i == frames);
}

bool Play::until(const std::function<bool()>& condition, float seconds) {
    for (float passed = 0; !condition(); passed += Stage::frameInterval) {
        if (passed > seconds) return false;
        frame(false);
        // What other threads and servers answer takes real time.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    frame(true);
    return true;
}

void Play::leave(float seconds) {
    Window::setBackground(true);
    Clock::advance(seconds);
    Window::step(seconds);  // nothing may take notice
    Window::setBackground(false);
    run(0);
}

void Play::jumpTo(int secondOfDay, int day) {
    constexpr int wholeDay = 24 * 3600, longest = 8 * 366;  // to the next 29 February
    Clock::advance((secondOfDay - Clock::local().secondOfDay() + wholeDay) % wholeDay);
    for (int i = 0; day != 0 && Clock::local().date % 10000 != day && i < longest; ++i) Clock::advance(wholeDay);
}

void Play::tap(Vec2 point) {
    Stage::get().touches().began(finger, point);
    frame(false);
    Stage::get().touches().ended(finger, point);
    run(0);
}

void Play::drag(Vec2 from, Vec2 to, float seconds) {
    const int steps = std::max(2, static_cast<int>(std::lround(seconds / Stage::frameInterval)));
    Stage::get().touches().began(finger, from);
    for (int i = 1; i <= steps; ++i) {
        Stage::get().touches().moved(finger, from + (to - from) * (static_cast<float>(i) / static_cast<float>(steps)));
        frame(false);
    }
    Stage::get().touches().ended(finger, to);
    run(0);
}

void Play::type(const std::string& text) {
    if (const Ref<EditBox> box(EditBox::current()); box) box->type(text);
    run(0);
}

Node* Play::find(const std::string& path) {
    const Scene* scene = Stage::get().runningScene();
    const auto parts = partsOf(path);
    int seen = 0;
    return scene && !parts.empty() ? findUnder(*scene, parts, 0, seen) : nullptr;
}

std::string Play::text(const std::string& path) {
    const Node* node = find(path);
    return node ? textUnder(*node) : "";
}

Vec2 Play::middleOf(const Node& node) {
    const Rect box = node.worldBox();
    return {box.x + box.width / 2, box.y + box.height / 2};
}

bool Play::tap(const std::string& path) {
    const Node* node = find(path);
    if (!node || !node->isVisibleWithAncestors()) return false;
    tap(middleOf(*node));
    return true;
}

bool Play::screenshot(const std::string& file) {
    run(0);
    return Renderer::get().readScreen().writePng(file);
}

std::string Play::describe() {
    std::string lines;
    if (const Scene* scene = Stage::get().runningScene()) describeNode(*scene, 0, lines);
    return lines;
}

}  // namespace engine
