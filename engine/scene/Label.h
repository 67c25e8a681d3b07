#pragma once

#include "engine/scene/Sprite.h"

namespace engine {

enum class Align { left, center, right };
enum class VerticalAlign { top, center, bottom };

// UTF-8 text in a TrueType font. The content size is right at once after any change. It is a sprite in all that
// concerns colour, opacity, blending and drawing, but has no frame of its own.
class Label : public Sprite {
public:
    static constexpr const char* usualFont = "LouLiTi";

    static Ref<Label> create(const std::string& text = {}, float fontSize = 20, const std::string& font = usualFont);

    virtual void setText(const std::string& text);
    const std::string& text() const { return _text; }
    virtual void setFont(const std::string& font);
    const std::string& font() const { return _font; }
    virtual void setFontSize(float size);
    float fontSize() const { return _fontSize; }
    // 0 fits the text; else it is wrapped and cut to this size.
    virtual void setDimensions(Size dimensions);
    Size dimensions() const { return _dimensions; }
    // The most room that the text may take: a longer one gets smaller letters. Without a height it stays unwrapped,
    // with one it wraps at the width. 0 x 0 has no limit; the font size remains the one that was set.
    virtual void setRoom(Size room);
    Size room() const { return _room; }
    virtual void setAlign(Align align);
    Align align() const { return _align; }
    virtual void setVerticalAlign(VerticalAlign align);
    // Around each letter, in points; 0 has none. The size grows by it on each side.
    virtual void setOutline(float width, Color color);
    // A darker copy below the letters; a zero offset has none.
    virtual void setShadow(Vec2 offset, Color4 color);

    Size contentSize() const override;
    void draw(Renderer& renderer, const Transform& toWorld) override;

    Label();
    ~Label() override;

private:
    struct Layout;
    void changed();
    const Layout& layout() const;
    void arrange(Layout& layout, float pixelsPerPoint) const;
    float sizeWithRoom(const std::u32string& text) const;

    std::string _text;
    std::string _font;
    float _fontSize = 20;
    Size _dimensions;
    Size _room;
    Align _align = Align::center;
    VerticalAlign _verticalAlign = VerticalAlign::top;
    float _outlineWidth = 0;
    Color _outlineColor{0, 0, 0};
    Vec2 _shadowOffset;
    Color4 _shadowColor{0, 0, 0, 128};
    mutable std::unique_ptr<Layout> _layout;
};

// Text in a font made of pictures, from a ".fnt" file.
class BitmapLabel : public Node {
public:
    static Ref<BitmapLabel> create() { return make<BitmapLabel>(); }
    static Ref<BitmapLabel> create(const std::string& text, const std::string& fontFile);
    void setText(const std::string& text);
    const std::string& text() const { return _text; }
    void setFontFile(const std::string& file);
    // A longer text gets smaller letters; 0 has no limit.
    void setMostWidth(float width);
    void draw(Renderer& renderer, const Transform& toWorld) override;

    BitmapLabel();
    ~BitmapLabel() override;

private:
    struct Font;
    void arrange();
    struct Letter {
        Ref<SpriteFrame> picture;
        Rect place;
    };
    std::string _text;
    float _mostWidth = 0;
    std::shared_ptr<const Font> _fontData;
    std::vector<Letter> _shown;
};

// Text from a picture of equal cells, the first of which shows the first character.
class DigitLabel : public Node {
public:
    static Ref<DigitLabel> create(const std::string& text, const std::string& image, int cellWidth, int cellHeight,
                                  char first);
    void setText(const std::string& text);
    const std::string& text() const { return _text; }
    void draw(Renderer& renderer, const Transform& toWorld) override;

    DigitLabel();
    ~DigitLabel() override;

private:
    std::string _text;
    std::vector<Ref<SpriteFrame>> _cells;
    std::vector<int> _shown;
    Size _cell;
    char _first = '0';
};

}  // namespace engine
