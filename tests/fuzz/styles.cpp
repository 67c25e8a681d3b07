/*
 * Puts the input where the game looks for styles.json and plays a small layout that uses its
 * styles. The input is parsed here only for their names; without any, the fixed layers still play.
 */
#include "tests/fuzz/InputFile.h"
#include "tests/fuzz/PlayLayout.h"

// The styles that all layouts share. A layout uses each of those that the input names, and the values.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    static InputFile file("styles.json");
    const std::string_view input(reinterpret_cast<const char*>(bytes), size);
    file.write(input);
    Json::Value layout = *json::parse(R"({"class": "Screen", "layer": [
        {"sprite": "", "size": [9, 9]}, {"label": "$gold", "color": "$gold"}, {"button": "", "size": [5, 5]},
        {"control": ["a", "b", "c"]}, {"scroll": [], "size": [9, 9]}]})");
    const Json::Value document = json::parse(input).value_or(Json::Value());
    const Json::Value& styles = json::member(document, "styles");
    // Five layers are there already and each name adds two, so the loop stops at 21, after eight
    // names.
    constexpr std::size_t most = 20;
    for (const auto& name : styles.isObject() ? styles.getMemberNames() : std::vector<std::string>()) {
        if (layout["layer"].size() > most) break;
        Json::Value styled, label;
        // Each style is tried twice, on a bare node and on a label.
        styled["style"] = label["style"] = name;
        label["label"] = "x";
        styled["$text"] = styled["$at"] = label["$text"] = "50%";
        layout["layer"].append(styled);
        layout["layer"].append(label);
    }
    playLayout(layout);
    return 0;
}
