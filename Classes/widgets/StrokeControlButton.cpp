#include "Classes/widgets/StrokeControlButton.h"

#include "Classes/widgets/StrokeLabel.h"

bool StrokeControlButton::init() {
    if (!ControlButton::init()) return false;
    setTitleLabel(makeTitleLabel(), normal);
    setBackground(NineSlice::create(), normal);
    return true;
}

Ref<Label> StrokeControlButton::makeTitleLabel() {
    return StrokeLabel::create({}, Label::usualFont, 12);
}

void StrokeControlButton::setTitleFont(const std::string&, State state) {
    ControlButton::setTitleFont(Label::usualFont, state);
}

void StrokeControlButton::setTitleSize(float size, State state) {
    const Label* title = titleLabel(state);
    if (!title || dynamic_cast<const StrokeLabel*>(title)) ControlButton::setTitleSize(size, state);
}

bool StrokeControlButton::takeProperty(std::string_view name, const LayoutValue& value) {
    constexpr State states[] = {normal, highlighted, disabled};
    for (int i = 0; i < 3; ++i) {
        if (name == format("titleTTF|%d", i + 1)) return setTitleFont({}, states[i]), true;
        if (name == format("titleTTFSize|%d", i + 1)) return setTitleSize(value.real(), states[i]), true;
    }
    return ControlButton::takeProperty(name, value);
}
