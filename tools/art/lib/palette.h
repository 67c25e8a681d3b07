// Few colours in place of many: pictures with 256 colours take a quarter of the room.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace art {

using Rgba = std::array<uint8_t, 4>;

struct Indexed {
    std::vector<Rgba> palette;     // clear colours first
    std::vector<uint8_t> indices;  // one for each pixel
};

Indexed reduceColors(const std::vector<Rgba>& pixels, std::size_t count = 256);

}  // namespace art
