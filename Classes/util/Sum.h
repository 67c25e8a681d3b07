#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace util {

inline int inRange(std::int64_t number) {
    using Limits = std::numeric_limits<int>;
    return int(std::clamp<std::int64_t>(number, Limits::min(), Limits::max()));
}

// What the player has and what a server adds to it. Too much stays at the greatest number: he never owes for a gain.
inline int sum(int owned, int gained) {
    return inRange(std::int64_t(owned) + gained);
}
// The same for what is taken from it, or for how much more it is now.
inline int difference(int whole, int part) {
    return inRange(std::int64_t(whole) - part);
}

}  // namespace util
