// What util::Tool builds on the screen.
#include <cmath>

#include "Classes/widgets/Common.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

// Draws a sprite many times around a circle, in one colour. The sprite itself stays as it is.
class StrokePainter : public Node {
public:
    StrokePainter(Sprite* sprite, float size, Color color, Vec2 center)
        : _sprite(sprite), _size(size), _color(color), _center(center) {}

    void visit(Renderer& renderer, const Transform& parentToWorld) override {
        constexpr int copies = 24;
        constexpr float turn = 2 * 3.14159265f / copies;
        const Ref<Sprite> sprite = _sprite.lock();
        if (!sprite) return;
        const Vec2 position = sprite->position(), anchor = sprite->anchor();
        const Color color = sprite->color();
        const Blend blend = sprite->blend();
        sprite->setColor(_color);
        sprite->setAnchor({0.5f, 0.5f});
        sprite->setBlend({});
        for (int i = 0; i < copies; ++i) {
            const float angle = turn * static_cast<float>(i);
            sprite->setPosition(_center + Vec2{std::sin(angle), std::cos(angle)} * _size);
            sprite->visit(renderer, parentToWorld);
        }
        sprite->setPosition(position);
        sprite->setColor(color);
        sprite->setBlend(blend);
        sprite->setAnchor(anchor);
    }

private:
    Weak<Sprite> _sprite;
    float _size;
    Color _color;
    Vec2 _center;
};

}  // namespace

namespace util {

Ref<Node> Tool::openCCB(const std::string& fileName) {
    return readLayout(fileName, GameSceneControl::screenClasses());
}

Ref<Node> Tool::openCCB(const std::string& fileName, const LayoutClasses& classes, Node* owner) {
    return readLayout(fileName, classes, owner);
}

Ref<OffscreenPicture> Tool::createStroke(Sprite* sprite, float size, Color color) {
    const Size inner = sprite->contentSize();
    const float width = inner.width + 2 * size, height = inner.height + 2 * size;
    const auto picture = OffscreenPicture::create(width, height);
    picture->begin({0, 0, 0, 0});
    picture->paint(make<StrokePainter>(sprite, size, color, Vec2{width / 2, height / 2}).get());
    picture->end();
    picture->setPosition(sprite->position());
    return picture;
}

}  // namespace util
