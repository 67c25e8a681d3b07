/*
 * Measures quads and cuts upright ones, with texture places and colours following the cut.
 * cutUpright() turns the rectangle into parts of the quad's sides, mixes corners along the lower
 * and upper edges, then mixes between those two. Working with parts of a side lets mirrored quads
 * go the same way.
 */
#include "engine/render/Cut.h"

#include <algorithm>

namespace engine {

namespace {

Vertex between(const Vertex& from, const Vertex& to, float part) {
    const auto mix = [part](auto a, auto b) {
        return static_cast<decltype(a)>(static_cast<float>(a) + (static_cast<float>(b) - static_cast<float>(a)) * part);
    };
    // Grey isn't mixed but taken from the first vertex.
    Vertex made = from;
    made.x = mix(from.x, to.x);
    made.y = mix(from.y, to.y);
    made.u = mix(from.u, to.u);
    made.v = mix(from.v, to.v);
    if (from.color != to.color)
        made.color = {mix(from.color.r, to.color.r), mix(from.color.g, to.color.g), mix(from.color.b, to.color.b),
                      mix(from.color.a, to.color.a)};
    return made;
}

// Where a line from start to end enters and leaves low to high, as parts of its length.
std::pair<float, float> partInside(float start, float end, float low, float high) {
    // A side from 10 to 0 kept between 2 and 5 gives 0.8 and 0.5, which minmax puts in order. The
    // ends must differ, or this divides by zero.
    const float a = std::clamp((low - start) / (end - start), 0.0f, 1.0f);
    const float b = std::clamp((high - start) / (end - start), 0.0f, 1.0f);
    return std::minmax(a, b);
}

}  // namespace

Rect boxOf(const VertexQuad& quad) {
    const Vertex* c = quad.corners;
    const auto [left, right] = std::minmax({c[0].x, c[1].x, c[2].x, c[3].x});
    const auto [bottom, top] = std::minmax({c[0].y, c[1].y, c[2].y, c[3].y});
    return {left, bottom, right - left, top - bottom};
}

// Compares exactly; mirrored quads pass, too.
bool isUpright(const VertexQuad& quad) {
    const Vertex* c = quad.corners;
    return c[0].y == c[1].y && c[2].y == c[3].y && c[0].x == c[2].x && c[1].x == c[3].x;
}

void cutUpright(VertexQuad& quad, const Rect& clip) {
    const Vertex* c = quad.corners;
    const auto [left, right] = partInside(c[0].x, c[1].x, clip.x, clip.right());
    const auto [bottom, top] = partInside(c[0].y, c[2].y, clip.y, clip.top());
    const Vertex lower[] = {between(c[0], c[1], left), between(c[0], c[1], right)};
    const Vertex upper[] = {between(c[2], c[3], left), between(c[2], c[3], right)};
    quad = {{between(lower[0], upper[0], bottom), between(lower[1], upper[1], bottom), between(lower[0], upper[0], top),
             between(lower[1], upper[1], top)}};
}

}  // namespace engine
