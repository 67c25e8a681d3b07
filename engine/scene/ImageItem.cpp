#include "engine/scene/Menu.h"
#include "engine/scene/Sprite.h"

namespace engine {

Ref<ImageItem> ImageItem::create(Ref<Sprite> normal, Ref<Sprite> selected, Ref<Sprite> disabled, Handler handler) {
    auto item = make<ImageItem>();
    item->setNormal(std::move(normal));
    item->setSelected(std::move(selected));
    item->setDisabled(std::move(disabled));
    item->setHandler(std::move(handler));
    return item;
}

void ImageItem::setNormal(Ref<Sprite> sprite) {
    replace(_normal, std::move(sprite));
    if (_normal) setContentSize(_normal->contentSize());
}

void ImageItem::setSelected(Ref<Sprite> sprite) {
    replace(_pressed, std::move(sprite));
}

void ImageItem::setDisabled(Ref<Sprite> sprite) {
    replace(_disabled, std::move(sprite));
}

void ImageItem::replace(Ref<Sprite>& slot, Ref<Sprite> sprite) {
    if (slot == sprite) return;
    remove(slot.get());
    slot = sprite;
    if (sprite) {
        sprite->setAnchor({0, 0});
        sprite->setPosition(0, 0);
        if (opacity() != 255) sprite->setOpacity(opacity());
        if (color() != Color{}) sprite->setColor(color());
        add(sprite);
    }
    showState();
}

void ImageItem::setNormalFrame(Ref<SpriteFrame> frame) {
    replaceFrame(_normal, std::move(frame));
    if (_normal) setContentSize(_normal->contentSize());
}

void ImageItem::setSelectedFrame(Ref<SpriteFrame> frame) {
    replaceFrame(_pressed, std::move(frame));
}

void ImageItem::setDisabledFrame(Ref<SpriteFrame> frame) {
    replaceFrame(_disabled, std::move(frame));
}

void ImageItem::replaceFrame(Ref<Sprite>& slot, Ref<SpriteFrame> frame) {
    if (!frame) return;
    if (slot) {
        slot->setFrame(std::move(frame));
    } else {
        replace(slot, Sprite::fromFrame(std::move(frame)));
    }
}

void ImageItem::setEnabled(bool enabled) {
    MenuItem::setEnabled(enabled);
    showState();
}

void ImageItem::select() {
    MenuItem::select();
    showState();
}

void ImageItem::unselect() {
    MenuItem::unselect();
    showState();
}

void ImageItem::showState() {
    const Sprite* shown = _normal.get();
    if (isSelected() && _pressed) shown = _pressed.get();
    if (!isEnabled() && _disabled) shown = _disabled.get();
    for (const auto& sprite : {_normal, _pressed, _disabled}) {
        if (sprite) sprite->setVisible(sprite == shown);
    }
}

void ImageItem::setOpacity(std::uint8_t opacity) {
    MenuItem::setOpacity(opacity);
    for (const auto& sprite : {_normal, _pressed, _disabled}) {
        if (sprite) sprite->setOpacity(opacity);
    }
}

void ImageItem::setColor(Color color) {
    MenuItem::setColor(color);
    for (const auto& sprite : {_normal, _pressed, _disabled}) {
        if (sprite) sprite->setColor(color);
    }
}

}  // namespace engine
