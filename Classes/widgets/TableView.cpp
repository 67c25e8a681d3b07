#include "Classes/widgets/TableView.h"

// A single column, and whatever runs sideways, is what the engine's list does.

void TableView::reloadInPlace() {
    const float scrolled = std::max(offset().y - lowestOffset().y, 0.0f);
    reload();
    const float top = lowestOffset().y;
    if (scrolled > 0 && top < 0) setOffset({offset().x, std::min(top + scrolled, 0.0f)});
}

void TableView::reveal(int index) {
    if (index < 0 || index >= rowCount()) return;
    const float low = offsetOf(index).y, high = low + source()->rowSizeAt(this, index).height;
    const float y = std::max(std::min(offset().y, viewSize().height - high), -low);
    if (y != offset().y) setOffset({offset().x, y});
}

void TableView::updateContentSize() {
    if (!isGrid()) return ListView::updateContentSize();
    const Ref<Node> self(this);
    _cell = source() ? source()->rowSize(this) : Size{};
    const int rows = (rowCount() + _columns - 1) / _columns;
    setScrollSize({float(_columns) * _cell.width, float(rows) * _cell.height});
}

Vec2 TableView::offsetOfUnflipped(int index) const {
    if (!isGrid()) return ListView::offsetOfUnflipped(index);
    return {float(index % _columns) * _cell.width, float(index / _columns) * _cell.height};
}

Vec2 TableView::offsetOf(int index) const {
    if (!isGrid()) return ListView::offsetOf(index);
    const Vec2 offset = offsetOfUnflipped(index);
    return fill() == Fill::topDown ? Vec2{offset.x, scrollSize().height - offset.y - _cell.height} : offset;
}

// Right of the last column the count goes on into the next row.
int TableView::indexAtUnflipped(Vec2 offset) const {
    if (!isGrid()) return ListView::indexAtUnflipped(offset);
    if (_cell.width < 1 || _cell.height < 1) return ListRow::none;
    const int index = int(offset.y / _cell.height) * _columns + int(offset.x / _cell.width);
    return index < rowCount() ? std::max(index, 0) : ListRow::none;
}
