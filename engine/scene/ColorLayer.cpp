#include "engine/render/Renderer.h"
#include "engine/scene/Layer.h"

namespace engine {

Ref<ColorLayer> ColorLayer::create(Color4 color, Size size) {
    auto layer = create(color);
    if (layer) layer->setContentSize(size);
    return layer;
}

bool ColorLayer::init(Color4 color) {
    if (!Layer::init()) return false;
    setColor({color.r, color.g, color.b});
    setOpacity(color.a);
    return true;
}

void ColorLayer::draw(Renderer& renderer, const Transform& toWorld) {
    const Size size = contentSize();
    if (size.width == 0 || size.height == 0) return;
    const Color shown = color();
    renderer.fill({0, 0, size.width, size.height}, toWorld, {shown.r, shown.g, shown.b, opacity()}, _blend);
}

}  // namespace engine
