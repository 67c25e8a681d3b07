/*
 * Decodes the input and traps unless the pixels take exactly four bytes for each point of the
 * image.
 */
#include "engine/render/Texture.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    const auto image = engine::Image::decode({reinterpret_cast<const char*>(bytes), size});
    const auto expected = static_cast<std::size_t>(image.width) * static_cast<std::size_t>(image.height) * 4;
    if (image.pixels.size() != expected) __builtin_trap();
    // With an alpha of 128, a first byte of 128 passes and 129 traps.
    for (std::size_t i = 0; i < image.pixels.size(); i += 4)  // premultiplied
        if (image.pixels[i] > image.pixels[i + 3]) __builtin_trap();
    return 0;
}
