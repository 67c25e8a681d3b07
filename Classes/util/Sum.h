#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

namespace util {

// What the player has and what a server adds to it. Too much stays at the greatest number: he never owes for a gain.
inline int sum(int owned, int gained) {
    using Limits = std::numeric_limits<int>;
    return int(std::clamp<std::int64_t>(std::int64_t(owned) + gained, Limits::min(), Limits::max()));
}

}  // namespace util
