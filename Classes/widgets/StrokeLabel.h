#pragma once

#include "Classes/widgets/Common.h"

// The game's usual text: with an outline, and a shadow when asked for. Its size is that of the text alone, the outline
// stands out around it. What shows are its children: fades of a whole screen reach them, the label's own opacity
// doesn't.
class StrokeLabel : public Label {
public:
    static Ref<StrokeLabel> create() { return createWithInit<StrokeLabel>(); }
    static Ref<StrokeLabel> create(const std::string& text, const std::string& fontName, float fontSize);
    bool init() override;

    void setText(const std::string& text) override;
    void setFont(const std::string& font) override;
    void setFontSize(float size) override;
    void setDimensions(Size dimensions) override;
    void setRoom(Size room) override;
    void setAlign(Align align) override;
    void setVerticalAlign(VerticalAlign align) override;
    void setColor(Color color) override;
    void setOutline(float width, Color color) override;
    void setShadow(Vec2 offset, Color4 color) override;

    void setStrokeColor(Color color) { setOutline(_strokeSize, color); }
    Color getStrokeColor() const { return _strokeColor; }
    void setStrokeSize(float size) { setOutline(size, _strokeColor); }
    float getStrokeSize() const { return _strokeSize; }
    // A black copy of the text as one line, whatever its dimensions: for short texts.
    void setStrokeShadow(int on);
    int getStrokeShadow() const { return _strokeShadow; }
    // The text that is seen.
    Label* getTTF() const { return _ttf.get(); }

    Size contentSize() const override;
    void draw(Renderer&, const Transform&) override {}
    // "s": the outline's width, "c": its colour, "sh": the shadow. The font is always the game's own.
    bool takeProperty(std::string_view name, const LayoutValue& value) override;

private:
    void changed();
    Size withOutline(Size size) const;

    Ref<Label> _ttf;
    Ref<Label> _shadow;
    float _strokeSize = 2;
    Color _strokeColor{1, 1, 1};
    int _strokeShadow = 0;
};
