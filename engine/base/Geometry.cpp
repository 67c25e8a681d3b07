#include "engine/base/Geometry.h"

#include <algorithm>
#include <cmath>

namespace engine {

Transform Transform::inverse() const {
    const double determinant = double(a) * d - double(b) * c;
    const double factor = 1 / determinant;
    if (determinant == 0 || !std::isfinite(factor)) return {0, 0, 0, 0, 0, 0};
    return {float(d * factor),
            float(-b * factor),
            float(-c * factor),
            float(a * factor),
            float((double(c) * ty - double(d) * tx) * factor),
            float((double(b) * tx - double(a) * ty) * factor)};
}

Rect Transform::apply(const Rect& rect) const {
    const Vec2 corners[] = {apply(Vec2{rect.x, rect.y}), apply(Vec2{rect.right(), rect.y}),
                            apply(Vec2{rect.x, rect.top()}), apply(Vec2{rect.right(), rect.top()})};
    Vec2 low = corners[0], high = corners[0];
    for (const Vec2 corner : corners) {
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
