#include "engine/render/Painter.h"

#include <algorithm>

#include "engine/render/Cut.h"

namespace engine {

namespace {

VertexQuad cornersOf(const Painter::Edges& edges, const Transform& toWorld, Color4 color) {
    const auto corner = [&](float x, float y) {
        const Vec2 world = toWorld.apply(Vec2{x, y});
        return Vertex{world.x, world.y, 0, 0, color, {}};
    };
    return {{corner(edges.left, edges.bottom), corner(edges.right, edges.bottom), corner(edges.left, edges.top),
             corner(edges.right, edges.top)}};
}

// Where some pixels are drawn, when all of them are drawn from edge to edge.
Painter::Edges placeOf(const Painter::Edges& some, const Painter::Edges& pixels, const Painter::Edges& to) {
    const float perPixelX = (to.right - to.left) / (pixels.right - pixels.left);
    const float perPixelY = (to.bottom - to.top) / (pixels.bottom - pixels.top);
    return {some.left == pixels.left ? to.left : to.left + (some.left - pixels.left) * perPixelX,
            some.right == pixels.right ? to.right : to.left + (some.right - pixels.left) * perPixelX,
            some.top == pixels.top ? to.top : to.top + (some.top - pixels.top) * perPixelY,
            some.bottom == pixels.bottom ? to.bottom : to.top + (some.bottom - pixels.top) * perPixelY};
}

Painter::Edges common(const Painter::Edges& pixels, const Rect& part) {
    return {std::max(pixels.left, part.x), std::min(pixels.right, part.right()), std::max(pixels.top, part.y),
            std::min(pixels.bottom, part.top())};
}

bool isEmpty(const Painter::Edges& pixels) {
    return pixels.left >= pixels.right || pixels.top >= pixels.bottom;
}

}  // namespace

void Painter::start(Size area, bool isScreen, bool isEmpty) {
    _area = area;
    _isScreen = isScreen;
    _wasEmpty = isEmpty;
    _batches.start(area);
}

void Painter::clear() {
    _batches.clear();
    _usedClips.clear();
}

// Cuts the quad by what is open. False: nothing of it can be seen.
bool Painter::fit(VertexQuad& quad, Rect& box, int& clip) {
    box = boxOf(quad);
    const Rect& open = clips.back();
    const bool isSeen = box.x < open.right() && open.x < box.right() && box.y < open.top() && open.y < box.top();
    if (!isSeen) return false;  // also when a number is none
    if (holds(open, box)) return true;
    // The edge of the picture itself is cut for nothing.
    if (!(open == bounds())) {
        if (isUpright(quad)) {
            cutUpright(quad, open);
        } else {
            if (_usedClips.empty() || !(_usedClips.back() == open)) _usedClips.push_back(open);
            clip = static_cast<int>(_usedClips.size()) - 1;
        }
    }
    box = cut(box, open);
    return true;
}

void Painter::put(const PlacedTexture& placed, Blend blend, VertexQuad& quad, const Rect& solid) {
    if (blend == additive && _isScreen) {
        // Without alpha the normal blending adds, too: light then shares the batches of what it falls on. Only a
        // picture in the making would miss the alpha.
        blend = {};
        for (Vertex& corner : quad.corners) corner.color.a = 0;
    }
    BatchKey key{placed.handle, blend, -1};
    Rect box;
    if (!fit(quad, box, key.clip)) return;
    const std::size_t before = _batches.batches().size();
    _batches.add(key, quad, box);
    if (placed.page && _batches.batches().size() > before) _batches.markWhite(Pages::whitePlace * placed.perPixelX);
    if (solid.width > 0 && blend == Blend{} && quad.corners[0].color.a == 255) _batches.markSolid(cut(solid, box));
}

void Painter::paint(Source from, Edges to, const Transform& toWorld, const Paint& paint) {
    const PlacedTexture& placed = from.placed;
    const Rect &rect = from.rect, &kept = placed.kept;
    // Clear borders aren't drawn, and perhaps not even there.
    const Rect there = from.rotated
                           ? Rect{kept.y - rect.y, rect.x + rect.height - kept.right(), kept.height, kept.width}
                           : Rect{kept.x - rect.x, kept.y - rect.y, kept.width, kept.height};
    const Edges pixels = common(common(from.pixels, from.inked), there);
    const bool isSeen = !isEmpty(pixels);
    Edges place{to.left, to.left, to.top, to.bottom};
    if (isSeen) {
        place = placeOf(pixels, from.pixels, to);
        VertexQuad quad = cornersOf(place, toWorld, paint.color);
        // A picture that lies turned clockwise has its upper left corner at the upper right.
        const float x = placed.x + rect.x, y = placed.y + rect.y;
        for (std::size_t i = 0; i < 4; ++i) {
            const float u = i % 2 ? pixels.right : pixels.left, v = i < 2 ? pixels.bottom : pixels.top;
            Vertex& corner = quad.corners[i];
            corner.u = (from.rotated ? x + rect.height - v : x + u) * placed.perPixelX;
            corner.v = (from.rotated ? y + u : y + v) * placed.perPixelY;
            std::fill_n(corner.grey, 3, paint.grey);
        }
        Rect solid;
        if (const Edges hiding = common(pixels, from.solid); !isEmpty(hiding) && toWorld.b == 0 && toWorld.c == 0)
            solid = boxOf(cornersOf(placeOf(hiding, from.pixels, to), toWorld, {}));
        put(placed, paint.blend, quad, solid);
    }
    if (!wipes(paint.blend)) return;
    // Where a picture is clear, such blending still changes what lies below.
    for (const Edges& border :
         {Edges{to.left, place.left, to.top, to.bottom}, Edges{place.right, to.right, to.top, to.bottom},
          Edges{place.left, place.right, to.top, place.top}, Edges{place.left, place.right, place.bottom, to.bottom}})
        if (border.left != border.right && border.top != border.bottom)
            fill({border.left, border.bottom, border.right - border.left, border.top - border.bottom}, toWorld,
                 {0, 0, 0, 0}, paint.blend);
}

void Painter::fill(const Rect& rect, const Transform& toWorld, Color4 premultiplied, Blend blend) {
    VertexQuad quad = cornersOf({rect.x, rect.right(), rect.top(), rect.y}, toWorld, premultiplied);
    int clip = -1;
    Rect box;
    if (!fit(quad, box, clip)) return;
    const bool isVeil = blend == Blend{} && premultiplied.a < 255 &&
                        premultiplied == Color4{0, 0, 0, premultiplied.a} && isUpright(quad) && box == bounds();
    if (isVeil && _isScreen && _wasEmpty && _batches.darken(premultiplied.a)) return;
    if (!_batches.addWhite(blend, clip, quad, box)) {
        const Pages::Page* page = TextureAccess::pages().anyPage();
        const float white = Pages::whitePlace / static_cast<float>(page->room.width());
        for (Vertex& corner : quad.corners) corner.u = corner.v = white;
        _batches.add({page->handle, blend, clip}, quad, box);
        _batches.markWhite(white);
    }
    if (blend == Blend{} && premultiplied.a == 255 && isUpright(quad)) _batches.markSolid(box);
}

}  // namespace engine
