#pragma once

#include <json/value.h>

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Blend.h"
#include "engine/scene/Label.h"
#include "engine/scene/Particles.h"
#include "engine/scene/ScrollView.h"

// How a layout file writes values. Each read() answers whether the value is one of its kind, and wanted says in
// words what such a value is.
namespace engine::layout {

// One coordinate or side: points, a part of the parent, and for places whether the node's own edge is meant.
struct Length {
    float points = 0;
    float part = 0;
    bool edge = false;
    float of(float parent) const { return points + part * parent; }
};
struct Lengths {  // sizes, and the values of position keys
    Length x, y;
    Size of(Size parent) const { return {x.of(parent.width), y.of(parent.height)}; }
};
struct Place : Lengths {};
struct Room : Lengths {};  // a width, or width and height
struct Anchor {
    Vec2 parts;
};
struct Scale {
    float x = 1, y = 1;
};
struct Flip {
    bool x = false, y = false;
};
struct Alignment {
    Align across = Align::center;
    VerticalAlign up = VerticalAlign::top;
};
struct Outline {
    float width = 0;
    Color color{0, 0, 0};
};
struct Shadow {
    Vec2 offset;
    Color4 color{0, 0, 0, 128};
};
struct Picture {
    Ref<SpriteFrame> frame;  // null for an empty text
};
struct Borders {
    std::optional<NineSlice::Insets> insets;  // null: thirds
};
// Normal, pressed, disabled: one value, a list, or an object with these names.
template <class V>
struct States {
    std::optional<V> values[3];
};

bool read(const Json::Value& json, int& value);
bool read(const Json::Value& json, float& value);
bool read(const Json::Value& json, bool& value);
bool read(const Json::Value& json, std::string& value);
bool read(const Json::Value& json, std::uint8_t& value);
bool read(const Json::Value& json, Vec2& value);
bool read(const Json::Value& json, Size& value);
bool read(const Json::Value& json, Color& value);
bool read(const Json::Value& json, Color4& value);
bool read(const Json::Value& json, Length& value);
bool read(const Json::Value& json, Lengths& value);
bool read(const Json::Value& json, Place& value);
bool read(const Json::Value& json, Room& value);
bool read(const Json::Value& json, Anchor& value);
bool read(const Json::Value& json, Scale& value);
bool read(const Json::Value& json, Flip& value);
bool read(const Json::Value& json, Alignment& value);
bool read(const Json::Value& json, Outline& value);
bool read(const Json::Value& json, Shadow& value);
bool read(const Json::Value& json, Picture& value);
bool read(const Json::Value& json, Blend& value);
bool read(const Json::Value& json, Borders& value);
bool read(const Json::Value& json, ScrollView::Direction& value);
bool read(const Json::Value& json, Particles::Mode& value);

template <class V>
bool read(const Json::Value& json, States<V>& states) {
    constexpr const char* names[] = {"normal", "pressed", "disabled"};
    for (int i = 0; i < 3; ++i) {
        const Json::Value* part = nullptr;
        if (json.isObject()) part = json.find(names[i], names[i] + std::strlen(names[i]));
        if (json.isArray() && i < static_cast<int>(json.size())) part = &json[i];
        if (!json.isObject() && !json.isArray() && i == 0) part = &json;
        if (!part || part->isNull()) continue;
        V value{};
        if (!read(*part, value)) return false;
        states.values[i] = value;
    }
    return states.values[0] || states.values[1] || states.values[2];
}

template <class V>
inline constexpr const char* wanted = "";
template <>
inline constexpr const char* wanted<int> = "a whole number";
template <>
inline constexpr const char* wanted<float> = "a number";
template <>
inline constexpr const char* wanted<bool> = "true or false";
template <>
inline constexpr const char* wanted<std::string> = "a text";
template <>
inline constexpr const char* wanted<std::uint8_t> = "a number from 0 to 255";
template <>
inline constexpr const char* wanted<Vec2> = "two numbers";
template <>
inline constexpr const char* wanted<Color> = "a colour such as \"#ffcc00\"";
template <>
inline constexpr const char* wanted<Color4> = "a colour such as \"#ffcc0080\"";
template <>
inline constexpr const char* wanted<Lengths> = "two lengths such as [120, \"50%\"]";
template <>
inline constexpr const char* wanted<Place> = "a place such as [120, \"top-20\"] or \"center\"";
template <>
inline constexpr const char* wanted<Room> = "a width such as 140, or width and height";
template <>
inline constexpr const char* wanted<Anchor> = "a side such as \"left\" or two parts such as [0, 0.5]";
template <>
inline constexpr const char* wanted<Scale> = "a number or two";
template <>
inline constexpr const char* wanted<Flip> = "\"x\", \"y\" or \"xy\"";
template <>
inline constexpr const char* wanted<Alignment> = "sides such as \"left\" or \"right middle\"";
template <>
inline constexpr const char* wanted<Outline> = "a width, or width and colour such as [2, \"#402010\"]";
template <>
inline constexpr const char* wanted<Shadow> = "an offset and perhaps a colour such as [1, -2, \"#00000080\"]";
template <>
inline constexpr const char* wanted<Picture> = "the name of a frame or picture that is there";
template <>
inline constexpr const char* wanted<Blend> = "\"normal\", \"add\" or two blend factors";
template <>
inline constexpr const char* wanted<ScrollView::Direction> = "\"horizontal\", \"vertical\" or \"both\"";
template <>
inline constexpr const char* wanted<Particles::Mode> = "\"free\" or \"grouped\"";
template <>
inline constexpr const char* wanted<Borders> = "a border, four (left, top, right, bottom) or \"thirds\"";
template <class V>
inline constexpr const char* wanted<States<V>> = "one value, or a list of up to three: normal, pressed, disabled";

// What stands between the blanks, as parts of the text.
std::vector<std::string_view> wordsOf(std::string_view text);

// A frame of a sheet or a picture file; null, with one log line for each name, when there is neither.
Ref<SpriteFrame> pictureNamed(const std::string& name);

}  // namespace engine::layout
