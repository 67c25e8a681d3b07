#pragma once

#include <cstdint>

namespace engine {

// Blend factors by their OpenGL numbers, for premultiplied colours.
struct Blend {
    static constexpr std::uint16_t zero = 0, one = 1, sourceAlpha = 770, oneMinusSourceAlpha = 771,
                                   oneMinusDestinationAlpha = 773;
    std::uint16_t source = one;
    std::uint16_t destination = oneMinusSourceAlpha;
    bool operator==(const Blend&) const = default;
};

inline constexpr Blend additive{Blend::one, Blend::one};

// Whether clear pixels, too, change what lies below.
inline bool wipes(Blend blend) {
    return blend.destination != Blend::one && blend.destination != Blend::oneMinusSourceAlpha;
}

}  // namespace engine
