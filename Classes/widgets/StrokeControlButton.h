#pragma once

#include "Classes/widgets/Common.h"

// A control button whose titles have an outline.
class StrokeControlButton : public ControlButton {
public:
    static Ref<StrokeControlButton> create() { return createWithInit<StrokeControlButton>(); }
    bool init() override;

    // Titles are always in the game's font.
    void setTitleFont(const std::string& font, State state) override;
    // Leaves a title of another kind alone.
    void setTitleSize(float size, State state) override;
    // "titleTTF|1" to "titleTTF|3" and "titleTTFSize|1" to "titleTTFSize|3": normal, highlighted, disabled.
    bool takeProperty(std::string_view name, const LayoutValue& value) override;

protected:
    Ref<Label> makeTitleLabel() override;
};
