#include "engine/render/Renderer.h"
#include "engine/scene/Label.h"

namespace engine {

DigitLabel::DigitLabel() {
    setAnchor({0.5f, 0.5f});
}
DigitLabel::~DigitLabel() = default;

Ref<DigitLabel> DigitLabel::create(const std::string& text, const std::string& image, int cellWidth, int cellHeight,
                                   char first) {
    if (cellWidth <= 0 || cellHeight <= 0) return nullptr;
    const auto texture = TextureCache::load(image);
    if (!texture) return nullptr;
    auto label = make<DigitLabel>();
    label->_first = first;
    label->_cell = {static_cast<float>(cellWidth), static_cast<float>(cellHeight)};
    const int count = static_cast<int>(texture->size().width) / cellWidth;
    for (int i = 0; i < count; ++i) {
        const Rect cell{i * label->_cell.width, 0, label->_cell.width, label->_cell.height};
        label->_cells.push_back(SpriteFrame::create(texture, cell));
    }
    label->setText(text);
    return label;
}

void DigitLabel::setText(const std::string& text) {
    _text = text;
    _shown.clear();
    for (const char character : text) {
        const int cell = character - _first;
        if (cell >= 0 && cell < static_cast<int>(_cells.size())) _shown.push_back(cell);
    }
    setContentSize({_cell.width * static_cast<float>(_shown.size()), _cell.height});
}

void DigitLabel::draw(Renderer& renderer, const Transform& toWorld) {
    Look look;
    look.color = color();
    look.opacity = opacity();
    float x = 0;
    for (const int cell : _shown) {
        renderer.picture(*_cells[cell], {x, 0, _cell.width, _cell.height}, toWorld, look);
        x += _cell.width;
    }
}

}  // namespace engine
