#include "engine/layout/ReadValue.h"

#include <charconv>

#include "engine/base/Files.h"
#include "engine/base/Number.h"
#include "engine/layout/LayoutValue.h"

namespace engine {

namespace layout {

namespace {

// Larger numbers are mistakes, and would only lead to trouble further on.
constexpr double largest = 1e6;

std::string_view textOf(const Json::Value& json) {
    const char* begin = nullptr;
    const char* end = nullptr;
    if (!json.isString() || !json.getString(&begin, &end)) return {};
    return {begin, static_cast<std::size_t>(end - begin)};
}

template <class V, std::size_t N>
bool readWord(const Json::Value& json, const std::pair<const char*, V> (&words)[N], V& value) {
    for (const auto& [word, meaning] : words) {
        if (textOf(json) != word) continue;
        value = meaning;
        return true;
    }
    return false;
}

// Two to five parts of a list into as many places; those behind the required ones may be missing.
template <class... V>
bool readList(const Json::Value& json, Json::ArrayIndex required, V&... places) {
    if (!json.isArray() || json.size() < required || json.size() > sizeof...(places)) return false;
    Json::ArrayIndex next = 0;
    const auto one = [&](auto& place) { return next >= json.size() || read(json[next++], place); };
    return (one(places) && ...);
}

struct Side {
    const char* word;
    float part;
    bool across;  // else up; the centre is both
    bool both;
};
constexpr Side sides[] = {{"left", 0, true, false}, {"right", 1, true, false},    {"bottom", 0, false, false},
                          {"top", 1, false, false}, {"center", 0.5f, true, true}, {"middle", 0.5f, true, true}};

const Side* sideNamed(std::string_view word) {
    for (const Side& side : sides)
        if (word == side.word) return &side;
    return nullptr;
}

// "top left", "center", "right": a side that isn't named is the middle.
bool readSides(std::string_view text, Vec2& parts) {
    const auto words = wordsOf(text);
    if (words.empty() || words.size() > 2) return false;
    parts = {0.5f, 0.5f};
    for (const auto word : words) {
        const Side* side = sideNamed(word);
        if (!side) return false;
        if (!side->both) (side->across ? parts.x : parts.y) = side->part;
    }
    return true;
}

bool readNumber(std::string_view text, float& value) {
    if (text.starts_with('+')) text.remove_prefix(1);
    double number = 0;
    if (text.empty() || engine::readNumber(text, number) != text.size() || !(std::abs(number) <= largest)) return false;
    value = static_cast<float>(number);
    return true;
}

bool readHex(std::string_view text, Color4& value) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
    std::uint32_t bits = 0;
    const auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), bits, 16);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    const auto byte = [bits](int shift) { return static_cast<std::uint8_t>(bits >> shift & 0xFF); };
    value = {byte(24), byte(16), byte(8), byte(0)};
    return true;
}

}  // namespace

std::vector<std::string_view> wordsOf(std::string_view text) {
    std::vector<std::string_view> words;
    for (std::size_t at = 0; (at = text.find_first_not_of(' ', at)) != text.npos;) {
        const std::size_t end = std::min(text.find(' ', at), text.size());
        words.push_back(text.substr(at, end - at));
        at = end;
    }
    return words;
}

bool read(const Json::Value& json, float& value) {
    if (json.isString()) return readNumber(textOf(json), value);  // what parameters make
    if (!json.isNumeric() || !(std::abs(json.asDouble()) <= largest)) return false;
    value = static_cast<float>(json.asDouble());
    return true;
}

bool read(const Json::Value& json, int& value) {
    float number = 0;
    if (!read(json, number)) return false;
    value = static_cast<int>(number);
    return static_cast<float>(value) == number;
}

bool read(const Json::Value& json, bool& value) {
    if (!json.isBool()) return false;
    value = json.asBool();
    return true;
}

bool read(const Json::Value& json, std::string& value) {
    if (json.isString()) {
        value = textOf(json);
        return true;
    }
    if (!json.isNumeric()) return false;
    value = json.asString();
    return true;
}

bool read(const Json::Value& json, std::uint8_t& value) {
    float number = 0;
    if (!read(json, number) || number < 0 || number > 255) return false;
    value = static_cast<std::uint8_t>(number);
    return true;
}

bool read(const Json::Value& json, Vec2& value) {
    return readList(json, 2, value.x, value.y);
}
bool read(const Json::Value& json, Size& value) {
    return readList(json, 2, value.width, value.height);
}

bool read(const Json::Value& json, Color4& value) {
    static constexpr std::pair<const char*, Color4> names[] = {{"white", {255, 255, 255, 255}},
                                                               {"black", {0, 0, 0, 255}}};
    return readHex(textOf(json), value) || readWord(json, names, value) ||
           readList(json, 3, value.r, value.g, value.b, value.a);
}

bool read(const Json::Value& json, Color& value) {
    Color4 color;
    if (!read(json, color)) return false;
    value = {color.r, color.g, color.b};
    return true;
}

// 120, "50%", "50%-20", "right-20"
bool read(const Json::Value& json, Length& value) {
    value = {};
    if (read(json, value.points)) return true;
    std::string text(textOf(json));
    std::erase(text, ' ');
    const std::size_t end = std::min(text.find_first_of("+-", 1), text.size());
    const std::string_view first = std::string_view(text).substr(0, end);
    if (const Side* side = sideNamed(first)) {
        value.part = side->part;
        value.edge = true;
    } else {
        if (!first.ends_with('%') || !readNumber(first.substr(0, first.size() - 1), value.part)) return false;
        value.part /= 100;
    }
    return end == text.size() || readNumber(std::string_view(text).substr(end), value.points);
}

bool read(const Json::Value& json, Lengths& value) {
    return readList(json, 2, value.x, value.y) && !value.x.edge && !value.y.edge;
}

bool read(const Json::Value& json, Place& value) {
    Vec2 parts;
    if (!readSides(textOf(json), parts)) return readList(json, 2, value.x, value.y);
    value.x = {0, parts.x, true};
    value.y = {0, parts.y, true};
    return true;
}

bool read(const Json::Value& json, Room& value) {
    return (read(json, value.x) && !value.x.edge) || read(json, static_cast<Lengths&>(value));
}

bool read(const Json::Value& json, Anchor& value) {
    return readSides(textOf(json), value.parts) || read(json, value.parts);
}

bool read(const Json::Value& json, Scale& value) {
    if (!read(json, value.x)) return readList(json, 2, value.x, value.y);
    value.y = value.x;
    return true;
}

bool read(const Json::Value& json, Flip& value) {
    static constexpr std::pair<const char*, int> names[] = {{"x", 1}, {"y", 2}, {"xy", 3}};
    int bits = 0;
    if (!readWord(json, names, bits)) return false;
    value = {(bits & 1) != 0, (bits & 2) != 0};
    return true;
}

bool read(const Json::Value& json, Alignment& value) {
    Vec2 parts;
    if (!readSides(textOf(json), parts)) return false;
    value.across = parts.x < 0.5f ? Align::left : parts.x > 0.5f ? Align::right : Align::center;
    // Text stands at the top unless the file says "middle" or "bottom".
    const bool middle = textOf(json).find("middle") != std::string_view::npos;
    value.up = middle ? VerticalAlign::center : parts.y < 0.5f ? VerticalAlign::bottom : VerticalAlign::top;
    return true;
}

bool read(const Json::Value& json, Outline& value) {
    return read(json, value.width) || readList(json, 1, value.width, value.color);
}

bool read(const Json::Value& json, Shadow& value) {
    return readList(json, 2, value.offset.x, value.offset.y, value.color);
}

bool read(const Json::Value& json, Picture& value) {
    std::string name;
    if (!read(json, name)) return false;
    value.frame = name.empty() ? nullptr : pictureNamed(name);
    return value.frame || name.empty();
}

bool read(const Json::Value& json, Blend& value) {
    static constexpr std::pair<const char*, Blend> names[] = {{"normal", {}}, {"add", additive}};
    if (readWord(json, names, value)) return true;
    constexpr int factors[] = {Blend::zero, Blend::one, Blend::sourceAlpha, Blend::oneMinusSourceAlpha,
                               Blend::oneMinusDestinationAlpha};
    int source = 0, destination = 0;
    const auto known = [&](int factor) { return std::find(std::begin(factors), std::end(factors), factor); };
    if (!readList(json, 2, source, destination)) return false;
    if (known(source) == std::end(factors) || known(destination) == std::end(factors)) return false;
    value = {static_cast<std::uint16_t>(source), static_cast<std::uint16_t>(destination)};
    return true;
}

bool read(const Json::Value& json, Borders& value) {
    if (textOf(json) == "thirds") return true;
    NineSlice::Insets insets;
    if (read(json, insets.left))
        insets.top = insets.right = insets.bottom = insets.left;
    else if (!readList(json, 4, insets.left, insets.top, insets.right, insets.bottom))
        return false;
    value.insets = insets;
    return true;
}

bool read(const Json::Value& json, ScrollView::Direction& value) {
    using enum ScrollView::Direction;
    static constexpr std::pair<const char*, ScrollView::Direction> names[] = {
        {"horizontal", horizontal}, {"vertical", vertical}, {"both", both}};
    return readWord(json, names, value);
}

bool read(const Json::Value& json, Particles::Mode& value) {
    static constexpr std::pair<const char*, Particles::Mode> names[] = {{"free", Particles::Mode::free},
                                                                        {"grouped", Particles::Mode::grouped}};
    return readWord(json, names, value);
}

Ref<SpriteFrame> pictureNamed(const std::string& name) {
    if (!FrameCache::has(name) && Files::exists(name)) return SpriteFrame::create(TextureCache::load(name));
    return FrameCache::find(name);
}

}  // namespace layout

namespace {
template <class V>
V valueOr(const Json::Value& json, V otherwise) {
    V value = otherwise;
    return layout::read(json, value) ? value : otherwise;
}
}  // namespace

int LayoutValue::integer(int otherwise) const {
    Color color;
    if (_value.isString() && layout::read(_value, color)) return color.r << 16 | color.g << 8 | color.b;
    // Packed colours are larger than any length.
    if (_value.isInt()) return _value.asInt();
    return static_cast<int>(valueOr(_value, static_cast<float>(otherwise)));
}
float LayoutValue::real(float otherwise) const {
    return valueOr(_value, otherwise);
}
std::string LayoutValue::text(const std::string& otherwise) const {
    return valueOr(_value, otherwise);
}
Size LayoutValue::size(Size otherwise) const {
    return valueOr(_value, otherwise);
}

}  // namespace engine
