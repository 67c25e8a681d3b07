#include <algorithm>
#include <cmath>
#include <map>
#include <sstream>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Label.h"

namespace engine {

struct BitmapLabel::Font {
    struct Letter {
        Ref<SpriteFrame> picture;  // null for blanks
        Rect place;                // from the pen at the line's upper edge, y up
        float advance = 0;
    };
    float lineHeight = 0;
    std::map<char32_t, Letter> letters;

    static std::shared_ptr<const Font> load(const std::string& file);
    bool read(const std::string& text);
};

namespace {

using Fields = std::map<std::string, std::string>;

// name=value and name="value with blanks"
Fields fieldsOf(const std::string& line) {
    Fields fields;
    for (std::size_t at = line.find('='); at != line.npos; at = line.find('=', at)) {
        const std::size_t before = line.find_last_of(" \t", at);
        const std::string name = line.substr(before == line.npos ? 0 : before + 1, at - (before + 1));
        const bool quoted = at + 1 < line.size() && line[at + 1] == '"';
        const std::size_t begin = at + (quoted ? 2 : 1);
        const std::size_t end = std::min(line.find_first_of(quoted ? "\"" : " \t\r", begin), line.size());
        fields[name] = line.substr(begin, end - begin);
        at = end;
    }
    return fields;
}

float number(const Fields& fields, const char* name) {
    const auto found = fields.find(name);
    if (found == fields.end()) return 0;
    const float value = std::strtof(found->second.c_str(), nullptr);
    return std::isfinite(value) && std::abs(value) < 1e6f ? value : 0;
}

}  // namespace

bool BitmapLabel::Font::read(const std::string& text) {
    std::istringstream lines(text);
    std::string line;
    Ref<Texture> page;
    while (std::getline(lines, line)) {
        const Fields fields = fieldsOf(line);
        if (line.starts_with("common ")) lineHeight = number(fields, "lineHeight");
        if (line.starts_with("page ") && fields.contains("file")) page = TextureCache::load(fields.at("file"));
        const float id = number(fields, "id");
        if (!line.starts_with("char ") || id < 0) continue;
        const Rect pixels{number(fields, "x"), number(fields, "y"), number(fields, "width"), number(fields, "height")};
        Letter letter;
        letter.advance = number(fields, "xadvance");
        letter.place = {number(fields, "xoffset"), -number(fields, "yoffset") - pixels.height, pixels.width,
                        pixels.height};
        if (page && pixels.width > 0 && pixels.height > 0) letter.picture = SpriteFrame::create(page, pixels);
        letters[static_cast<char32_t>(id)] = std::move(letter);
    }
    return lineHeight > 0 && !letters.empty();
}

std::shared_ptr<const BitmapLabel::Font> BitmapLabel::Font::load(const std::string& file) {
    // Fonts are kept only while labels use them; a name that gives none is logged once.
    static auto& fonts = *new std::map<std::string, std::weak_ptr<const Font>>;
    static auto& missing = *new std::map<std::string, bool>;
    if (auto known = fonts[file].lock()) return known;
    auto font = std::make_shared<Font>();
    if (!font->read(Files::read(file))) {
        if (!std::exchange(missing[file], true)) log("bitmap font \"%s\" is missing or broken", file.c_str());
        return nullptr;
    }
    fonts[file] = font;
    return font;
}

BitmapLabel::BitmapLabel() {
    setAnchor({0.5f, 0.5f});
}
BitmapLabel::~BitmapLabel() = default;

Ref<BitmapLabel> BitmapLabel::create(const std::string& text, const std::string& fontFile) {
    auto label = make<BitmapLabel>();
    label->setFontFile(fontFile);
    label->setText(text);
    return label;
}

void BitmapLabel::setText(const std::string& text) {
    _text = text;
    arrange();
}

void BitmapLabel::setFontFile(const std::string& file) {
    _fontData = Font::load(file);
    arrange();
}

void BitmapLabel::setMostWidth(float width) {
    _mostWidth = width;
    arrange();
}

void BitmapLabel::arrange() {
    _shown.clear();
    if (!_fontData) return setContentSize({});
    static std::u32string text;  // keeps its memory: numbers change while the game plays
    readCharacters(_text, text);
    const float lines = 1 + static_cast<float>(std::count(text.begin(), text.end(), U'\n'));
    float x = 0, top = lines * _fontData->lineHeight, widest = 0;
    for (const char32_t character : text) {
        if (character == U'\n') {
            x = 0;
            top -= _fontData->lineHeight;
            continue;
        }
        const auto letter = _fontData->letters.find(character);
        if (letter == _fontData->letters.end()) continue;
        const Rect& place = letter->second.place;
        if (letter->second.picture)
            _shown.push_back({letter->second.picture, {x + place.x, top + place.y, place.width, place.height}});
        x += letter->second.advance;
        widest = std::max(widest, x);
    }
    const float part = _mostWidth > 0 && widest > _mostWidth ? _mostWidth / widest : 1;
    for (auto& [picture, place] : _shown)
        place = {place.x * part, place.y * part, place.width * part, place.height * part};
    setContentSize({widest * part, text.empty() ? 0 : lines * _fontData->lineHeight * part});
}

void BitmapLabel::draw(Renderer& renderer, const Transform& toWorld) {
    Look look;
    look.color = color();
    look.opacity = opacity();
    for (const auto& letter : _shown) renderer.picture(*letter.picture, letter.place, toWorld, look);
}

}  // namespace engine
