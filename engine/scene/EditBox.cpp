#include "engine/scene/EditBox.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

constexpr float margin = 12;  // between the border and the text
constexpr float blinkSeconds = 0.5f;
constexpr float longestWhole = 1.5f;  // boxes
constexpr Color placeholderGrey{160, 160, 160};

Weak<EditBox>& edited() {
    static Weak<EditBox> box;
    return box;
}

bool startsCharacter(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) != 0x80;
}

int characters(const std::string& text) {
    return static_cast<int>(std::count_if(text.begin(), text.end(), startsCharacter));
}

// Asked first of all while a box is edited, and claims nothing: a tap beside the box ends the editing, whoever takes
// the tap.
class Elsewhere : public Node {
public:
    bool touchBegan(const Touch& touch) override {
        const Ref<EditBox> box(EditBox::current());
        if (box && !box->covers(touch.location)) box->endEditing();
        return false;
    }
};

// What is typed, cut off where the border begins.
class Inside : public Node {
public:
    void visit(Renderer& renderer, const Transform& parentToWorld) override {
        const Size size = parent()->contentSize();
        renderer.pushClip(parentToWorld.apply(Rect{border, 0, size.width - 2 * border, size.height}));
        Node::visit(renderer, parentToWorld);
        renderer.popClip();
    }

private:
    static constexpr float border = margin - 4;
};

}  // namespace

Ref<EditBox> EditBox::create(Size size, Ref<NineSlice> background) {
    auto box = createWithInit<EditBox>();
    if (!box) return nullptr;
    box->setContentSize(size);
    box->setBackground(std::move(background));
    return box;
}

void EditBox::setBackground(Ref<NineSlice> background) {
    if (_background) _background->removeFromParent();
    _background = std::move(background);
    if (!_background) return;
    _background->setAnchor({0, 0});
    _background->setPosition(0, 0);
    _background->setContentSize(contentSize());
    add(_background, -1);
}

bool EditBox::init() {
    if (!Layer::init()) return false;
    setIgnoreAnchor(false);
    _label = Label::create();
    _placeholder = Label::create();
    _placeholder->setColor(placeholderGrey);
    _caret = ColorLayer::create({255, 255, 255, 255}, {2, 20});
    _elsewhere = make<Elsewhere>();
    _caret->setVisible(false);
    const auto inside = make<Inside>();
    for (const auto& child : std::initializer_list<Ref<Node>>{_placeholder, _label, _caret}) inside->add(child);
    add(inside);
    add(_elsewhere);
    setContentSize({});
    setTouchPriority(0, true);
    setTouchEnabled(true);
    return true;
}

// ---- Look

void EditBox::setText(const std::string& text) {
    _text = text;
    show();
}

void EditBox::setFont(const std::string& font, float size) {
    _label->setFont(font);
    _label->setFontSize(size);
    show();
}

void EditBox::setPlaceholder(const std::string& text) {
    _placeholder->setText(text);
    show();
}

void EditBox::setPlaceholderFont(const std::string& font, float size) {
    _placeholder->setFont(font);
    _placeholder->setFontSize(size);
    show();
}

void EditBox::setPlaceholderColor(Color color) {
    _placeholder->setColor(color);
}

void EditBox::setPassword(bool password) {
    _password = password;
    show();
}

void EditBox::setContentSize(Size size) {
    Layer::setContentSize(size);
    if (_background) _background->setContentSize(size);
    if (_label) show();
}

std::string EditBox::shownText() const {
    const std::string text = _text + _unfinished;
    if (!_password) return text;
    std::string dots;
    for (int i = characters(text); i > 0; --i) dots += "•";
    return dots;
}

void EditBox::show() {
    const std::string shown = shownText();
    const Size size = contentSize();
    const float room = size.width - 2 * margin;
    _label->setText(shown);
    _label->setRoom({});
    // Somewhat smaller letters are still read; of a longer text the beginning shows.
    if (!isEditing() && _label->contentSize().width < longestWhole * room) _label->setRoom({room, 0});
    _placeholder->setVisible(shown.empty());

    const float width = _label->contentSize().width;
    // While the player types, the end of a long text is what shows.
    const float left = isEditing() && width > room ? size.width - margin - width : margin;
    for (const auto& label : {_label, _placeholder}) label->setAnchor({0, 0.5f});
    _label->setPosition(left, size.height / 2);
    _placeholder->setPosition(margin, size.height / 2);
    _caret->setContentSize({2, _label->fontSize()});
    _caret->setPosition(shown.empty() ? margin : left + width, (size.height - _label->fontSize()) / 2);
}

// ---- Editing

EditBox* EditBox::current() {
    return edited().get();
}

template <class... A>
void EditBox::tell(void (EditDelegate::*what)(EditBox*, A...), std::type_identity_t<A>... arguments) {
    const Ref<Node> self(this);
    if (const Ref<Object> owner = _delegateOwner.lock()) (_delegate->*what)(this, arguments...);
}

void EditBox::beginEditing() {
    const Ref<Node> self(this);
    if (isEditing() || !isOnStage() || !isVisibleWithAncestors()) return;
    if (const Ref<EditBox> other = edited().lock()) other->endEditing();
    if (current() || !isOnStage()) return;  // the other box's delegate has decided otherwise
    edited() = this;
    Stage::get().touches().add(_elsewhere.get(), std::numeric_limits<int>::min(), false);
    _blink = 0;
    _caret->setVisible(true);
    schedule(&EditBox::tick);
    show();
    tell(&EditDelegate::editingBegan);
}

void EditBox::endEditing() {
    if (!isEditing()) return;
    edited() = nullptr;
    Stage::get().touches().remove(_elsewhere.get());
    unschedule(&EditBox::tick);
    _caret->setVisible(false);
    _unfinished.clear();
    show();
    tell(&EditDelegate::editingEnded);
}

void EditBox::tick(float seconds) {
    if (!isVisibleWithAncestors()) return endEditing();
    _blink = std::fmod(_blink + seconds, 2 * blinkSeconds);
    _caret->setVisible(_blink < blinkSeconds);
}

void EditBox::changeTo(std::string text) {
    if (text == _text) return show();
    _text = std::move(text);
    show();
    tell(&EditDelegate::textChanged, std::string(_text));
}

void EditBox::type(const std::string& text) {
    const Ref<Node> self(this);
    beginEditing();
    if (!isEditing()) return;
    _unfinished.clear();
    std::string longer = _text;
    int room = _maxLength > 0 ? _maxLength - characters(_text) : std::numeric_limits<int>::max();
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (startsCharacter(text[i]) && --room < 0) break;
        if (static_cast<unsigned char>(text[i]) >= ' ') longer += text[i];  // one line, no control characters
    }
    changeTo(std::move(longer));
}

void EditBox::compose(const std::string& unfinished) {
    if (!isEditing()) return;
    _unfinished = unfinished;
    show();
}

void EditBox::eraseLast() {
    if (!isEditing() || _text.empty()) return;
    std::string shorter = _text;
    while (!shorter.empty() && !startsCharacter(shorter.back())) shorter.pop_back();
    if (!shorter.empty()) shorter.pop_back();
    changeTo(std::move(shorter));
}

void EditBox::pressReturn() {
    if (!isEditing()) return;
    const Ref<Node> self(this);
    endEditing();
    tell(&EditDelegate::returnPressed);  // the delegate may go on editing
}

void EditBox::setVisible(bool visible) {
    Layer::setVisible(visible);
    if (!visible) endEditing();
}

void EditBox::onExit() {
    _finger.reset();
    endEditing();
    Layer::onExit();
}

// ---- Touches

bool EditBox::touchBegan(const Touch& touch) {
    if (_finger && _finger != touch.id) return false;
    _finger.reset();
    if (!isVisibleWithAncestors() || !covers(touch.location)) return false;
    _finger = touch.id;
    return true;
}

void EditBox::touchEnded(const Touch& touch) {
    if (_finger != touch.id) return;
    _finger.reset();
    if (covers(touch.location)) beginEditing();
}

void EditBox::touchCancelled(const Touch& touch) {
    if (_finger == touch.id) _finger.reset();
}

}  // namespace engine
