#include "engine/scene/OffscreenPicture.h"

#include "engine/base/Log.h"
#include "engine/render/Renderer.h"

namespace engine {

Ref<OffscreenPicture> OffscreenPicture::create(float width, float height) {
    const auto texture = Texture::forDrawing(static_cast<int>(width), static_cast<int>(height));
    auto picture = make<OffscreenPicture>();
    picture->_sprite = Sprite::fromTexture(texture);
    picture->add(picture->_sprite);
    return picture;
}

void OffscreenPicture::begin(Color4 clear) {
    if (_open) end();
    _clear = clear;
    _painted.clear();
    _open = true;
    Renderer::get().pushTarget(_sprite->texture(), clear);
}

void OffscreenPicture::paint(Node* node) {
    if (!node || !ENGINE_CHECK(_open, "off-screen picture painted before its begin")) return;
    // A tree that others own may hold this picture: only what nobody else keeps is kept.
    const bool owned = node->parent() || node->isOnStage();
    _painted.push_back({node, owned ? nullptr : Ref<Node>(node)});
    node->visit(Renderer::get(), {});
}

void OffscreenPicture::end() {
    if (!_open) return;
    _open = false;
    Renderer::get().popTarget();
}

void OffscreenPicture::visit(Renderer& renderer, const Transform& parentToWorld) {
    if (isVisible() && !_open && _sprite->texture()->isBlank()) {
        renderer.pushTarget(_sprite->texture(), _clear);
        for (const Painted& painted : _painted)
            if (const auto node = painted.node.lock()) node->visit(renderer, {});
        renderer.popTarget();
    }
    Node::visit(renderer, parentToWorld);
}

}  // namespace engine
