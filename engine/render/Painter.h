#pragma once

#include "engine/render/Batches.h"
#include "engine/render/Pages.h"

namespace engine {

// Collects what is drawn onto one target, as quads that are cut by open clips, without clear borders.
class Painter {
public:
    // Four edges of a rectangle, in a picture or where it is drawn; flipped ones are the wrong way round.
    struct Edges {
        float left, right, top, bottom;
    };
    // Pixels of a picture, counted from its top left as it stands upright.
    struct Source {
        const PlacedTexture& placed;
        Rect rect;     // the picture's place in the texture, as large as when upright
        bool rotated;  // lies there turned clockwise by a quarter
        Rect inked;    // what of it isn't clear
        Rect solid;    // a part through which nothing can be seen
        Edges pixels;  // what is wanted
    };
    struct Paint {
        Color4 color;  // premultiplied
        std::uint8_t grey = 0;
        Blend blend;
    };

    // What was sent out before can't be changed any more.
    void start(Size area, bool isScreen, bool isEmpty);
    void paint(Source from, Edges to, const Transform& toWorld, const Paint& paint);
    void fill(const Rect& rect, const Transform& toWorld, Color4 premultiplied, Blend blend);
    void clear();

    Rect bounds() const { return {0, 0, _area.width, _area.height}; }
    Batches& batches() { return _batches; }
    const std::vector<Rect>& usedClips() const { return _usedClips; }  // named by batches
    std::vector<Rect> clips;                                           // open now, each cut by those before it

private:
    bool fit(VertexQuad& quad, Rect& box, int& clip);
    void put(const PlacedTexture& placed, Blend blend, VertexQuad& quad, const Rect& solid);

    Size _area;
    bool _isScreen = true;
    bool _wasEmpty = true;  // at the start
    Batches _batches;
    std::vector<Rect> _usedClips;
};

}  // namespace engine
