#include "engine/scene/StretchedSprite.h"

namespace engine {

Ref<StretchedSprite> StretchedSprite::create(Ref<SpriteFrame> frame) {
    auto sprite = make<StretchedSprite>();
    if (frame) sprite->initWithFrame(std::move(frame));
    return sprite;
}

void StretchedSprite::stretch(Size size, std::optional<NineSlice::Insets> insets) {
    _slices = NineSlice::create(frame(), insets);
    setContentSize(size);
}

void StretchedSprite::setFrame(Ref<SpriteFrame> frame) {
    const Size size = contentSize();
    Sprite::setFrame(std::move(frame));
    if (!_slices) return;
    _slices->setFrame(this->frame());
    setContentSize(size);
}

void StretchedSprite::draw(Renderer& renderer, const Transform& toWorld) {
    if (!_slices) return Sprite::draw(renderer, toWorld);
    if (!frame()) return;
    _slices->setContentSize(contentSize());
    _slices->setColor(color());
    _slices->setOpacity(opacity());
    _slices->draw(renderer, toWorld);
}

}  // namespace engine
