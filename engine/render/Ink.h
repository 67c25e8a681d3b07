#pragma once

#include "engine/render/Texture.h"

namespace engine {

// A rectangle of whole pixels, from the top left.
struct PixelRect {
    int x = 0, y = 0, width = 0, height = 0;
    Rect toRect() const {
        return {static_cast<float>(x), static_cast<float>(y), static_cast<float>(width), static_cast<float>(height)};
    }
    bool operator==(const PixelRect&) const = default;
};

// What isn't clear within a part of a picture, and one pixel around it, into which its edges fade.
PixelRect inkedPart(const Image& image, const PixelRect& part);

// A large rectangle, nearly the largest, through which nothing can be seen. Empty when there is none worth knowing.
PixelRect solidPart(const Image& image, const PixelRect& part);

}  // namespace engine
