#include "engine/scene/NodePath.h"

#include <cxxabi.h>

#include <charconv>
#include <typeindex>
#include <unordered_map>

#include "engine/scene/EditBox.h"
#include "engine/scene/Label.h"
#include "engine/scene/Stage.h"

namespace engine {

const std::string& kindOf(const Node& node) {
    if (!node.className().empty()) return node.className();
    static std::unordered_map<std::type_index, std::string> names;
    const auto [known, isNew] = names.try_emplace(typeid(node));
    if (isNew) {
        int status = 0;
        const std::unique_ptr<char, void (*)(void*)> name(
            abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, &status), std::free);
        const std::string whole = status == 0 ? name.get() : "Node";
        known->second = whole.substr(whole.rfind(':') + 1);  // without namespaces
    }
    return known->second;
}

std::optional<std::string> ownText(const Node& node) {
    if (const auto* label = dynamic_cast<const Label*>(&node)) return label->text();
    if (const auto* label = dynamic_cast<const BitmapLabel*>(&node)) return label->text();
    if (const auto* label = dynamic_cast<const DigitLabel*>(&node)) return label->text();
    if (const auto* box = dynamic_cast<const EditBox*>(&node)) return box->shownText();
    return std::nullopt;
}

NodePath::NodePath(const std::string& text) {
    for (std::size_t at = 0; (at = text.find_first_not_of(' ', at)) != text.npos;) {
        Part part;
        part.isText = text[at] == '"';
        const std::size_t begin = part.isText ? at + 1 : at;
        std::size_t end = std::min(text.find_first_of(part.isText ? "\"" : " [", begin), text.size());
        part.name = text.substr(begin, end - begin);
        if (part.isText && end < text.size()) ++end;
        if (end < text.size() && text[end] == '[') {
            std::from_chars(&text[end] + 1, text.data() + text.size(), part.number);
            end = std::min(text.find(']', end), text.size() - 1) + 1;
        }
        _parts.push_back(std::move(part));
        at = end;
    }
}

bool NodePath::fits(const Node& node, const Part& part) {
    if (part.isText) return ownText(node) == part.name;
    return node.name() == part.name || kindOf(node) == part.name;
}

// Depth first, in drawing order. What a later part doesn't fit under is passed over.
Node* NodePath::find(const Node& node, std::size_t next, int& seen, bool hiddenToo) const {
    const Part& part = _parts[next];
    for (const auto& child : node.children()) {
        if (!hiddenToo && !child->isVisible()) continue;
        if (fits(*child, part) && (++seen == part.number || part.number == 0)) {
            if (next + 1 == _parts.size()) return child.get();
            int inner = 0;
            if (Node* found = find(*child, next + 1, inner, hiddenToo)) return found;
        }
        if (Node* found = find(*child, next, seen, hiddenToo)) return found;
    }
    return nullptr;
}

Node* NodePath::under(const Node& top) const {
    int seen = 0;
    return _parts.empty() ? nullptr : find(top, 0, seen, true);
}

Node* NodePath::onStage() const {
    const Scene* scene = Stage::get().runningScene();
    return scene ? under(*scene) : nullptr;
}

Node* NodePath::shown() const {
    const Scene* scene = Stage::get().runningScene();
    int seen = 0;
    return scene && !_parts.empty() ? find(*scene, 0, seen, false) : nullptr;
}

}  // namespace engine
