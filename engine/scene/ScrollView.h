#pragma once

#include <optional>

#include "engine/scene/Layer.h"

namespace engine {

class ScrollView;

class ScrollDelegate {
public:
    virtual void scrolled(ScrollView*) {}
    virtual void zoomed(ScrollView*) {}

protected:
    ~ScrollDelegate() = default;
};

// A window on a larger content, dragged by the finger. Children that are added go into the content.
class ScrollView : public Layer {
public:
    enum class Direction { horizontal, vertical, both };

    static Ref<ScrollView> create(Size viewSize = {}, Ref<Node> content = nullptr);
    bool init() override { return init({}, nullptr); }
    virtual bool init(Size viewSize, Ref<Node> content);

    // The view's size is the node's own content size.
    void setViewSize(Size size) { setContentSize(size); }
    Size viewSize() const { return contentSize(); }
    void setContentSize(Size size) override;
    void setContent(Ref<Node> content);
    Node* content() const;
    // Of all that scrolls.
    void setScrollSize(Size size);
    Size scrollSize() const;
    virtual void setDirection(Direction direction) { _direction = direction; }  // of dragging
    Direction direction() const { return _direction; }
    // The delegate is an object that may go at any time.
    template <class T>
    void setDelegate(T* delegate) {
        _delegateOwner = delegate;
        _delegate = delegate;
    }
    void setDelegate(std::nullptr_t) { _delegateOwner = nullptr; }

    // Position of the content. Exactly the value asked for, at once or at the end of so many seconds.
    virtual void setOffset(Vec2 offset);
    void setOffset(Vec2 offset, float seconds);
    Vec2 offset() const;
    Vec2 lowestOffset() const;  // view size minus content size
    void stopScrolling();
    bool isScrolling() const { return _motion != Motion::none; }

    void setBouncing(bool bouncing) { _bouncing = bouncing; }
    void setTouchesOn(bool on) { _touchesOn = on; }      // takes no touches when off
    void setScrollingOn(bool on) { _scrollingOn = on; }  // taps on rows still work when off
    bool hasDragged() const { return _dragged; }
    bool isHeld() const { return _finger.has_value(); }

    using Node::add;
    void add(Ref<Node> child, int z, int tag) override;
    void remove(Node* child, bool cleanUp = true) override;
    void removeAll(bool cleanUp = true) override;
    void onEnter() override;
    void onExit() override;
    void visit(Renderer& renderer, const Transform& parentToWorld) override;

    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;

protected:
    bool isInView(const Touch& touch) const;
    // The content has moved, or the view's size has changed.
    virtual void offsetChanged() {}
    // Brings content and its size up to date before somebody asks for them.
    virtual void prepare() const {}
    void tellScrolled();
    // Leaves the content where it is, whatever moves it.
    void halt() { begin(Motion::none); }
    // The finger that this view has claimed.
    bool follows(const Touch& touch) const { return _finger == touch.id; }
    // The nearest place where a drag may leave the content; ways in which it doesn't scroll stay as they are.
    Vec2 restFor(Vec2 offset) const;

private:
    enum class Motion { none, dragged, free, timed };  // free: runs out and comes to rest inside its bounds

    void begin(Motion motion);
    void moveContent(Vec2 offset);
    void drag(const Touch& touch);
    void tick(float seconds);
    void runOut(float seconds);
    void release(bool withSpeed);

    Ref<Node> _content;
    Weak<Object> _delegateOwner;
    ScrollDelegate* _delegate = nullptr;
    Direction _direction = Direction::both;
    Motion _motion = Motion::none;
    Vec2 _speed;           // points a second
    Vec2 _movedSinceTick;  // by the finger
    Vec2 _timedStart, _timedEnd;
    float _timedSeconds = 0, _timedElapsed = 0;
    std::optional<int> _finger;
    Vec2 _fingerStart, _fingerLast;  // world points
    bool _bouncing = true;
    bool _touchesOn = true;
    bool _scrollingOn = true;
    bool _dragged = false;
    bool _caught = false;            // the finger has stopped a free motion
    bool _timedUnderFinger = false;  // code has taken over from this touch
    bool _telling = false;
};

}  // namespace engine
