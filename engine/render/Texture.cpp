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
        if (slot.own)
            pages().giveBack(slot.own, static_cast<std::size_t>(texture._size.width * texture._size.height) * 4);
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
    if (slot.forDrawing) {
        slot.own = all.makeForDrawing(width, height, texture._nearest);
    } else {
        Image image = std::exchange(slot.waiting, {});
        if (!image && slot.source) image = slot.source();
        // A file that changed its size meanwhile would tear all frames that were cut from it.
        if (image.width != width || image.height != height) return slot.placed;
        if (Pages::isSmall(width, height)) slot.room = all.put(image, texture._nearest);
        if (!slot.room.page) slot.own = all.makeOwn(image, texture._nearest);
    }
    if (const Pages::Page* page = slot.room.page) {
        const float perPixel = 1.0f / static_cast<float>(page->room.side());
        slot.placed = {page->handle,  slot.room.place.x + 1.0f, slot.room.place.y + 1.0f, perPixel, perPixel,
                       slot.room.page};
    } else {
        slot.placed = {slot.own, 0, 0, 1 / texture._size.width, 1 / texture._size.height, nullptr};
    }
    return slot.placed;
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
    return frame;
}

Ref<SpriteFrame> SpriteFrame::fromFile(const std::string& file, Rect pixels) {
    return create(TextureCache::load(file), pixels);
}

}  // namespace engine
