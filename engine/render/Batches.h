#pragma once

#include <GLES2/gl2.h>

#include <array>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/render/Blend.h"

namespace engine {

struct Vertex {
    float x = 0, y = 0;  // world points
    float u = 0, v = 0;  // parts of the texture
    Color4 color;
    std::uint8_t grey[4] = {0, 0, 0, 0};  // 255 in the first three: adds the picture's brightness
};

struct VertexQuad {
    Vertex corners[4];  // lower left, lower right, upper left, upper right
};

// What a draw call can't change while it runs.
struct BatchKey {
    GLuint texture = 0;
    Blend blend;
    int clip = -1;  // of the clips that geometry couldn't take over
    bool operator==(const BatchKey&) const = default;
};

// What becomes of a picture's colours. Each costs every pixel more than the one before.
enum class Colors { own, tinted, grey };

struct Batch {
    BatchKey key;
    std::uint32_t count = 0;
    std::uint32_t first = 0;      // once sorted
    float whiteU = -1;            // where the texture is white for sure; -1: nowhere
    Colors colors = Colors::own;  // the dearest that some of it needs
    std::uint32_t solids = 0;     // quads of it through which nothing can be seen
    bool solid = false;           // all quads are; once sorted
    int last = -1;                // its newest quad, from which the others can be followed
    // Which cells of a coarse grid over the picture this batch has touched, a bit for each column.
    std::array<std::uint32_t, 16> cells{};
};

// Sorts quads into few batches: a quad joins an earlier batch of its kind when it touches nothing drawn since.
class Batches {
public:
    void start(Size area);
    void clear();
    bool isEmpty() const { return _quads.empty(); }

    void add(const BatchKey& key, const VertexQuad& quad, const Rect& box);
    // A plain rectangle takes any texture that is white somewhere. False when no batch at hand has one.
    bool addWhite(Blend blend, int clip, VertexQuad& quad, const Rect& box);
    // What a dark veil over everything does, without drawing it. False when something drawn so far depends on what lies
    // beneath it in a way of its own.
    bool darken(std::uint8_t opacity);
    void markWhite(float u) { _batches.back().whiteU = u; }
    // Nothing that came before the newest quad can be seen through this part of it.
    void markSolid(const Rect& part);

    // What can be seen of the quads, in batch order; each batch's "first" holds then. No more are added afterwards.
    const std::vector<VertexQuad>& sorted();
    const std::vector<Batch>& batches() const { return _batches; }
    // How often all of this covers the area, once sorted.
    float painted() const { return _painted; }

private:
    struct Cells {
        int top = 0, bottom = 0;
        std::uint32_t columns = 0;
    };
    Cells cellsOf(const Rect& box) const;
    struct Touched {
        Rect box;
        int previous;  // of the same batch
    };
    // Pieces that lie side by side share exactly the same edge, or pixels between them would be missed.
    struct Edges {
        float left, right, bottom, top;
        bool operator==(const Edges&) const = default;
    };
    struct Solid {
        Rect part;
        std::size_t quad;
    };
    void gatherSolids();
    void hide();
    void leavePieces(std::size_t quad);
    bool touches(const Batch& batch, const Cells& cells, const Rect& box) const;
    template <class Fits>
    int findBatch(const Cells& cells, const Rect& box, Fits&& fits) const;
    void append(std::size_t batch, const Cells& cells, const Rect& box, const VertexQuad& quad);

    // How many batches back a quad may look for its kind, and at how many quads of each.
    static constexpr std::size_t reach = 24;
    static constexpr int quadReach = 256;

    // Hiding looks at so many of the largest solid parts, and cuts a quad into about so many pieces. What covers this
    // much of the area is worth cutting.
    static constexpr std::size_t solidReach = 32;
    static constexpr std::size_t pieceReach = 48;
    static constexpr float worthCutting = 0.01f;
    static constexpr float hair = 1.0f / 64;  // rounding may move an edge by less than this

    Size _area;
    float _columnsPerPoint = 0;
    float _rowsPerPoint = 0;
    std::vector<Batch> _batches;
    std::vector<VertexQuad> _quads;
    std::vector<std::uint32_t> _owners;
    std::vector<Touched> _touched;
    std::vector<Solid> _solids;     // in order of drawing, once sorted by size
    std::vector<VertexQuad> _seen;  // pieces, when something is hidden
    std::vector<std::uint32_t> _seenOwners;
    std::vector<Edges> _pieces, _cutPieces;
    std::vector<VertexQuad> _sorted;
    float _painted = 0;
    bool _inOrder = true;
    const std::vector<VertexQuad>* _result = nullptr;  // once sorted
};

}  // namespace engine
