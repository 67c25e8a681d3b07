#include "engine/render/Renderer.h"
#include "engine/scene/Sprite.h"

namespace engine {

Ref<ProgressBar> ProgressBar::create(Sprite* picture) {
    auto bar = make<ProgressBar>();
    bar->setAnchor({0.5f, 0.5f});
    bar->setSprite(picture);
    return bar;
}

Ref<ProgressBar> ProgressBar::inPlaceOf(Sprite* picture) {
    const auto bar = create(picture);
    if (!picture->parent()) return bar;
    bar->setPosition(picture->position());
    bar->setScale(picture->scaleX(), picture->scaleY());
    picture->parent()->add(bar, picture->z());
    picture->setVisible(false);
    return bar;
}

void ProgressBar::setPercent(float percent) {
    _percent = percent > 0 ? std::min(percent, 100.0f) : 0;
}

void ProgressBar::setSprite(Sprite* picture) {
    _picture = Ref<Sprite>(picture);
    if (picture) setContentSize(picture->contentSize());
}

void ProgressBar::draw(Renderer& renderer, const Transform& toWorld) {
    if (!_picture || !_picture->frame() || _percent <= 0) return;
    const SpriteFrame& frame = *_picture->frame();

    // What is shown along one side: all of it where nothing grows.
    const float full = _percent / 100;
    const auto shown = [full](float rate, float midpoint) {
        const float length = std::clamp(1 - rate * (1 - full), 0.0f, 1.0f);
        return std::pair(midpoint * (1 - length), length);
    };
    const auto [x, width] = shown(_rate.x, _midpoint.x);
    const auto [y, height] = shown(_rate.y, _midpoint.y);

    const Size size = contentSize();
    const bool flipX = _picture->isFlippedX(), flipY = _picture->isFlippedY();
    const float left = flipX ? 1 - x - width : x, top = flipY ? y : 1 - y - height;
    const auto tinted = [](int a, int b) { return static_cast<std::uint8_t>(a * b / 255); };
    const Color own = color(), below = _picture->color();
    renderer.part(
        frame, {left * frame.size.width, top * frame.size.height, width * frame.size.width, height * frame.size.height},
        {x * size.width, y * size.height, width * size.width, height * size.height}, toWorld,
        {{tinted(own.r, below.r), tinted(own.g, below.g), tinted(own.b, below.b)},
         tinted(opacity(), _picture->opacity()),
         _picture->blend(),
         _picture->isGrey(),
         flipX,
         flipY});
}

}  // namespace engine
