#include "engine/render/Batches.h"

namespace engine {

void Batches::start(Size area) {
    _columnsPerPoint = 32 / std::max(area.width, 1.0f);
    _rowsPerPoint = 16 / std::max(area.height, 1.0f);
}

void Batches::clear() {
    _batches.clear();
    _quads.clear();
    _owners.clear();
    _touched.clear();
    _inOrder = true;
}

Batches::Cells Batches::cellsOf(const Rect& box) const {
    // Boxes reach here cut to the area, but for rounding.
    const auto cell = [](float value, int last) { return std::clamp(static_cast<int>(value), 0, last); };
    const int left = cell(box.x * _columnsPerPoint, 31), right = cell(box.right() * _columnsPerPoint, 31);
    const std::uint32_t upToRight = right == 31 ? ~0u : (1u << (right + 1)) - 1;
    return {cell(box.top() * _rowsPerPoint, 15), cell(box.y * _rowsPerPoint, 15), upToRight & ~((1u << left) - 1)};
}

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
    // The oldest that will do leaves the newer ones to what comes next: alike rows then fall into the same few.
    int found = -1;
    for (std::size_t i = _batches.size(); i-- > oldest;) {
        if (fits(_batches[i])) found = static_cast<int>(i);
        if (touches(_batches[i], cells, box)) break;
    }
    return found;
}

void Batches::append(std::size_t index, const Cells& cells, const Rect& box, const VertexQuad& quad) {
    Batch& batch = _batches[index];
    if (index + 1 != _batches.size()) _inOrder = false;
    for (int row = cells.bottom; row <= cells.top; ++row) batch.cells[static_cast<std::size_t>(row)] |= cells.columns;
    ++batch.count;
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

const std::vector<VertexQuad>& Batches::sorted() {
    std::uint32_t first = 0;
    for (Batch& batch : _batches) {
        batch.first = first;
        first += batch.count;
    }
    if (_inOrder) return _quads;
    _sorted.resize(_quads.size());
    for (std::size_t i = 0; i < _quads.size(); ++i) _sorted[_batches[_owners[i]].first++] = _quads[i];
    for (Batch& batch : _batches) batch.first -= batch.count;
    return _sorted;
}

}  // namespace engine
