#include "engine/scene/Sprite.h"

#include "engine/render/Renderer.h"

namespace engine {

Sprite::Sprite() {
    setAnchor({0.5f, 0.5f});
}

bool Sprite::init() {
    return true;
}

// Through the overridable steps, so that a subclass sees each way of making it.
bool Sprite::initWithFrame(Ref<SpriteFrame> frame) {
    if (!frame || !initWithTexture(frame->texture, frame->rect)) return false;
    setFrame(std::move(frame));
    return true;
}

bool Sprite::initWithTexture(Ref<Texture> texture, Rect pixels) {
    if (!texture || !init()) return false;
    setFrame(SpriteFrame::create(std::move(texture), pixels));
    return true;
}

bool Sprite::initWithFile(const std::string& file) {
    const auto texture = TextureCache::load(file);
    return texture && initWithTexture(texture, {0, 0, texture->size().width, texture->size().height});
}

bool Sprite::initWithFrameName(const std::string& name) {
    return initWithFrame(FrameCache::find(name));
}

Ref<Sprite> Sprite::fromFile(const std::string& file) {
    auto sprite = make<Sprite>();
    return sprite->initWithFile(file) ? sprite : nullptr;
}

Ref<Sprite> Sprite::fromFrameName(const std::string& name) {
    return fromFrame(FrameCache::find(name));
}

Ref<Sprite> Sprite::fromFrame(Ref<SpriteFrame> frame) {
    auto sprite = make<Sprite>();
    return sprite->initWithFrame(std::move(frame)) ? sprite : nullptr;
}

Ref<Sprite> Sprite::fromTexture(Ref<Texture> texture) {
    return texture ? fromFrame(SpriteFrame::create(std::move(texture))) : nullptr;
}

Ref<Sprite> Sprite::fromTexture(Ref<Texture> texture, Rect pixels) {
    auto sprite = make<Sprite>();
    return sprite->initWithTexture(std::move(texture), pixels) ? sprite : nullptr;
}

void Sprite::setFrame(Ref<SpriteFrame> frame) {
    if (!frame) return;
    _frame = std::move(frame);
    setContentSize(_frame->size);
}

void Sprite::setFrameName(const std::string& name) {
    setFrame(FrameCache::find(name));
}

void Sprite::setTexture(Ref<Texture> texture) {
    setFrame(SpriteFrame::create(std::move(texture)));
}

void Sprite::setTextureRect(Rect pixels) {
    if (_frame)
        setFrame(SpriteFrame::create(_frame->texture, pixels));
    else
        setContentSize({pixels.width, pixels.height});
}

void Sprite::draw(Renderer& renderer, const Transform& toWorld) {
    if (!_frame) return;
    const Size size = contentSize();
    renderer.picture(*_frame, {0, 0, size.width, size.height}, toWorld,
                     {color(), opacity(), _blend, _grey, _flipX, _flipY});
}

}  // namespace engine
