#pragma once

#include <optional>

#include "engine/render/Blend.h"
#include "engine/render/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

// One picture. Made again in place it keeps its place in the tree, position, scale, visibility and blending.
class Sprite : public Node {
public:
    static Ref<Sprite> create() { return createWithInit<Sprite>(); }
    // These give null when there is no such picture.
    static Ref<Sprite> fromFile(const std::string& file);
    static Ref<Sprite> fromFrameName(const std::string& name);
    static Ref<Sprite> fromFrame(Ref<SpriteFrame> frame);
    static Ref<Sprite> fromTexture(Ref<Texture> texture);
    static Ref<Sprite> fromTexture(Ref<Texture> texture, Rect pixels);

    Sprite();
    virtual bool init();
    virtual bool initWithFrame(Ref<SpriteFrame> frame);
    virtual bool initWithTexture(Ref<Texture> texture, Rect pixels);
    bool initWithFile(const std::string& file);
    bool initWithFrameName(const std::string& name);

    virtual void setFrame(Ref<SpriteFrame> frame);  // null keeps the old picture
    void setFrameName(const std::string& name);     // an unknown name too
    const Ref<SpriteFrame>& frame() const { return _frame; }
    Texture* texture() const { return _frame ? _frame->texture.get() : nullptr; }
    void setTexture(Ref<Texture> texture);  // the whole of it
    void setTextureRect(Rect pixels);       // the content size follows
    void setFlipX(bool flip) { _flipX = flip; }
    void setFlipY(bool flip) { _flipY = flip; }
    bool isFlippedX() const { return _flipX; }
    bool isFlippedY() const { return _flipY; }
    void setBlend(Blend blend) { _blend = blend; }
    Blend blend() const { return _blend; }
    void setGrey(bool grey) { _grey = grey; }
    bool isGrey() const { return _grey; }

    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    Ref<SpriteFrame> _frame;
    Blend _blend;
    bool _flipX = false;
    bool _flipY = false;
    bool _grey = false;
};

// Stretches its middle and keeps its borders.
class NineSlice : public Node {
public:
    struct Insets {
        float left = 0, top = 0, right = 0, bottom = 0;
        bool operator==(const Insets&) const = default;
    };
    // Without insets each border is a third.
    static Ref<NineSlice> create(Ref<SpriteFrame> frame = nullptr, std::optional<Insets> insets = {});
    static Ref<NineSlice> create(const std::string& frameName, std::optional<Insets> insets = {});

    void setFrame(Ref<SpriteFrame> frame);
    void setInsets(std::optional<Insets> insets);
    void setWidth(float width) { setContentSize({width, contentSize().height}); }
    void setHeight(float height) { setContentSize({contentSize().width, height}); }
    void draw(Renderer& renderer, const Transform& toWorld) override;

    NineSlice();

private:
    Ref<SpriteFrame> _frame;
    std::optional<Insets> _insets;
};

// Shows a part of a sprite's picture. The sprite itself stays where it is, and may be hidden there.
class ProgressBar : public Node {
public:
    static Ref<ProgressBar> create(Sprite* picture);
    // Stands where the layout has the full picture, and hides that.
    static Ref<ProgressBar> inPlaceOf(Sprite* picture);

    void setPercent(float percent);  // kept in 0 to 100
    float percent() const { return _percent; }
    // Where filling begins and which ways it grows, in parts of the picture. Normally from the left to the right.
    void setMidpoint(Vec2 midpoint) { _midpoint = midpoint; }
    void setChangeRate(Vec2 rate) { _rate = rate; }
    void setSprite(Sprite* picture);
    Sprite* sprite() const { return _picture.get(); }
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    Ref<Sprite> _picture;
    float _percent = 0;
    Vec2 _midpoint{0, 0};
    Vec2 _rate{1, 0};
};

}  // namespace engine
