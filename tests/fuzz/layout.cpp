/*
 * Plays two layouts for each input through playLayout. The first is the input itself, if it is
 * JSON. The second is a mixed copy of it, or of the built-in layout when the input cannot be
 * parsed, so every input gets as far as a layout reader.
 */
#include <random>

#include "tests/fuzz/PlayLayout.h"

namespace {

// Parts refer to each other by name: the style "row" names "big", "start" names the sequence "a",
// and the sequences name nodes such as "_a" and "_inner". Mixing therefore breaks links as well as
// values.
constexpr const char* everyKind = R"({"class": "Screen", "sheets": ["none.plist"], "values": {"gold": "#ffcc00"},
 "styles": {"row": {"style": "big", "node": [{"label": "$caption", "name": "$value"}]}, "big": {"scale": 1.5}},
 "layer": [
  {"fill": "#00000080", "size": ["50%", "100%-20"], "blend": "add"},
  {"sprite": "", "insets": "thirds", "size": [40, 30], "at": "top right", "flip": "xy", "blend": [1, 771]},
  {"slice": "", "insets": [1, 2, 3, 4], "size": [100, 90], "caption": "天地"},
  {"label": "天地 abc", "fontSize": 22.5, "size": [60, 40], "align": "left middle", "outline": [2, "$gold"], "shadow": [1, -1]},
  {"bitmapLabel": "12", "font": "common.fnt"},
  {"button": "", "size": [50, 50], "at": ["right-10", "50%+3"], "tap": "a:", "enabled": false, "caption": {"label": "x"}},
  {"menu": [{"item": [], "size": [5, 5]}], "touchPriority": -129},
  {"control": ["a", "b", "c"], "titleSize": {"normal": 20}, "titleColor": "#102030", "background": "", "size": [90, 40]},
  {"scroll": [{"fill": "white", "size": [300, 300]}], "size": [100, 100], "scrollSize": [300, 300], "direction": "both"},
  {"particles": "none.plist", "mode": "free"},
  {"layout": {"layer": [{"style": "row", "$caption": "b", "$value": "_b"}], "sequences": {"x": "fade in"}}, "name": "_inner"},
  {"style": "row", "$caption": "a$i", "$value": "_a", "repeat": 6, "columns": 3, "step": [10, -10], "at": [5, 5]}],
 "start": "a", "sequences": {"a": {"do": ["_a pop in 0.1 after 0.1 each 0.1", "spin 3"], "loop": true}, "b": ["_a[2] shake", "_inner slide out left"]}})";

// Lists a value before its parts: {"a": [1, 2]} gives four places, the object, the array, 1 and 2.
// The pointers hold only until the tree changes.
void collect(Json::Value& value, std::vector<Json::Value*>& places) {
    places.push_back(&value);
    if (value.isArray() || value.isObject())
        for (auto& part : value) collect(part, places);
}

// Values that trade places get further than changed letters, which mostly break the JSON.
Json::Value mixed(Json::Value text, std::size_t seed) {
    std::minstd_rand random(static_cast<unsigned>(seed));
    for (auto changes = 1 + random() % 6; changes > 0; --changes) {
        // Gathered anew for each change, since the last assignment may have destroyed values that
        // the old pointers led to.
        std::vector<Json::Value*> places;
        collect(text, places);
        // The copy is needed because the target may contain the source, and overwriting it would
        // destroy the source midway. The root is a place too, so the whole layout can shrink to a
        // single number.
        const Json::Value taken = *places[random() % places.size()];
        *places[random() % places.size()] = taken;
    }
    return text;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    const std::string_view input(reinterpret_cast<const char*>(bytes), size);
    const auto text = json::parse(input);
    if (text) playLayout(*text);
    playLayout(mixed(text ? *text : json::parse(everyKind).value(), std::hash<std::string_view>()(input)));
    return 0;
}
