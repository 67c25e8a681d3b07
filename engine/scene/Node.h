#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Callback.h"
#include "engine/base/Geometry.h"
#include "engine/base/Scheduler.h"
#include "engine/scene/Touch.h"

namespace engine {

class Action;
class Binder;
class LayoutValue;
class Renderer;

// What the screen is made of. Cheap, and works without window, scene or drawing context.
class Node : public Object, public TouchHandler {
public:
    static constexpr int noTag = -1;

    Node();
    ~Node() override;
    static Ref<Node> create() { return make<Node>(); }

    // ---- Place and look. Angles are degrees clockwise.
    virtual void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition({x, y}); }
    void setX(float x) { setPosition({x, _position.y}); }
    void setY(float y) { setPosition({_position.x, y}); }
    Vec2 position() const { return _position; }
    void setAnchor(Vec2 anchor);  // parts of the content size
    Vec2 anchor() const { return _anchor; }
    // The position is then the lower left corner; scaling and turning still happen around the anchor.
    void setIgnoreAnchor(bool ignore);
    bool ignoresAnchor() const { return _ignoreAnchor; }
    virtual void setContentSize(Size size);
    virtual Size contentSize() const { return _contentSize; }
    virtual void setScale(float x, float y);
    void setScale(float scale) { setScale(scale, scale); }
    float scaleX() const { return _scaleX; }
    float scaleY() const { return _scaleY; }
    virtual void setRotation(float degrees);
    float rotation() const { return _rotation; }
    virtual void setVisible(bool visible);
    bool isVisible() const { return _visible; }
    // What a sequence's visibility key calls: never overridden.
    void setVisibleFlag(bool visible) { _visible = visible; }
    bool isVisibleWithAncestors() const;
    virtual void setOpacity(std::uint8_t opacity);
    std::uint8_t opacity() const { return _opacity; }
    // How much of the whole subtree shows, 0 to 1, whatever joins it. Leaves each node's own opacity alone.
    void setFade(float part) { _fade = part; }
    float fade() const { return _fade; }
    virtual void setColor(Color color);
    Color color() const { return _color; }

    void setTag(int tag) { _tag = tag; }
    int tag() const { return _tag; }
    void setUserObject(Ref<Object> object) { _userObject = std::move(object); }
    const Ref<Object>& userObject() const { return _userObject; }

    // ---- Tree. Children stand in drawing order: by z, then in the order of adding.
    static constexpr int keep = -2147483647;  // as z or tag: the child's own
    void add(Ref<Node> child) { add(std::move(child), keep, keep); }
    void add(Ref<Node> child, int z) { add(std::move(child), z, keep); }
    virtual void add(Ref<Node> child, int z, int tag);
    // With clean-up all actions and timers of the subtree end for good, else they go on when it is back on the stage.
    virtual void remove(Node* child, bool cleanUp = true);
    void removeFromParent(bool cleanUp = true);
    virtual void removeAll(bool cleanUp = true);
    void setZ(int z);  // counts as added last among its equals
    int z() const { return _z; }

    Node* parent() const { return _parent; }
    const std::vector<Ref<Node>>& children() const { return _children; }
    Node* childByTag(int tag) const;
    Node* childAt(std::size_t index) const { return index < _children.size() ? _children[index].get() : nullptr; }
    int indexOf(const Node* child) const;  // -1: none
    template <class T>
    T* childAs(std::size_t index) const {
        return dynamic_cast<T*>(childAt(index));
    }

    // ---- On and off the stage. Code after the base call sees children, timers and touches at work. A node that was
    // taken out has no parent any more when it leaves. Inside these steps a node may add and remove children and
    // itself; its own next step then comes after the present one.
    virtual void onEnter();
    virtual void onExit();
    bool isOnStage() const { return _onStage; }

    // ---- Timers of this node; they wait while it is off the stage.
    //     schedule(&Clock::tick, 1.0f);
    template <class T>
    void schedule(void (T::*method)(float), float interval = 0) {
        timers().schedule({static_cast<T*>(this), method}, interval);
    }
    template <class T>
    void schedule(void (T::*method)(float), float interval, int repeats, float delay) {
        timers().schedule({static_cast<T*>(this), method}, interval, repeats, delay);
    }
    template <class T>
    void scheduleOnce(void (T::*method)(float), float delay) {
        schedule(method, 0, 0, delay);
    }
    template <class T>
    void unschedule(void (T::*method)(float)) {
        if (_hasTimers) timers().unschedule({static_cast<T*>(this), method});
    }
    void unscheduleAll();

    // ---- Actions
    Action* run(Ref<Action> action);
    void stop(const Action* action);  // nothing happens when it has ended already
    void stopActions();
    void pauseActions();   // and timers, until the node enters again
    void resumeActions();  // those of a node off the stage still wait for it
    bool isRunningActions() const;

    // ---- Points and boxes
    const Transform& toParent() const;
    Transform toWorld() const;
    Vec2 nodeToWorld(Vec2 point) const { return toWorld().apply(point); }
    Vec2 worldToNode(Vec2 point) const { return toWorld().inverse().apply(point); }
    Rect boundingBox() const;  // in the parent's space
    Rect worldBox() const;
    // Whether a point of the world lies on the content size, edges included; never when the node is scaled to nothing.
    bool covers(Vec2 world) const;

    // ---- Drawing
    // The subtree; overridden by what clips or redirects it.
    virtual void visit(Renderer& renderer, const Transform& parentToWorld);
    // This node alone, between its children with negative z and the others.
    virtual void draw(Renderer& renderer, const Transform& toWorld);

    // ---- Layout files
    // Names members and handlers: called once, before the file's nodes are offered.
    virtual void bind(Binder&) {}
    // A property that this class takes over; false leaves it to its kind.
    virtual bool takeProperty(std::string_view name, const LayoutValue& value);
    // The whole file is read and bound.
    virtual void onLoaded() {}
    // The member name in the layout file and the custom class; tests and tools find nodes by them.
    void setName(std::string name) { _name = std::move(name); }
    const std::string& name() const { return _name; }
    void setClassName(std::string name) { _className = std::move(name); }
    const std::string& className() const { return _className; }

protected:
    // Something that the transform is made of has changed.
    void markMoved() { _transformDirty = true; }

private:
    // The timers of this node, which may have some from here on; paused while it is off the stage.
    Scheduler& timers();
    void place(Ref<Node> child);
    void left(bool cleanUp);
    void settle();
    void settleChildren();
    void cleanUp();

    Vec2 _position;
    Vec2 _anchor;
    Size _contentSize;
    float _scaleX = 1;
    float _scaleY = 1;
    float _rotation = 0;
    float _fade = 1;
    int _z = 0;
    int _tag = noTag;
    Color _color;
    std::uint8_t _opacity = 255;
    bool _visible = true;
    bool _ignoreAnchor = false;
    bool _onStage = false;
    bool _stepping = false;    // inside onEnter or onExit
    bool _held = false;        // by pauseActions
    bool _hasTimers = false;   // perhaps; spares most nodes a search
    bool _hasActions = false;  // likewise
    mutable bool _transformDirty = true;
    mutable Transform _toParent;
    Node* _parent = nullptr;  // a parent clears it when it goes
    std::vector<Ref<Node>> _children;
    Ref<Object> _userObject;
    std::string _name;
    std::string _className;
};

}  // namespace engine
