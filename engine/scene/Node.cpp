#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/base/Log.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Action.h"
#include "engine/scene/Stage.h"

namespace engine {

Node::Node() = default;

Node::~Node() {
    if (_hasTimers) {
        Stage::get().scheduler().unscheduleAll(this);
        Stage::get().scheduler().resume(this);  // the next object at this address starts afresh
    }
    if (_hasActions) Stage::get().actions().forget(this);
    for (const auto& child : _children) child->_parent = nullptr;
    for (const auto& child : std::exchange(_children, {})) child->settle();
}

// ---- Place and look

void Node::setPosition(Vec2 position) {
    if (_position == position) return;
    _position = position;
    markMoved();
}

void Node::setAnchor(Vec2 anchor) {
    _anchor = anchor;
    markMoved();
}

void Node::setIgnoreAnchor(bool ignore) {
    _ignoreAnchor = ignore;
    markMoved();
}

void Node::setContentSize(Size size) {
    _contentSize = size;
    markMoved();
}

void Node::setScale(float x, float y) {
    _scaleX = x;
    _scaleY = y;
    markMoved();
}

void Node::setRotation(float degrees) {
    _rotation = degrees;
    markMoved();
}

void Node::setVisible(bool visible) {
    _visible = visible;
}

bool Node::isVisibleWithAncestors() const {
    for (const Node* node = this; node; node = node->_parent) {
        if (!node->_visible) return false;
    }
    return true;
}

void Node::setOpacity(std::uint8_t opacity) {
    _opacity = opacity;
}

void Node::setColor(Color color) {
    _color = color;
}

// ---- Tree

void Node::add(Ref<Node> child, int z, int tag) {
    if (!ENGINE_CHECK(child, "a child to add is missing")) return;
    const Ref<Node> self(this);
    const auto fits = [&] {
        const Node* node = this;
        while (node && node != child.get()) node = node->_parent;
        return ENGINE_CHECK(!node, "a node can't be added below itself");
    };
    if (!fits()) return;
    // The child's leaving step may put it elsewhere at once; this call came later and wins.
    for (int tries = 0; child->_parent && tries < 3; ++tries) child->removeFromParent(false);
    if (!ENGINE_CHECK(!child->_parent, "a child to add doesn't leave its parent") || !fits()) return;

    if (z != keep) child->_z = z;
    if (tag != keep) child->_tag = tag;
    child->_parent = this;
    place(child);
    child->settle();
}

// The child comes last among those of its z.
void Node::place(Ref<Node> child) {
    auto at = _children.end();
    while (at != _children.begin() && (*(at - 1))->_z > child->_z) --at;
    _children.insert(at, std::move(child));
}

void Node::remove(Node* child, bool cleanUp) {
    if (!child || child->_parent != this) return;
    const auto found = _children.begin() + indexOf(child);
    const Ref<Node> gone = *found;
    _children.erase(found);
    gone->_parent = nullptr;
    gone->left(cleanUp);
}

void Node::removeFromParent(bool cleanUp) {
    if (_parent) Ref<Node>(_parent)->remove(this, cleanUp);
}

void Node::removeAll(bool cleanUp) {
    const auto gone = std::exchange(_children, {});
    for (const auto& child : gone) child->_parent = nullptr;
    for (const auto& child : gone) {
        // A sibling's leaving step may have found it a new place.
        if (!child->_parent) child->left(cleanUp);
    }
}

void Node::left(bool withCleanUp) {
    const Ref<Node> self(this);
    if (withCleanUp) cleanUp();
    settle();
}

void Node::setZ(int z) {
    _z = z;
    if (!_parent) return;
    auto& siblings = _parent->_children;
    const Ref<Node> self(this);
    siblings.erase(siblings.begin() + _parent->indexOf(this));
    _parent->place(self);
}

Node* Node::childByTag(int tag) const {
    for (const auto& child : _children) {
        if (child->_tag == tag) return child.get();
    }
    return nullptr;
}

int Node::indexOf(const Node* child) const {
    for (std::size_t i = 0; i < _children.size(); ++i) {
        if (_children[i].get() == child) return static_cast<int>(i);
    }
    return -1;
}

// ---- On and off the stage

// Brings a node in line with its place in the tree. While one of its steps runs, the call that started it goes on with
// the next one; so steps always come in pairs and never inside each other.
void Node::settle() {
    if (_stepping) return;
    const Ref<Node> self(this);
    _stepping = true;
    for (int steps = 0; _onStage != (_parent && _parent->_onStage); ++steps) {
        const bool before = _onStage;
        if (!ENGINE_CHECK(steps < 8, "a node enters and leaves without end")) break;
        before ? onExit() : onEnter();
        if (!ENGINE_CHECK(_onStage != before, "onEnter or onExit doesn't call the base class")) break;
    }
    _stepping = false;
}

void Node::onEnter() {
    _onStage = true;
    settleChildren();
    resumeActions();
}

void Node::onExit() {
    _onStage = false;
    if (_hasTimers) Stage::get().scheduler().pause(this);
    if (_hasActions) Stage::get().actions().pause(this);
    settleChildren();
}

// The children's steps may add and remove some, so this goes through a copy; a few need no memory for it.
void Node::settleChildren() {
    std::array<Ref<Node>, 16> few;
    if (_children.size() <= few.size()) {
        std::copy(_children.begin(), _children.end(), few.begin());
        for (const auto& child : few)
            if (child) child->settle();
        return;
    }
    const auto all = _children;
    for (const auto& child : all) child->settle();
}

// ---- Timers and actions

Scheduler& Node::timers() {
    Scheduler& scheduler = Stage::get().scheduler();
    if (!_onStage || _held) scheduler.pause(this);
    _hasTimers = true;
    return scheduler;
}

void Node::unscheduleAll() {
    if (_hasTimers) Stage::get().scheduler().unscheduleAll(this);
}

Action* Node::run(Ref<Action> action) {
    if (!ENGINE_CHECK(action, "an action to run is missing")) return nullptr;
    _hasActions = true;
    return Stage::get().actions().run(std::move(action), this, !_onStage || _held);
}

void Node::stop(const Action* action) {
    if (_hasActions) Stage::get().actions().stop(this, action);
}

void Node::stopActions() {
    if (_hasActions) Stage::get().actions().stopAll(this);
}

void Node::pauseActions() {
    _held = true;
    timers().pause(this);
    if (_hasActions) Stage::get().actions().pause(this);
}

void Node::resumeActions() {
    _held = false;
    if (!_onStage) return;
    if (_hasTimers) Stage::get().scheduler().resume(this);
    if (_hasActions) Stage::get().actions().resume(this);
}

bool Node::isRunningActions() const {
    return _hasActions && Stage::get().actions().isRunning(this);
}

void Node::cleanUp() {
    unscheduleAll();
    stopActions();
    // An action that is stopped may change the tree.
    for (std::size_t i = 0; i < _children.size(); ++i) Ref<Node>(_children[i])->cleanUp();
}

// ---- Points and boxes

const Transform& Node::toParent() const {
    if (!_transformDirty) return _toParent;
    float cosine = 1, sine = 0;
    if (_rotation != 0) {
        const float radians = _rotation * 3.14159265f / 180;
        cosine = std::cos(radians);
        sine = std::sin(radians);
    }
    Transform made{cosine * _scaleX, -sine * _scaleX, sine * _scaleY, cosine * _scaleY, _position.x, _position.y};
    if (_anchor != Vec2{}) {
        const Size size = contentSize();
        const Vec2 anchor{_anchor.x * size.width, _anchor.y * size.height};
        const Vec2 moved{made.a * anchor.x + made.c * anchor.y, made.b * anchor.x + made.d * anchor.y};
        made.tx -= moved.x;
        made.ty -= moved.y;
        if (_ignoreAnchor) {
            made.tx += anchor.x;
            made.ty += anchor.y;
        }
    }
    _toParent = made;
    _transformDirty = false;
    return _toParent;
}

Transform Node::toWorld() const {
    Transform world = toParent();
    for (const Node* node = _parent; node; node = node->_parent) world = node->toParent() * world;
    return world;
}

Rect Node::boundingBox() const {
    const Size size = contentSize();
    return toParent().apply(Rect{0, 0, size.width, size.height});
}

Rect Node::worldBox() const {
    const Size size = contentSize();
    return toWorld().apply(Rect{0, 0, size.width, size.height});
}

bool Node::covers(Vec2 world) const {
    const Transform place = toWorld();
    const Size size = contentSize();
    if (place.a * place.d - place.b * place.c == 0) return false;
    return Rect{0, 0, size.width, size.height}.contains(place.inverse().apply(world));
}

// ---- Drawing

void Node::visit(Renderer& renderer, const Transform& parentToWorld) {
    if (!_visible || _fade <= 0) return;
    const Transform toWorld = parentToWorld * toParent();
    const float around = renderer.fade();
    renderer.setFade(around * _fade);
    // By index, since a list may build its rows, and these change the tree, just before it is drawn.
    std::size_t next = 0;
    for (; next < _children.size() && _children[next]->_z < 0; ++next) {
        Ref<Node>(_children[next])->visit(renderer, toWorld);
    }
    draw(renderer, toWorld);
    for (; next < _children.size(); ++next) Ref<Node>(_children[next])->visit(renderer, toWorld);
    renderer.setFade(around);
}

void Node::draw(Renderer&, const Transform&) {}

bool Node::takeProperty(std::string_view, const LayoutValue&) {
    return false;
}

}  // namespace engine
