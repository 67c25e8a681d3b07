#include "Classes/widgets/StrokeLabel.h"

namespace {
constexpr float emptySize = 12;
constexpr Vec2 shadowWay{2, -2};
enum Depth { shadowDepth, textDepth };
}  // namespace

Ref<StrokeLabel> StrokeLabel::create(const std::string& text, const std::string& fontName, float fontSize) {
    const auto label = create();
    label->setFont(fontName);
    label->setFontSize(fontSize);
    label->setText(text);
    return label;
}

bool StrokeLabel::init() {
    if (!Label::init()) return false;
    _ttf = Label::create({}, emptySize);
    _ttf->setAnchor({0, 0});
    add(_ttf, textDepth);
    Label::setFontSize(emptySize);
    setOutline(_strokeSize, _strokeColor);
    return true;
}

// ---- Each value goes to the text on show as well

void StrokeLabel::setText(const std::string& text) {
    if (text == this->text()) return;
    Label::setText(text);
    _ttf->setText(text);
    changed();
}

void StrokeLabel::setFont(const std::string& font) {
    Label::setFont(font);
    _ttf->setFont(font);
    changed();
}

void StrokeLabel::setFontSize(float size) {
    Label::setFontSize(size);
    _ttf->setFontSize(size);
    changed();
}

// The engine counts the outline as a part of the text; here the text alone fills its dimensions.
Size StrokeLabel::withOutline(Size size) const {
    const auto grown = [this](float length) { return length > 0 ? length + 2 * _strokeSize : 0; };
    return {grown(size.width), grown(size.height)};
}

void StrokeLabel::setDimensions(Size dimensions) {
    Label::setDimensions(dimensions);
    _ttf->setDimensions(withOutline(dimensions));
    changed();
}

void StrokeLabel::setRoom(Size room) {
    Label::setRoom(room);
    _ttf->setRoom(withOutline(room));
    changed();
}

void StrokeLabel::setAlign(Align align) {
    Label::setAlign(align);
    _ttf->setAlign(align);
}

void StrokeLabel::setVerticalAlign(VerticalAlign align) {
    Label::setVerticalAlign(align);
    _ttf->setVerticalAlign(align);
}

void StrokeLabel::setColor(Color color) {
    Label::setColor(color);
    _ttf->setColor(color);
}

void StrokeLabel::setOutline(float width, Color color) {
    _strokeSize = std::max(width, 0.0f);
    _strokeColor = color;
    _ttf->setOutline(_strokeSize, color);
    _ttf->setPosition(-_strokeSize, -_strokeSize);
    setDimensions(dimensions());
    setRoom(room());
}

void StrokeLabel::setShadow(Vec2 offset, Color4 color) {
    _ttf->setShadow(offset, color);
}

void StrokeLabel::setStrokeShadow(int on) {
    _strokeShadow = on;
    changed();
}

void StrokeLabel::changed() {
    markMoved();
    if (_shadow) _shadow->removeFromParent();
    _shadow = nullptr;
    if (!_strokeShadow || text().empty()) return;
    _shadow = Label::create(text(), fontSize(), font());
    _shadow->setRoom(room());
    _shadow->setColor({0, 0, 0});
    const Size size = contentSize();
    _shadow->setPosition(Vec2{size.width / 2, size.height / 2} + shadowWay);
    add(_shadow, shadowDepth);
}

Size StrokeLabel::contentSize() const {
    if (!_ttf || text().empty()) return dimensions();
    const Size size = _ttf->contentSize();
    return {size.width - 2 * _strokeSize, size.height - 2 * _strokeSize};
}

bool StrokeLabel::takeProperty(std::string_view name, const LayoutValue& value) {
    if (name == "s") {
        setStrokeSize(value.real());
    } else if (name == "c") {
        const int color = value.integer();
        setStrokeColor({std::uint8_t(color >> 16), std::uint8_t(color >> 8), std::uint8_t(color)});
    } else if (name == "sh") {
        setStrokeShadow(value.integer());
    } else if (name == "font") {
        setFont(usualFont);
    } else {
        return Label::takeProperty(name, value);
    }
    return true;
}
