#pragma once

#include "engine/scene/Sprite.h"

namespace engine {

// A sprite that can be drawn as a nine-slice: once stretched, it keeps its size whatever picture it gets.
class StretchedSprite : public Sprite {
public:
    static Ref<StretchedSprite> create(Ref<SpriteFrame> frame = nullptr);

    // Without insets each border is a third.
    void stretch(Size size, std::optional<NineSlice::Insets> insets = {});
    void setFrame(Ref<SpriteFrame> frame) override;
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    Ref<NineSlice> _slices;
};

}  // namespace engine
