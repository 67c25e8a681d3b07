// Few colours in place of many: pictures with 256 colours take a quarter of the room.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace art {

using Rgba = std::array<uint8_t, 4>;  // colours multiplied with their alpha, as on the canvas: faint ones count less

struct Indexed {
    std::vector<Rgba> palette;     // clear colours first
    std::vector<uint8_t> indices;  // one for each pixel
    double error = 0;              // how far the colours are off, of 255, root mean square over what can be seen
};

// `soft` mixes neighbouring pixels where the palette has no colour: for shadows and lights that fade. It takes more
// room.
Indexed reduceColors(const std::vector<Rgba>& pixels, std::size_t width, bool soft, std::size_t count = 256);

}  // namespace art
