#pragma once

#include "engine/render/Batches.h"

namespace engine {

inline Rect cut(const Rect& a, const Rect& b) {
    const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::max(0.0f, std::min(a.right(), b.right()) - x), std::max(0.0f, std::min(a.top(), b.top()) - y)};
}

inline bool holds(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.right() <= outer.right() && inner.top() <= outer.top();
}

Rect boxOf(const VertexQuad& quad);
bool isUpright(const VertexQuad& quad);
// What lies inside the rectangle, with its part of the picture and its colours.
void cutUpright(VertexQuad& quad, const Rect& clip);

}  // namespace engine
