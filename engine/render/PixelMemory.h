#pragma once

#include <cstddef>
#include <new>

namespace engine {

void* takePixels(std::size_t bytes);
void givePixelsBack(void* pixels, std::size_t bytes);

// For the pixels of pictures. What one gives back serves the next: the first touch of fresh memory can take longer than
// decoding a picture into it.
template <class T>
struct PixelMemory {
    using value_type = T;
    PixelMemory() = default;
    template <class U>
    PixelMemory(const PixelMemory<U>&) {}
    bool operator==(const PixelMemory&) const = default;

    T* allocate(std::size_t count) { return static_cast<T*>(takePixels(count * sizeof(T))); }
    void deallocate(T* pixels, std::size_t count) { givePixelsBack(pixels, count * sizeof(T)); }
    // Who asks for pixels without a value writes them all.
    template <class U>
    void construct(U* pixel) {
        ::new (static_cast<void*>(pixel)) U;
    }
};

}  // namespace engine
