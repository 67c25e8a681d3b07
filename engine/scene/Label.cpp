#include "engine/scene/Label.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Utf8.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Font.h"
#include "engine/scene/Stage.h"
#include "engine/scene/TextLines.h"

namespace engine {

// Where each letter stands, in points; and, for the scale that was drawn last, its pictures in whole pixels.
struct Label::Layout {
    struct Letter {
        char32_t character;
        Vec2 pen;
    };
    struct Picture {
        std::shared_ptr<const Glyph> glyph;
        Rect place;   // points
        Rect texels;  // what shows of the picture, from its top left
    };
    Size size;
    float fontSize = 0;
    std::vector<Letter> letters;
    float lastScale = 0;  // of the label itself, when it was drawn last
    float pixelsPerPoint = 0;
    std::vector<Picture> outlines;
    std::vector<Picture> fills;

    static void draw(const std::vector<Picture>& pictures, Renderer& renderer, const Transform& toWorld, Color color,
                     int alpha, Blend blend);
};

Label::Label() : _font(usualFont) {
    setAnchor({0.5f, 0.5f});
}
Label::~Label() = default;

Ref<Label> Label::create(const std::string& text, float fontSize, const std::string& font) {
    auto label = createWithInit<Label>();
    if (!label) return nullptr;
    label->setFont(font);
    label->setFontSize(fontSize);
    label->setText(text);
    return label;
}

void Label::changed() {
    _layout = nullptr;
    markMoved();
}

namespace {
template <class T>
bool assign(T& place, const T& value) {
    if (place == value) return false;
    place = value;
    return true;
}
}  // namespace

void Label::setText(const std::string& text) {
    if (assign(_text, text)) changed();
}
void Label::setFont(const std::string& font) {
    if (assign(_font, font)) changed();
}
void Label::setFontSize(float size) {
    if (assign(_fontSize, size)) changed();
}
void Label::setDimensions(Size dimensions) {
    if (assign(_dimensions, dimensions)) changed();
}
void Label::setRoom(Size room) {
    if (assign(_room, room)) changed();
}
void Label::setAlign(Align align) {
    if (assign(_align, align)) changed();
}
void Label::setVerticalAlign(VerticalAlign align) {
    if (assign(_verticalAlign, align)) changed();
}
void Label::setOutline(float width, Color color) {
    _outlineColor = color;
    if (assign(_outlineWidth, std::max(width, 0.0f))) changed();
}
void Label::setShadow(Vec2 offset, Color4 color) {
    _shadowOffset = offset;
    _shadowColor = color;
}

Size Label::contentSize() const {
    return layout().size;
}

// The largest letters that leave the text in its room. They grow in half points, so that few sizes of them are drawn.
float Label::sizeWithRoom(const std::u32string& text) const {
    constexpr int smallest = 16;
    if (_room.width <= 0) return _fontSize;
    Font& font = Font::named(_font);
    const float border = 2 * _outlineWidth;
    const auto fits = [&](float size) {
        const float wrapAt = _room.height > 0 ? std::max(_room.width - border, 0.01f) : 0;
        const auto lines = breakLines(text, wrapAt, [&](char32_t character) { return font.advance(character) * size; });
        const float height = (font.ascent() + font.descent()) * size * static_cast<float>(lines.size()) + border;
        return (_room.height <= 0 || height <= _room.height) &&
               std::all_of(lines.begin(), lines.end(),
                           [&](auto& line) { return line.width + border <= _room.width + 0.01f; });
    };
    if (fits(_fontSize)) return _fontSize;
    int low = smallest, high = static_cast<int>(_fontSize * 2);
    while (low < high) {
        const int middle = (low + high + 1) / 2;
        if (fits(static_cast<float>(middle) / 2))
            low = middle;
        else
            high = middle - 1;
    }
    return std::min(static_cast<float>(low) / 2, _fontSize);
}

const Label::Layout& Label::layout() const {
    if (_layout) return *_layout;
    _layout = std::make_unique<Layout>();
    Layout& made = *_layout;
    const std::u32string text = charactersOf(_text);
    if (text.empty()) {
        made.size = _dimensions;
        return made;
    }
    Font& font = Font::named(_font);
    const float fontSize = made.fontSize = sizeWithRoom(text);
    const float lineHeight = (font.ascent() + font.descent()) * fontSize;
    const float border = 2 * _outlineWidth;
    const auto advance = [&](char32_t character) { return font.advance(character) * fontSize; };
    const float width = _dimensions.width > 0 ? _dimensions.width : _room.height > 0 ? _room.width : 0;
    const float room = width > 0 ? std::max(width - border, 0.01f) : 0;
    const auto lines = breakLines(text, room, advance);

    float widest = 0;
    for (const auto& line : lines) widest = std::max(widest, line.width);
    const float height = lineHeight * static_cast<float>(lines.size()) + border;
    made.size = {_dimensions.width > 0 ? _dimensions.width : std::ceil(widest + border),
                 _dimensions.height > 0 ? _dimensions.height : std::ceil(height)};

    const float spare = made.size.height - height;
    float baseline = made.size.height - _outlineWidth - font.ascent() * fontSize -
                     (_verticalAlign == VerticalAlign::top      ? 0
                      : _verticalAlign == VerticalAlign::center ? spare / 2
                                                                : spare);
    for (const auto& line : lines) {
        const float free = made.size.width - border - line.width;
        float x = _outlineWidth + (_align == Align::left ? 0 : _align == Align::center ? free / 2 : free);
        for (std::size_t i = line.begin; i < line.end; ++i) {
            made.letters.push_back({text[i], {x, baseline}});
            x += advance(text[i]);
        }
        baseline -= lineHeight;
    }
    return made;
}

void Label::draw(Renderer& renderer, const Transform& toWorld) {
    if (_text.empty() || opacity() == 0 || _fontSize <= 0) return;
    layout();
    Layout& made = *_layout;

    // Letters are drawn for just the pixels that they cover, and stand on whole ones: else their edges blur. While the
    // scale changes, larger ones serve all its steps.
    const float surface = Stage::get().pixelsPerPoint();
    const float scale = std::sqrt(std::abs(toWorld.a * toWorld.d - toWorld.b * toWorld.c));
    if (!(scale > 0)) return;
    const bool upright = toWorld.b == 0 && toWorld.c == 0 && toWorld.a == toWorld.d && toWorld.a > 0;
    const bool steady = scale == 1 || made.lastScale == 0 || made.lastScale == scale;
    made.lastScale = scale;
    const float wanted = surface * (upright && steady ? scale : std::exp2(std::ceil(std::log2(scale * 1.4f))));
    const float pixels = std::clamp(wanted, 0.25f, std::max(200 / made.fontSize, surface));
    if (made.pixelsPerPoint != pixels) arrange(made, pixels);

    Transform place = toWorld;
    if (upright && steady) {
        const Rect area = Stage::get().viewport();
        place.tx = (std::round(place.tx * surface + area.x) - area.x) / surface;
        place.ty = (std::round(place.ty * surface + area.y) - area.y) / surface;
    }
    const auto show = [&](const std::vector<Layout::Picture>& pictures, const Transform& transform, Color color,
                          int alpha) { Layout::draw(pictures, renderer, transform, color, alpha, blend()); };
    if (_shadowOffset != Vec2{} && _shadowColor.a > 0) {
        const Transform below = place * Transform{1, 0, 0, 1, _shadowOffset.x, _shadowOffset.y};
        const Color dark{_shadowColor.r, _shadowColor.g, _shadowColor.b};
        show(made.outlines, below, dark, _shadowColor.a * opacity() / 255);
        show(made.fills, below, dark, _shadowColor.a * opacity() / 255);
    }
    show(made.outlines, place, _outlineColor, opacity());
    show(made.fills, place, color(), opacity());
}

void Label::Layout::draw(const std::vector<Picture>& pictures, Renderer& renderer, const Transform& toWorld,
                         Color color, int alpha, Blend blend) {
    const auto part = [alpha](std::uint8_t value) { return static_cast<std::uint8_t>(value * alpha / 255); };
    const Color4 premultiplied{part(color.r), part(color.g), part(color.b), static_cast<std::uint8_t>(alpha)};
    for (const auto& picture : pictures)
        renderer.texels(*picture.glyph->picture, picture.texels, picture.place, toWorld, premultiplied, blend);
}

void Label::arrange(Layout& made, float scale) const {
    made.pixelsPerPoint = scale;
    made.outlines.clear();
    made.fills.clear();
    Font& font = Font::named(_font);
    const Rect box{0, 0, _dimensions.width > 0 ? _dimensions.width : 1e6f,
                   _dimensions.height > 0 ? _dimensions.height : 1e6f};
    const bool cut = _dimensions != Size{};
    const auto add = [&](std::vector<Layout::Picture>& pictures, const Layout::Letter& letter, float outline) {
        auto glyph = font.glyph(letter.character, made.fontSize * scale, outline * scale);
        if (!glyph->picture) return;
        const Size size = glyph->picture->size();
        const float left = std::round(letter.pen.x * scale) + static_cast<float>(glyph->left);
        const float top = std::round(letter.pen.y * scale) + static_cast<float>(glyph->top);
        Rect place{left / scale, (top - size.height) / scale, size.width / scale, size.height / scale};
        Rect texels{0, 0, size.width, size.height};
        if (cut) {
            const float lower = _dimensions.height > 0 ? std::max(place.y, 0.0f) : place.y;
            const float first = _dimensions.width > 0 ? std::max(place.x, 0.0f) : place.x;
            const float right = std::min(place.right(), box.width), upper = std::min(place.top(), box.height);
            if (right <= first || upper <= lower) return;
            texels = {(first - place.x) * scale, (place.top() - upper) * scale, (right - first) * scale,
                      (upper - lower) * scale};
            place = {first, lower, right - first, upper - lower};
        }
        pictures.push_back({std::move(glyph), place, texels});
    };
    for (const auto& letter : made.letters) {
        if (_outlineWidth > 0) add(made.outlines, letter, _outlineWidth);
        add(made.fills, letter, 0);
    }
}

}  // namespace engine
