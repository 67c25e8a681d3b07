/*
 * Completes the nodes of a layout from named values and styles, and unfolds repeated ones. A
 * Styles object fills its styles with its values once, when it is built; complete() then goes
 * through the styles that apply to a node, and add() copies each with the parameters put in and
 * appends what the node lacks. What is there first wins, so the order of these steps is the order
 * of precedence. withParameters does the replacing, also for Repeat::at, which makes one copy of a
 * repeated node at a time.
 */
#include "engine/layout/Styles.h"

#include <filesystem>

#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/layout/ReadValue.h"

namespace engine::layout {

namespace {

constexpr const char* sharedFile = "styles.json";
constexpr int deepest = 8;  // styles that build on styles
constexpr int most = 1000;  // copies of a repeated node

std::string_view nameOf(const Json::Value::const_iterator& member) {
    const char* end = nullptr;
    const char* begin = member.memberName(&end);
    return {begin, static_cast<std::size_t>(end - begin)};
}

// The length of the parameter's name that a text has after its "$"; 0 when it is only a sign.
std::size_t nameLength(std::string_view text) {
    // A name begins with a letter, so "$5" stays as it stands. The cast is needed because isalpha
    // takes no negative values, which bytes of UTF-8 text can have as plain char.
    if (text.empty() || !std::isalpha(static_cast<unsigned char>(text[0]))) return 0;
    std::size_t length = 0;
    while (length < text.size() && std::isalnum(static_cast<unsigned char>(text[length]))) ++length;
    return length;
}

Json::Value filledText(const std::string& text, const Parameters& parameters) {
    std::string made;
    std::size_t done = 0;
    // The search goes on in the original text, so a "$" inside a value that was put in isn't
    // looked at again. With a = "red", "x$a-$b" becomes "xred-$b": an unknown name stays with its
    // sign.
    for (std::size_t at = text.find('$'); at != text.npos; at = text.find('$', at + 1)) {
        const std::size_t length = nameLength(std::string_view(text).substr(at + 1));
        const auto value = parameters.find(std::string_view(text).substr(at + 1, length));
        if (length == 0 || value == parameters.end()) continue;
        // Only a text that is nothing but sign and name gets here, so the value keeps its type: a
        // number stays a number.
        if (length + 1 == text.size()) return value->second;
        std::string part;
        read(value->second, part);
        made.append(text, done, at - done).append(part);
        done = at + 1 + length;
    }
    return done == 0 ? Json::Value(text) : Json::Value(made.append(text, done));
}

// Parameters that are put into parameters could grow without end.
std::size_t weight(const Json::Value& json) {
    // A text counts 1 for each full 20 bytes, anything else 1 plus its parts: an array of three
    // numbers weighs 4. By the limit in parametersOf a text of 4000 bytes is too heavy, one of
    // 3999 passes.
    std::size_t sum = 1;
    if (json.isString()) return json.asString().size() / 20;
    if (json.isArray() || json.isObject())
        for (const auto& part : json) sum += weight(part);
    return sum;
}

Parameters parametersOf(const Described& node) {
    Parameters parameters;
    for (const auto& [name, value] : node.members())
        if (name.starts_with('$') && weight(*value) < 200) parameters.emplace(name.substr(1), *value);
    return parameters;
}

}  // namespace

const Json::Value* Described::find(std::string_view name) const {
    for (const auto& [member, value] : _members)
        if (member == name) return value;
    return nullptr;
}

void Described::addMissing(const Json::Value& object, const std::vector<std::string_view>& except) {
    if (!object.isObject()) return;
    // Only members from before this call are compared, as names within one object differ anyway.
    const std::size_t own = _members.size();
    for (auto member = object.begin(); member != object.end(); ++member) {
        const std::string_view name = nameOf(member);
        // Found anew in each turn, because emplace_back may move the elements.
        const auto last = _members.begin() + static_cast<std::ptrdiff_t>(own);
        const bool there = std::any_of(_members.begin(), last, [&](const auto& known) { return known.first == name; });
        if (!there && std::find(except.begin(), except.end(), name) == except.end())
            _members.emplace_back(name, &*member);
    }
}

std::shared_ptr<const Styles> Styles::shared() {
    static std::shared_ptr<const Styles> styles;
    static std::string readFrom;
    static std::filesystem::file_time_type readAt;
    const std::string path = Files::fullPath(sharedFile);
    std::error_code error;
    const auto changed = path.empty() ? readAt : std::filesystem::last_write_time(path, error);
    if (path == readFrom && changed == readAt && styles) return styles;
    readFrom = path;
    // Noted before loading: a file that can't be loaded gives empty styles until it changes, and
    // isn't tried again at each call.
    readAt = changed;
    const auto file = path.empty() ? std::nullopt : json::load(sharedFile);
    return styles = std::make_shared<const Styles>(file.value_or(Json::Value()), nullptr);
}

Styles::Styles(const Json::Value& file, std::shared_ptr<const Styles> below) : _below(std::move(below)) {
    if (_below) _values = _below->_values;
    const Json::Value& values = json::member(file, "values");
    if (values.isObject())
        for (auto value = values.begin(); value != values.end(); ++value)
            _values.insert_or_assign(std::string(nameOf(value)), *value);
    // Needs _values complete. The styles below were filled with their own values when they were
    // built, so a "$gold" replaced there doesn't follow the one given here.
    _styles = filled(json::member(file, "styles"));
}

Json::Value Styles::filled(const Json::Value& json) const {
    return withParameters(json, _values);
}

const Json::Value* Styles::find(const std::string& name) const {
    const Json::Value& own = json::member(_styles, name);
    if (!own.isNull() || !_below) return own.isNull() ? nullptr : &own;
    return _below->find(name);
}

std::string Styles::add(Described& node, const std::string& name, const std::vector<std::string_view>& kinds,
                        int depth) const {
    const Json::Value* style = find(name);
    if (!style || !style->isObject()) return "there is no style \"" + name + "\"";
    // Depths 0 to 7 let a chain of eight styles through; a ninth is taken for a circle.
    if (depth == deepest) return "the style \"" + name + "\" builds on itself";
    // The node's parameters come first, the style's are defaults. As addMissing also gives the
    // node the style's "$" members, they reach the styles that this one builds on.
    Parameters parameters = parametersOf(node);
    for (const auto& [parameter, value] : parametersOf(Described(*style))) parameters.try_emplace(parameter, value);
    // The node stores pointers to members, so the filled copy must live as long as the node.
    const Json::Value& filled = node.keep(withParameters(*style, parameters));
    // A node of one kind takes nothing but properties from a style of another.
    const auto known = [&](std::string_view kind) { return node.find(kind) != nullptr; };
    // Asked before members are added: a node without a kind may still get one from this style, and
    // then takes none from the next.
    const bool hasKind = std::any_of(kinds.begin(), kinds.end(), known);
    std::vector<std::string_view> except{"style"};
    if (hasKind) except.insert(except.end(), kinds.begin(), kinds.end());
    node.addMissing(filled, except);
    std::string next;
    return read(json::member(filled, "style"), next) ? add(node, next, kinds, depth + 1) : "";
}

std::string Styles::complete(Described& node, const std::vector<std::string_view>& kinds) const {
    // Named styles go before the class, and the class before the kinds. A named style must exist,
    // while a class or kind without one is no error. The first error stops the rest.
    std::string wrong, name;
    if (const Json::Value* named = node.find("style")) {
        if (named->isArray()) {
            for (const auto& one : *named)
                if (wrong.empty()) wrong = read(one, name) ? add(node, name, kinds, 0) : "a style's name is a text";
        } else {
            wrong = read(*named, name) ? add(node, name, kinds, 0) : "a style's name is a text";
        }
    }
    // Looked up only now, since a named style may have brought the class.
    const Json::Value* className = node.find("class");
    if (className && read(*className, name) && find(name) && wrong.empty()) wrong = add(node, name, kinds, 0);
    for (const auto kind : kinds)
        if (node.find(kind) && find(std::string(kind)) && wrong.empty()) wrong = add(node, std::string(kind), kinds, 0);
    return wrong;
}

Json::Value withParameters(const Json::Value& json, const Parameters& parameters) {
    if (parameters.empty()) return json;
    if (json.isString())
        return json.asString().find('$') == std::string::npos ? json : filledText(json.asString(), parameters);
    if (json.isArray()) {
        Json::Value made(Json::arrayValue);
        for (const auto& element : json) made.append(withParameters(element, parameters));
        return made;
    }
    if (!json.isObject()) return json;
    // A repeated node counts for itself.
    if (parameters.contains("i") && json.isMember("repeat")) {
        // The inner node's "$i" and "$it" must wait for its own Repeat::at; the other parameters
        // go in now. Without "i" the second call can't get here again.
        Parameters others = parameters;
        others.erase("i");
        others.erase("it");
        return withParameters(json, others);
    }
    Json::Value made(Json::objectValue);
    for (auto member = json.begin(); member != json.end(); ++member)
        made[std::string(nameOf(member))] = withParameters(*member, parameters);
    return made;
}

std::optional<Repeat> Repeat::of(const Json::Value& node) {
    Repeat repeat{node};
    const Json::Value& entries = json::member(node, "repeat");
    // One above the limit is enough to fail the check below, and keeps a huge size from
    // overflowing the int.
    if (entries.isArray())
        repeat.count = static_cast<int>(std::min<std::size_t>(entries.size(), most + 1));
    else if (!read(entries, repeat.count))
        return std::nullopt;
    // A missing member keeps its default; one that can't be read makes the whole repeat wrong.
    const auto fits = [&](const char* name, auto& value) {
        const Json::Value& text = json::member(node, name);
        return text.isNull() || read(text, value);
    };
    const bool fine = fits("columns", repeat.columns) && fits("step", repeat.step) && fits("shift", repeat.shift);
    return fine && repeat.count >= 0 && repeat.count <= most && repeat.columns >= 0 ? std::optional(repeat)
                                                                                    : std::nullopt;
}

Json::Value Repeat::at(int index) const {
    Json::Value one = node;
    // "repeat" has to go before the parameters are put in, or withParameters would take this node
    // for an inner one and hold back "i".
    for (const char* name : {"repeat", "columns", "step", "shift"}) one.removeMember(name);
    Parameters parameters{{"i", index + 1}};
    const Json::Value& entry = json::element(json::member(node, "repeat"), static_cast<std::size_t>(index));
    if (entry.isObject()) {
        for (auto member = entry.begin(); member != entry.end(); ++member) {
            const std::string_view name = nameOf(member);
            one[std::string(name)] = *member;
            if (name.starts_with('$')) parameters.insert_or_assign(std::string(name.substr(1)), *member);
        }
    } else if (!entry.isNull()) {
        parameters.emplace("it", entry);
    }
    Json::Value made = withParameters(one, parameters);
    // With 3 columns, index 4 lies one step right and one down; with 0 columns it lies four steps
    // along both.
    made["shift"].append(shift.x + step.x * static_cast<float>(columns > 0 ? index % columns : index));
    made["shift"].append(shift.y + step.y * static_cast<float>(columns > 0 ? index / columns : index));
    return made;
}

// Looks at the beginning only: "$gold" and "$gold coins" count, "$5" and a lone "$" don't.
bool namesParameter(const Json::Value& text) {
    return text.isString() && text.asString().starts_with('$') && nameLength(text.asString().substr(1)) > 0;
}

}  // namespace engine::layout
