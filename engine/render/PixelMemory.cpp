#include "engine/render/PixelMemory.h"

#include <array>
#include <bit>
#include <mutex>
#include <vector>

namespace engine {

namespace {

constexpr std::size_t mostSpare = 4 << 20;

struct Spare {
    std::mutex mutex;
    std::array<std::vector<void*>, 64> pieces;  // by size, each in powers of two
    std::size_t bytes = 0;
};

// A piece that begins with one of the system's large pages consists of them, where they are to be had.
std::align_val_t alignmentOf(std::size_t size) {
    constexpr std::size_t largePage = 2 << 20;
    return std::align_val_t(size < largePage ? alignof(std::max_align_t) : largePage);
}

Spare& spare() {
    static auto* all = new Spare;  // pictures in static places end late
    return *all;
}

}  // namespace

// What a picture doesn't fill of its piece is never touched, and so takes no memory.
void* takePixels(std::size_t bytes) {
    const std::size_t size = std::bit_ceil(bytes);
    Spare& all = spare();
    const std::lock_guard lock(all.mutex);
    auto& fitting = all.pieces[static_cast<std::size_t>(std::countr_zero(size))];
    if (fitting.empty()) return ::operator new(size, alignmentOf(size));
    void* pixels = fitting.back();
    fitting.pop_back();
    all.bytes -= size;
    return pixels;
}

void givePixelsBack(void* pixels, std::size_t bytes) {
    const std::size_t size = std::bit_ceil(bytes);
    Spare& all = spare();
    const std::lock_guard lock(all.mutex);
    if (all.bytes + size > mostSpare) return ::operator delete(pixels, alignmentOf(size));
    all.bytes += size;
    all.pieces[static_cast<std::size_t>(std::countr_zero(size))].push_back(pixels);
}

}  // namespace engine
