#pragma once

#include "engine/render/Blend.h"
#include "engine/scene/Node.h"

namespace engine {

// As large as the window, scales from its middle, stands by its lower left corner.
class Layer : public Node {
public:
    static Ref<Layer> create() { return createWithInit<Layer>(); }
    virtual bool init();

    // Registers through registerTouch() while the layer is on the stage.
    void setTouchEnabled(bool enabled);
    bool isTouchEnabled() const { return _touchEnabled; }
    // Holds at once, also while registered.
    void setTouchPriority(int priority, bool swallows);
    void setTouchPriority(int priority) { setTouchPriority(priority, _swallows); }
    int touchPriority() const { return _touchPriority; }

    void onEnter() override;
    void onExit() override;

protected:
    virtual void registerTouch();

private:
    int _touchPriority = 0;
    bool _swallows = false;
    bool _touchEnabled = false;
};

// A filled rectangle.
class ColorLayer : public Layer {
public:
    static Ref<ColorLayer> create(Color4 color = {0, 0, 0, 0}) { return createWithInit<ColorLayer>(color); }
    static Ref<ColorLayer> create(Color4 color, Size size);
    bool init() override { return init(Color4{0, 0, 0, 0}); }
    virtual bool init(Color4 color);
    void setBlend(Blend blend) { _blend = blend; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    Blend _blend;
};

class Scene : public Node {
public:
    static Ref<Scene> create() { return createWithInit<Scene>(); }
    virtual bool init();
};

}  // namespace engine
