#include "engine/render/Renderer.h"
#include "engine/scene/Sprite.h"

namespace engine {

NineSlice::NineSlice() {
    setAnchor({0.5f, 0.5f});
}

Ref<NineSlice> NineSlice::create(Ref<SpriteFrame> frame, std::optional<Insets> insets) {
    auto made = make<NineSlice>();
    made->setFrame(std::move(frame));
    made->setInsets(insets);
    return made;
}

Ref<NineSlice> NineSlice::create(const std::string& frameName, std::optional<Insets> insets) {
    return create(FrameCache::find(frameName), insets);
}

void NineSlice::setFrame(Ref<SpriteFrame> frame) {
    if (!frame) return;
    _frame = std::move(frame);
    if (contentSize() == Size{}) setContentSize(_frame->size);
}

void NineSlice::setInsets(std::optional<Insets> insets) {
    _insets = insets;
}

void NineSlice::draw(Renderer& renderer, const Transform& toWorld) {
    if (!_frame) return;
    const Size from = _frame->size, to = contentSize();
    const Insets insets = _insets.value_or(Insets{from.width / 3, from.height / 3, from.width / 3, from.height / 3});

    // Lines between the pieces along one side: borders keep their length while they fit, else they share the room.
    const auto lines = [](float length, float low, float high) {
        const float borders = low + high, factor = borders > length && borders > 0 ? length / borders : 1;
        return std::array<float, 4>{0, low * factor, length - high * factor, length};
    };
    const auto fromX = lines(from.width, insets.left, insets.right), toX = lines(to.width, insets.left, insets.right);
    const auto fromY = lines(from.height, insets.top, insets.bottom), toY = lines(to.height, insets.top, insets.bottom);
    const Look look{color(), opacity(), {}, false, false, false};
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column) {
            const Rect part{fromX[column], fromY[row], fromX[column + 1] - fromX[column], fromY[row + 1] - fromY[row]};
            const Rect place{toX[column], to.height - toY[row + 1], toX[column + 1] - toX[column],
                             toY[row + 1] - toY[row]};
            if (place.width > 0 && place.height > 0) renderer.part(*_frame, part, place, toWorld, look);
        }
}

}  // namespace engine
