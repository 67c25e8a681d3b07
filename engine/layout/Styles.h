#pragma once

#include <json/value.h>

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"

// What a layout file may leave out or say once: values, styles, templates and repeated nodes.
namespace engine::layout {

using Parameters = std::map<std::string, Json::Value, std::less<>>;

// The members of one node with all that its styles add. Looks into the file's text, which must outlive it.
class Described {
public:
    explicit Described(const Json::Value& node) { addMissing(node); }

    const Json::Value* find(std::string_view name) const;
    const std::vector<std::pair<std::string_view, const Json::Value*>>& members() const { return _members; }
    // What is there already stays.
    void addMissing(const Json::Value& object, const std::vector<std::string_view>& except = {});
    const Json::Value& keep(Json::Value value) {
        return *_kept.emplace_back(std::make_unique<Json::Value>(std::move(value)));
    }

private:
    std::vector<std::pair<std::string_view, const Json::Value*>> _members;
    std::vector<std::unique_ptr<Json::Value>> _kept;
};

class Styles {
public:
    // The styles of "styles.json", which hold in every file.
    static std::shared_ptr<const Styles> shared();

    // Takes "values" and "styles" of a file; its own come before the shared ones.
    Styles(const Json::Value& file, std::shared_ptr<const Styles> below);

    // Puts values in for names such as "$gold".
    Json::Value filled(const Json::Value& json) const;
    // Adds the styles that the node names, and those named like its class and kind. An answer that isn't empty says
    // what is wrong.
    std::string complete(Described& node, const std::vector<std::string_view>& kinds) const;
    bool has(const std::string& name) const { return find(name) != nullptr; }

private:
    const Json::Value* find(const std::string& name) const;
    std::string add(Described& node, const std::string& name, const std::vector<std::string_view>& kinds,
                    int depth) const;

    Parameters _values;
    Json::Value _styles;
    std::shared_ptr<const Styles> _below;
};

// A copy with parameters put in: "$name" alone becomes the value itself, within a text it becomes text.
Json::Value withParameters(const Json::Value& json, const Parameters& parameters);

// A node with "repeat" stands for several, one for each number or entry.
struct Repeat {
    explicit Repeat(const Json::Value& repeatedNode) : node(repeatedNode) {}
    const Json::Value& node;
    int count = 0;
    int columns = 0;  // 0: each step goes on in both directions
    Vec2 step, shift;

    static std::optional<Repeat> of(const Json::Value& node);  // null when it is wrong
    Json::Value at(int index) const;
};

bool namesParameter(const Json::Value& text);

}  // namespace engine::layout
