#pragma once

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

    static Ref<ScrollView> create(Size viewSize, Ref<Node> content = nullptr);
    bool init() override { return init({}, nullptr); }
    virtual bool init(Size viewSize, Ref<Node> content);

    void setViewSize(Size size);
    Size viewSize() const { return _viewSize; }
    void setContent(Ref<Node> content);
    Node* content() const { return _content.get(); }
    // Of all that scrolls.
    void setScrollSize(Size size);
    Size scrollSize() const;
    virtual void setDirection(Direction direction) { _direction = direction; }
    Direction direction() const { return _direction; }
    // The delegate is an object that may go at any time.
    template <class T>
    void setDelegate(T* delegate) {
        _delegateOwner = delegate;
        _delegate = delegate;
    }

    // Position of the content. Exactly the value asked for.
    virtual void setOffset(Vec2 offset);
    void setOffset(Vec2 offset, float seconds);
    Vec2 offset() const;
    Vec2 lowestOffset() const;  // view size minus content size
    void stopScrolling();

    void setBouncing(bool bouncing) { _bouncing = bouncing; }
    void setTouchesOn(bool on) { _touchesOn = on; }      // takes no touches when off
    void setScrollingOn(bool on) { _scrollingOn = on; }  // taps on rows still work when off
    bool hasDragged() const { return _dragged; }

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
    virtual void offsetChanged();

private:
    void moveContent(Vec2 offset);
    void run(float seconds);
    void settle();
    Vec2 clamped(Vec2 offset) const;

    Ref<Node> _content;
    Size _viewSize;
    Weak<Object> _delegateOwner;
    ScrollDelegate* _delegate = nullptr;
    Direction _direction = Direction::both;
    Vec2 _speed;
    Vec2 _timedStart, _timedEnd;
    float _timedSeconds = 0, _timedElapsed = 0;
    int _finger = -1;
    bool _bouncing = true;
    bool _touchesOn = true;
    bool _scrollingOn = true;
    bool _dragged = false;
    bool _running = false;
};

}  // namespace engine
