#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/render/Texture.h"

typedef struct FT_FaceRec_* FT_Face;

namespace engine {

// One letter as it was drawn: white, so that its colour comes from the vertices. Lengths are pixels of the surface.
struct Glyph {
    Ref<Texture> picture;  // null for blanks
    int left = 0;          // from the pen to the picture's left edge
    int top = 0;           // from the baseline up to its upper edge
};

// A TrueType font. Each letter is drawn once for each size and outline, and kept with small pictures on their pages.
class Font {
public:
    // An unknown name gives the Chinese font.
    static Font& named(const std::string& name);

    // Parts of the font size.
    float ascent() const { return _ascent; }
    float descent() const { return _descent; }
    float advance(char32_t character);

    // With an outline the glyph is the ring around the letter alone: the letter's own glyph fills its middle.
    std::shared_ptr<const Glyph> glyph(char32_t character, float pixels, float outline = 0);

    explicit Font(const std::string& file);
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

private:
    struct Letter {
        unsigned index = 0;
        float advance = 0;
    };
    const Letter& letter(char32_t character);
    void dropUnused();

    FT_Face _face = nullptr;
    float _ascent = 0.9f;
    float _descent = 0.25f;
    std::unordered_map<char32_t, Letter> _letters;
    std::unordered_map<std::uint64_t, std::shared_ptr<const Glyph>> _glyphs;
    std::size_t _limit = 4096;
};

}  // namespace engine
