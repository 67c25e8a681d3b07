#include <algorithm>
#include <utility>

#include "engine/render/Pages.h"

namespace engine {

Texture::Texture(Size size) : _size(size), _slot(std::make_unique<Slot>()) {}

Texture::~Texture() {
    TextureAccess::giveBack(*this);
}

Ref<Texture> Texture::fromSource(Source source) {
    Image image = source();
    if (!image) return nullptr;
    auto texture = make<Texture>(Size{static_cast<float>(image.width), static_cast<float>(image.height)});
    texture->_slot->source = std::move(source);
    // Without a drawing context the size is all that anybody asks for.
    if (TextureAccess::pages().isReady()) texture->_slot->waiting = std::move(image);
    return texture;
}

Ref<Texture> Texture::fromImage(Image image) {
    if (!image) return nullptr;
    return fromSource([image = std::move(image)] { return image; });
}

Ref<Texture> Texture::fromBytes(std::string bytes) {
    return fromSource([bytes = std::move(bytes)] { return Image::decode(bytes); });
}

Ref<Texture> Texture::forDrawing(int width, int height) {
    width = std::clamp(width, 1, 4096);
    height = std::clamp(height, 1, 4096);
    auto texture = make<Texture>(Size{static_cast<float>(width), static_cast<float>(height)});
    texture->_slot->forDrawing = true;
    return texture;
}

void Texture::setNearest(bool nearest) {
    if (_nearest == nearest) return;
    _nearest = nearest;
    const Slot& slot = *_slot;
    if (slot.forDrawing && slot.own && slot.generation == TextureAccess::pages().generation()) {
        TextureAccess::pages().changed = true;
        glBindTexture(GL_TEXTURE_2D, slot.own);  // keeps what was drawn into it
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, nearest ? GL_NEAREST : GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, nearest ? GL_NEAREST : GL_LINEAR);
        return;
    }
    TextureAccess::giveBack(*this);
}

bool Texture::isBlank() const {
    return _slot->forDrawing && !(_slot->drawn && _slot->generation == TextureAccess::pages().generation());
}

Pages& TextureAccess::pages() {
    static auto* pages = new Pages;  // textures in static places outlive everything else
    return *pages;
}

void TextureAccess::giveBack(Texture& texture) {
    Texture::Slot& slot = *texture._slot;
    if (slot.generation == pages().generation()) {
        if (slot.room.page) pages().giveBack(slot.room);
        if (slot.own) pages().giveBack(slot.own, slot.ownBytes);
    }
    slot.room = {};
    slot.own = 0;
    slot.generation = 0;
}

const PlacedTexture& TextureAccess::place(Texture& texture) {
    static const PlacedTexture none;
    Texture::Slot& slot = *texture._slot;
    Pages& all = pages();
    if (slot.generation == all.generation()) return slot.placed;
    if (!all.isReady()) return none;

    slot.generation = all.generation();
    slot.room = {};
    slot.own = 0;
    slot.drawn = false;
    slot.placed = {};
    const int width = static_cast<int>(texture._size.width), height = static_cast<int>(texture._size.height);
    const PixelRect whole{0, 0, width, height};
    PixelRect part = whole;
    slot.placed.opaque = false;
    if (slot.forDrawing) {
        slot.own = all.makeForDrawing(width, height, texture._nearest);
    } else {
        Image image = std::exchange(slot.waiting, {});
        if (!image && slot.source) image = slot.source();
        // A file that changed its size meanwhile would tear all frames that were cut from it.
        if (image.width != width || image.height != height) return slot.placed;
        part = inkedPart(image, whole);
        slot.placed.opaque = solidPart(image, whole) == whole;
        if (Pages::canShare(part, slot.placed.opaque)) slot.room = all.put(image, part, texture._nearest);
        if (!slot.room.page) slot.own = all.makeOwn(image, part, texture._nearest);
    }
    slot.placed.kept = part.toRect();
    const auto [x, y, keptWidth, keptHeight] = slot.placed.kept;
    if (Pages::Page* page = slot.room.page) {
        slot.placed.handle = page->handle;
        slot.placed.page = page;
        slot.placed.x = static_cast<float>(slot.room.place.x + 1) - x;
        slot.placed.y = static_cast<float>(slot.room.place.y + 1) - y;
        slot.placed.perPixelX = 1.0f / static_cast<float>(page->room.width());
        slot.placed.perPixelY = 1.0f / static_cast<float>(page->room.height());
    } else {
        slot.ownBytes = static_cast<std::size_t>(part.width) * part.height * 4;
        slot.placed.handle = slot.own;
        slot.placed.x = -x;
        slot.placed.y = -y;
        slot.placed.perPixelX = 1 / keptWidth;
        slot.placed.perPixelY = 1 / keptHeight;
    }
    return slot.placed;
}

void TextureAccess::findInk(SpriteFrame& frame) {
    const Image& image = frame.texture->_slot->waiting;
    if (!image) return;
    const Rect& rect = frame.rect;
    const PixelRect part{static_cast<int>(rect.x), static_cast<int>(rect.y),
                         static_cast<int>(frame.rotated ? rect.height : rect.width),
                         static_cast<int>(frame.rotated ? rect.width : rect.height)};
    // In the upright picture, from its top left.
    const auto upright = [&](const PixelRect& found) {
        const Rect inside = PixelRect{found.x - part.x, found.y - part.y, found.width, found.height}.toRect();
        return frame.rotated ? Rect{inside.y, rect.height - inside.right(), inside.height, inside.width} : inside;
    };
    frame.inked = upright(inkedPart(image, part));
    const Rect solid = upright(solidPart(image, part));
    // Smoothing lets what lies around shine in.
    if (solid.width > 0) frame.solid = {solid.x + 1, solid.y + 1, solid.width - 2, solid.height - 2};
}

// ---- Frames

Ref<SpriteFrame> SpriteFrame::create(Ref<Texture> texture) {
    if (!texture) return nullptr;
    const Size size = texture->size();
    return create(std::move(texture), {0, 0, size.width, size.height});
}

Ref<SpriteFrame> SpriteFrame::create(Ref<Texture> texture, Rect pixels) {
    if (!texture) return nullptr;
    auto frame = make<SpriteFrame>();
    frame->texture = std::move(texture);
    frame->rect = pixels;
    frame->size = {pixels.width, pixels.height};
    frame->inked = {0, 0, pixels.width, pixels.height};
    return frame;
}

Ref<SpriteFrame> SpriteFrame::fromFile(const std::string& file, Rect pixels) {
    return create(TextureCache::load(file), pixels);
}

}  // namespace engine
