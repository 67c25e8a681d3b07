#include "engine/render/Ink.h"

#include <algorithm>
#include <cstring>

namespace engine {

namespace {

const std::uint8_t* pixelAt(const Image& image, int x, int y) {
    return image.pixels.data() + (static_cast<std::size_t>(y) * image.width + x) * 4;
}

bool isClear(const std::uint8_t* pixel) {
    std::uint32_t all = 0;
    std::memcpy(&all, pixel, 4);
    return all == 0;
}

bool isSolid(const Image& image, const PixelRect& part) {
    for (int y = 0; y < part.height; ++y) {
        const std::uint8_t* line = pixelAt(image, part.x, part.y + y);
        for (int x = 0; x < part.width; ++x)
            if (line[x * 4 + 3] != 255) return false;
    }
    return true;
}

}  // namespace

PixelRect inkedPart(const Image& image, const PixelRect& part) {
    int left = part.width, right = -1, top = part.height, bottom = -1;
    for (int y = 0; y < part.height; ++y) {
        const std::uint8_t* line = pixelAt(image, part.x, part.y + y);
        int first = 0, last = part.width - 1;
        while (first <= last && isClear(line + first * 4)) ++first;
        if (first > last) continue;
        while (isClear(line + last * 4)) --last;
        left = std::min(left, first);
        right = std::max(right, last);
        top = std::min(top, y);
        bottom = y;
    }
    if (right < 0) return {part.x, part.y, 1, 1};
    left = std::max(left - 1, 0);
    top = std::max(top - 1, 0);
    right = std::min(right + 1, part.width - 1);
    bottom = std::min(bottom + 1, part.height - 1);
    return {part.x + left, part.y + top, right - left + 1, bottom - top + 1};
}

PixelRect solidPart(const Image& image, const PixelRect& part) {
    // Squares of some pixels are exact enough and quickly looked through.
    constexpr int side = 4, smallest = 32;
    if (part.width < smallest || part.height < smallest) return {};
    const int columns = part.width / side, rows = part.height / side;
    // How many solid squares stand above each other, down to the present row.
    std::vector<int> towers(static_cast<std::size_t>(columns) + 1), open;
    PixelRect best;
    for (int row = 0; row < rows; ++row) {
        const bool isLast = row + 1 == rows;
        for (int column = 0; column < columns; ++column) {
            const PixelRect square{part.x + column * side, part.y + row * side,
                                   column + 1 == columns ? part.width - column * side : side,
                                   isLast ? part.height - row * side : side};
            int& tower = towers[static_cast<std::size_t>(column)];
            tower = isSolid(image, square) ? tower + 1 : 0;
        }
        // The widest rectangle below the top of each tower; "open" holds the columns of rising ones.
        open.clear();
        for (int column = 0; column <= columns; ++column) {
            const int height = towers[static_cast<std::size_t>(column)];
            while (!open.empty() && towers[static_cast<std::size_t>(open.back())] >= height) {
                const int tower = towers[static_cast<std::size_t>(open.back())];
                open.pop_back();
                const int first = open.empty() ? 0 : open.back() + 1;
                const int right = column == columns ? part.width : column * side;
                const int lower = isLast ? part.height : (row + 1) * side, upper = (row + 1 - tower) * side;
                const PixelRect found{part.x + first * side, part.y + upper, right - first * side, lower - upper};
                if (tower > 0 && found.width * found.height > best.width * best.height) best = found;
            }
            open.push_back(column);
        }
    }
    return best.width < smallest / 2 || best.height < smallest / 2 ? PixelRect{} : best;
}

}  // namespace engine
