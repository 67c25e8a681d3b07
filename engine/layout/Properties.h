#pragma once

#include <json/value.h>

#include <string_view>

#include "engine/scene/Node.h"

namespace engine::layout {

// A node's kind as its first word in the file says it, with the property that the word's value stands for.
struct Kind {
    const char* word;
    Ref<Node> (*create)();
    const char* mainProperty;
};
const std::vector<Kind>& kinds();
const Kind* kindNamed(std::string_view word);

// Properties are set in the order of their table: a place needs the size, which needs the picture.
constexpr std::size_t unknownProperty = static_cast<std::size_t>(-1);
std::size_t rankOf(std::string_view property);

enum class Applied { done, wrong, unknown };
struct Application {
    Applied result = Applied::unknown;
    const char* wanted = "";  // what the value should have been
};
Application applyProperty(Node& node, std::string_view property, const Json::Value& value, Size parent);

// The room that a node's children are placed in.
Size roomIn(const Node& node);

}  // namespace engine::layout
