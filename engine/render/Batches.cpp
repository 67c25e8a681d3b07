/*
 * Collects textured quads into batches that share a draw state, moving a quad back into an earlier
 * batch when nothing drawn since touches its box. _quads, _owners and _touched gain one entry each
 * per quad, so one index serves all three. start() sets the area that the grid and the size limits
 * depend on, so it comes before the quads. sorted() ends the collecting: it drops what later solid
 * parts cover, then lays the rest out batch by batch. Its result is kept until clear(), which has
 * to come before the next round.
 */
#include "engine/render/Batches.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/render/Cut.h"

namespace engine {

namespace {

// Grey is read from the first corner alone, so the corners have to agree on it. For the tint, a
// single corner that isn't plain is enough.
Colors colorsOf(const VertexQuad& quad) {
    if (quad.corners[0].grey[0] != 0) return Colors::grey;
    const auto isPlain = [](const Vertex& corner) { return corner.color == Color4{}; };
    return std::all_of(std::begin(quad.corners), std::end(quad.corners), isPlain) ? Colors::own : Colors::tinted;
}

}  // namespace

void Batches::start(Size area) {
    _area = area;
    // The grid has 32 columns and 16 rows. In an area 640 wide a column covers 20 points; the
    // lower bound of 1 keeps an empty area from dividing by zero.
    _columnsPerPoint = 32 / std::max(area.width, 1.0f);
    _rowsPerPoint = 16 / std::max(area.height, 1.0f);
}

void Batches::clear() {
    _batches.clear();
    _quads.clear();
    _owners.clear();
    _touched.clear();
    _inOrder = true;
    _solids.clear();
    _result = nullptr;
}

Batches::Cells Batches::cellsOf(const Rect& box) const {
    // Boxes reach here cut to the area, but for rounding.
    const auto cell = [](float value, int last) { return std::clamp(static_cast<int>(value), 0, last); };
    const int left = cell(box.x * _columnsPerPoint, 31), right = cell(box.right() * _columnsPerPoint, 31);
    // Shifting 32 bits by 32 is undefined, so the last column is a case of its own. Columns 2 to 4
    // give (1 << 5) - 1 = 31, and without the lower bits, 3, that leaves 28: bits 2, 3 and 4.
    const std::uint32_t upToRight = right == 31 ? ~0u : (1u << (right + 1)) - 1;
    return {cell(box.top() * _rowsPerPoint, 15), cell(box.y * _rowsPerPoint, 15), upToRight & ~((1u << left) - 1)};
}

// Asks the coarse grid first, then follows the batch's quads from the newest back. After quadReach
// of them it gives up and says yes, which may cost an extra batch but keeps the order of drawing
// right.
bool Batches::touches(const Batch& batch, const Cells& cells, const Rect& box) const {
    std::uint32_t shared = 0;
    for (int row = cells.bottom; row <= cells.top; ++row)
        shared |= batch.cells[static_cast<std::size_t>(row)] & cells.columns;
    if (!shared) return false;
    // Neighbours share cells without touching each other. Edges may meet: each pixel belongs to one side.
    int at = batch.last;
    for (int looked = 0; at >= 0; ++looked) {
        const Touched& other = _touched[static_cast<std::size_t>(at)];
        if (looked == quadReach || (box.x < other.box.right() && other.box.x < box.right() && box.y < other.box.top() &&
                                    other.box.y < box.top()))
            return true;
        at = other.previous;
    }
    return false;
}

template <class Fits>
int Batches::findBatch(const Cells& cells, const Rect& box, Fits&& fits) const {
    const std::size_t oldest = _batches.size() > reach ? _batches.size() - reach : 0;
    // The oldest batch that will do leaves the newer ones to what comes next: alike rows then share the same few.
    int found = -1;
    // Stops at the first batch the box touches, since the quad must be drawn after it. That batch
    // may still take the quad itself, as quads keep their order within a batch. If 0 and 2 fit and
    // only 1 is touched, the answer is 2; if none is touched, it is 0.
    for (std::size_t i = _batches.size(); i-- > oldest;) {
        if (fits(_batches[i])) found = static_cast<int>(i);
        if (touches(_batches[i], cells, box)) break;
    }
    return found;
}

void Batches::append(std::size_t index, const Cells& cells, const Rect& box, const VertexQuad& quad) {
    Batch& batch = _batches[index];
    // From here on _quads is no longer in batch order, and sorted() has to rearrange it.
    if (index + 1 != _batches.size()) _inOrder = false;
    for (int row = cells.bottom; row <= cells.top; ++row) batch.cells[static_cast<std::size_t>(row)] |= cells.columns;
    ++batch.count;
    batch.colors = std::max(batch.colors, colorsOf(quad));
    // Links the new quad to the one that was the batch's newest. The index is right only because
    // _quads hasn't grown yet.
    _touched.push_back({box, std::exchange(batch.last, static_cast<int>(_quads.size()))});
    _quads.push_back(quad);
    _owners.push_back(static_cast<std::uint32_t>(index));
}

void Batches::add(const BatchKey& key, const VertexQuad& quad, const Rect& box) {
    const Cells cells = cellsOf(box);
    int index = findBatch(cells, box, [&](const Batch& batch) { return batch.key == key; });
    if (index < 0) {
        index = static_cast<int>(_batches.size());
        _batches.emplace_back().key = key;
    }
    append(static_cast<std::size_t>(index), cells, box, quad);
}

// The batch's texture doesn't matter: all corners move to its white spot, so only their own
// colours show. On false the quad is unchanged.
bool Batches::addWhite(Blend blend, int clip, VertexQuad& quad, const Rect& box) {
    const Cells cells = cellsOf(box);
    const int index = findBatch(cells, box, [&](const Batch& batch) {
        return batch.whiteU >= 0 && batch.key.blend == blend && batch.key.clip == clip;
    });
    if (index < 0) return false;
    const float white = _batches[static_cast<std::size_t>(index)].whiteU;
    for (Vertex& corner : quad.corners) corner.u = corner.v = white;
    append(static_cast<std::size_t>(index), cells, box, quad);
    return true;
}

bool Batches::darken(std::uint8_t opacity) {
    // Checked for all batches before anything changes, so false leaves the quads as they were.
    // With no batches the answer is true.
    const auto isLit = [](const Batch& batch) {
        const Blend blend = batch.key.blend;
        return (blend.source == Blend::one || blend.source == Blend::sourceAlpha) && !wipes(blend);
    };
    if (!std::all_of(_batches.begin(), _batches.end(), isLit)) return false;
    // Rounds to the nearest: at opacity 128, left is 127 and a part of 100 becomes (12700 + 127) /
    // 255 = 50. Alpha isn't darkened, so quads go on covering as much as before.
    const auto darker = [left = 255 - opacity](std::uint8_t& part) {
        part = static_cast<std::uint8_t>((part * left + 127) / 255);
    };
    // The program for own colours doesn't read the corners' colour, so darkening would be lost
    // there.
    for (Batch& batch : _batches) batch.colors = std::max(batch.colors, Colors::tinted);
    for (VertexQuad& quad : _quads)
        for (Vertex& corner : quad.corners)
            for (std::uint8_t* part :
                 {&corner.color.r, &corner.color.g, &corner.color.b, &corner.grey[0], &corner.grey[1], &corner.grey[2]})
                darker(*part);
    return true;
}

// Goes by the newest quad, so one must have been added, and it is to be called at most once for
// each, or solids would count it twice.
void Batches::markSolid(const Rect& part) {
    _solids.push_back({part, _quads.size() - 1});
    if (holds(part, _touched.back().box)) ++_batches[_owners.back()].solids;
}

// Puts together what lies edge to edge, as the pieces of a stretched board do, and keeps the largest.
void Batches::gatherSolids() {
    const auto isSame = [](float a, float b) { return std::abs(a - b) < hair / 4; };
    const auto fit = [&](const Rect& a, const Rect& b) {
        const bool beside = isSame(a.right(), b.x) || isSame(b.right(), a.x);
        const bool above = isSame(a.top(), b.y) || isSame(b.top(), a.y);
        return (beside && isSame(a.y, b.y) && isSame(a.top(), b.top())) ||
               (above && isSame(a.x, b.x) && isSame(a.right(), b.right()));
    };
    std::size_t count = 0;
    for (const Solid& one : _solids) {
        _solids[count++] = one;
        // Joining goes on backwards, so a finished row can join the row before it: three pieces
        // become one row, three more a second, and the two rows then share a full edge.
        for (; count > 1 && fit(_solids[count - 2].part, _solids[count - 1].part); --count) {
            // The whole hides what came before its first piece.
            Rect& whole = _solids[count - 2].part;
            const Rect& part = _solids[count - 1].part;
            const float x = std::min(whole.x, part.x), y = std::min(whole.y, part.y);
            whole = {x, y, std::max(whole.right(), part.right()) - x, std::max(whole.top(), part.top()) - y};
        }
    }
    _solids.resize(count);
    const auto size = [](const Solid& one) { return one.part.width * one.part.height; };
    std::erase_if(_solids, [&](const Solid& one) { return size(one) < worthCutting * _area.width * _area.height; });
    // Largest first, because the cut to solidReach keeps the front.
    std::sort(_solids.begin(), _solids.end(),
              [&](const Solid& a, const Solid& b) { return size(a) != size(b) ? size(a) > size(b) : a.quad < b.quad; });
    if (_solids.size() > solidReach) _solids.resize(solidReach);
}

// What is left of a quad once later ones lie over it, in rectangles.
void Batches::leavePieces(std::size_t quad) {
    const Rect& box = _touched[quad].box;
    _pieces.assign(1, {box.x, box.right(), box.y, box.top()});
    const bool isLarge = box.width * box.height >= worthCutting * _area.width * _area.height;
    // A quad that is turned or has a clip is never cut; it stays whole or goes altogether.
    const bool canCut = isLarge && _batches[_owners[quad]].key.clip < 0 && isUpright(_quads[quad]);
    for (const Solid& solid : _solids) {
        if (solid.quad <= quad) continue;
        if (holds(solid.part, box)) return _pieces.clear();
        if (!canCut || _pieces.size() > pieceReach) continue;
        const Rect& part = solid.part;
        _cutPieces.clear();
        for (const Edges& piece : _pieces) {
            // The solid part is taken a hair smaller on each side, so rounding leaves an overlap
            // and no gap.
            const float left = std::max(piece.left, part.x + hair), right = std::min(piece.right, part.right() - hair);
            const float bottom = std::max(piece.bottom, part.y + hair), top = std::min(piece.top, part.top() - hair);
            if (left >= right || bottom >= top) {
                _cutPieces.push_back(piece);
                continue;
            }
            // Full-width strips below and above the hole, then what is beside it. A piece from 0
            // to 10 both ways with a hole from 4 to 6 leaves 0..10 by 0..4, 0..10 by 6..10, 0..4
            // by 4..6 and 6..10 by 4..6.
            for (const Edges& rest :
                 {Edges{piece.left, piece.right, piece.bottom, bottom}, Edges{piece.left, piece.right, top, piece.top},
                  Edges{piece.left, left, bottom, top}, Edges{right, piece.right, bottom, top}})
                if (rest.left < rest.right && rest.bottom < rest.top) _cutPieces.push_back(rest);
        }
        _pieces.swap(_cutPieces);
    }
}

void Batches::hide() {
    _seen.clear();
    _seenOwners.clear();
    // Counted anew from what stays; a batch may end with none.
    for (Batch& batch : _batches) batch.count = 0;
    for (std::size_t i = 0; i < _quads.size(); ++i) {
        leavePieces(i);
        const Rect& box = _touched[i].box;
        const bool isWhole = _pieces.size() == 1 && _pieces[0] == Edges{box.x, box.right(), box.y, box.top()};
        for (const Edges& piece : _pieces) {
            const float width = piece.right - piece.left, height = piece.top - piece.bottom;
            VertexQuad& quad = _seen.emplace_back(_quads[i]);
            if (!isWhole) {
                cutUpright(quad, {piece.left, piece.bottom, width, height});
                // Exactly on the edges; a mirrored quad's first corner isn't its lower left one.
                const Vertex* whole = _quads[i].corners;
                // Corners with x 10, 0, 10, 0 have their middle at 5, so the first one takes the
                // piece's right edge.
                const float middleX = (whole[0].x + whole[1].x) / 2, middleY = (whole[0].y + whole[2].y) / 2;
                for (int k = 0; k < 4; ++k) {
                    quad.corners[k].x = whole[k].x < middleX ? piece.left : piece.right;
                    quad.corners[k].y = whole[k].y < middleY ? piece.bottom : piece.top;
                }
            }
            _seenOwners.push_back(_owners[i]);
            ++_batches[_owners[i]].count;
            _painted += width * height;
        }
    }
}

const std::vector<VertexQuad>& Batches::sorted() {
    if (_result) return *_result;
    _painted = 0;
    // Has to come before hide(), which changes count, while solids counts whole quads.
    for (Batch& batch : _batches) batch.solid = batch.solids == batch.count;
    gatherSolids();
    const bool hides = !_solids.empty();
    if (hides)
        hide();
    else
        for (const Touched& one : _touched) _painted += one.box.width * one.box.height;
    _painted /= _area.width * _area.height;
    const auto& quads = hides ? _seen : _quads;
    const auto& owners = hides ? _seenOwners : _owners;

    std::uint32_t first = 0;
    for (Batch& batch : _batches) {
        batch.first = first;
        first += batch.count;
    }
    _result = &quads;
    if (!_inOrder) {
        _sorted.resize(quads.size());
        // A counting sort: first is the batch's next free place and ends count too far, which the
        // loop below takes back. Quads of a batch stay in drawing order.
        for (std::size_t i = 0; i < quads.size(); ++i) _sorted[_batches[owners[i]].first++] = quads[i];
        for (Batch& batch : _batches) batch.first -= batch.count;
        _result = &_sorted;
    }
    // Comes last, since owners holds indexes into _batches that erasing would shift.
    std::erase_if(_batches, [](const Batch& batch) { return batch.count == 0; });
    return *_result;
}

}  // namespace engine
