#include "engine/scene/ControlButton.h"

namespace engine {

Ref<ControlButton> ControlButton::create(Ref<Label> title, Ref<NineSlice> background) {
    auto button = createWithInit<ControlButton>();
    if (!button) return nullptr;
    Size size;
    if (title) size = title->contentSize();
    if (background && background->contentSize() != Size{}) size = background->contentSize();
    if (title) button->setTitleLabel(std::move(title), normal);
    if (background) button->setBackground(std::move(background), normal);
    button->setContentSize(size);
    return button;
}

bool ControlButton::init() {
    if (!Layer::init()) return false;
    setIgnoreAnchor(false);
    setContentSize({});
    setTouchPriority(0, true);
    setTouchEnabled(true);
    return true;
}

// ---- Looks

ControlButton::Look& ControlButton::look(State state) {
    return _looks[state == highlighted ? 1 : state == disabled ? 2 : 0];
}

ControlButton::State ControlButton::state() const {
    return !_enabled ? disabled : _pressed ? highlighted : normal;
}

Ref<Label> ControlButton::makeTitleLabel() {
    return Label::create();
}

// The state's own label, made when it has none yet, for setting one of its properties.
Label& ControlButton::ownTitle(State state, Own what) {
    Look& look = this->look(state);
    if (!look.title) {
        look.title = makeTitleLabel();
        look.title->setAnchor({0.5f, 0.5f});
        add(look.title, 1);
    }
    look.own |= what;
    return *look.title;
}

void ControlButton::setTitle(const std::string& title, State state) {
    ownTitle(state, text).setText(title);
    showState();
}

void ControlButton::setTitleFont(const std::string& font, State state) {
    ownTitle(state, Own::font).setFont(font);
    showState();
}

void ControlButton::setTitleSize(float size, State state) {
    ownTitle(state, Own::size).setFontSize(size);
    showState();
}

void ControlButton::setTitleColor(Color color, State state) {
    ownTitle(state, Own::color).setColor(color);
    showState();
}

void ControlButton::setTitleLabel(Ref<Label> label, State state) {
    Look& look = this->look(state);
    if (look.title != label) {
        remove(look.title.get());
        look.title = label;
        if (label) {
            label->setAnchor({0.5f, 0.5f});
            add(label, 1);
        }
    }
    look.own = label ? unsigned{all} : 0;
    showState();
}

Label* ControlButton::titleLabel(State state) const {
    const Look& own = look(state);
    return own.title ? own.title.get() : look(normal).title.get();
}

void ControlButton::setBackground(Ref<NineSlice> background, State state) {
    Look& look = this->look(state);
    if (look.background != background) {
        remove(look.background.get());
        look.background = background;
        if (background) {
            background->setAnchor({0, 0});
            background->setPosition(0, 0);
            add(background, 0);
        }
    }
    showState();
}

void ControlButton::setBackgroundFrame(Ref<SpriteFrame> frame, State state) {
    if (!frame) return;
    if (look(state).background) {
        look(state).background->setFrame(std::move(frame));
    } else {
        setBackground(NineSlice::create(std::move(frame)), state);
    }
}

void ControlButton::showState() {
    const Look& own = look(state());
    const Look& usual = look(normal);
    Label* title = titleLabel(state());
    const NineSlice* background = own.background ? own.background.get() : usual.background.get();
    if (own.title && usual.title && own.title != usual.title) {
        if (!(own.own & text)) title->setText(usual.title->text());
        if (!(own.own & Own::font)) title->setFont(usual.title->font());
        if (!(own.own & Own::size)) title->setFontSize(usual.title->fontSize());
        if (!(own.own & Own::color)) title->setColor(usual.title->color());
    }
    const Size size = contentSize();
    for (const Look& look : _looks) {
        if (look.title) {
            look.title->setVisible(look.title == title);
            look.title->setPosition(size.width / 2, size.height / 2);
        }
        if (look.background) {
            look.background->setVisible(look.background == background);
            look.background->setContentSize(size);
        }
    }
}

void ControlButton::setContentSize(Size size) {
    Layer::setContentSize(size);
    showState();
}

void ControlButton::setEnabled(bool enabled) {
    _enabled = enabled;
    showState();
}

// ---- Touches

void ControlButton::press(bool pressed) {
    if (std::exchange(_pressed, pressed) != pressed) showState();
}

bool ControlButton::touchBegan(const Touch& touch) {
    if (_finger && _finger != touch.id) return false;
    _finger.reset();
    const bool taken = _enabled && isVisibleWithAncestors() && covers(touch.location);
    if (taken) _finger = touch.id;
    press(taken);
    return taken;
}

void ControlButton::touchMoved(const Touch& touch) {
    if (_finger == touch.id) press(covers(touch.location));
}

void ControlButton::touchEnded(const Touch& touch) {
    if (_finger != touch.id) return;
    const Ref<Node> self(this);
    _finger.reset();
    press(false);
    if (_enabled && covers(touch.location)) _handler(this);
}

void ControlButton::touchCancelled(const Touch& touch) {
    if (_finger != touch.id) return;
    _finger.reset();
    press(false);
}

void ControlButton::onExit() {
    _finger.reset();
    press(false);
    Layer::onExit();
}

}  // namespace engine
