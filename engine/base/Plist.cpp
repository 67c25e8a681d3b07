/*
 * Turns the XML text of a property list into a tree of Plist values and answers typed reads from
 * it. Both public ways in go through the file's own parse: pugixml builds a document, a "plist"
 * wrapper is stepped over, and PlistReader walks the elements recursively, filling each value in
 * place. The first failure ends the walk and its reason travels back in "error". A lookup that
 * finds nothing answers one shared null value, so lookups can be chained without a check.
 */
#include "engine/base/Plist.h"

#include <cmath>
#include <limits>
#include <pugixml.hpp>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"

namespace engine {

// Stands outside the unnamed namespace because Plist names engine::PlistReader as its friend; a
// class in there would be another one, without access to the private fields.
class PlistReader {
public:
    // Fills value from the element; false, with the reason in "error", when it is none of a property list.
    bool read(const pugi::xml_node& element, Plist& value, int depth = 0) {
        const std::string_view name = element.name();
        // Each level of nesting is a level of recursion, so the limit bounds the stack. The root
        // has depth 0; an element inside 101 others is refused.
        if (depth > deepest) return fail("nested too deeply", element);
        if (name == "dict") return readDictionary(element, value, depth);
        if (name == "array") return readArray(element, value, depth);
        if (name == "integer" || name == "real") {
            value._kind = name == "real" ? Plist::Kind::real : Plist::Kind::integer;
            value._number = number(textOf(element));
        } else if (name == "true" || name == "false") {
            value._kind = Plist::Kind::boolean;
            // Kept as 1 or 0, which lets integer() answer for booleans too.
            value._number = name == "true";
        } else if (name == "string" || name == "date" || name == "data") {
            value._kind = Plist::Kind::text;
            value._text = textOf(element);
        } else {
            // A document without a value ends here as well: a null node has an empty name.
            return fail("unknown element", element);
        }
        return true;
    }

    std::string error;

private:
    static constexpr int deepest = 100;

    bool fail(const char* reason, const pugi::xml_node& element) {
        error = format("%s <%s> at byte %td", reason, element.name(), element.offset_debug());
        return false;
    }

    bool readArray(const pugi::xml_node& element, Plist& value, int depth) {
        value._kind = Plist::Kind::array;
        for (const auto& child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            // The reference into _items holds during the call, since the next item is added only
            // after this one is read.
            if (!read(child, value._items.emplace_back(), depth + 1)) return false;
        }
        return true;
    }

    bool readDictionary(const pugi::xml_node& element, Plist& value, int depth) {
        value._kind = Plist::Kind::dictionary;
        bool open = false;  // a key waits for its value
        for (const auto& child : element.children()) {
            if (child.type() != pugi::node_element) continue;
            const bool isKey = std::string_view(child.name()) == "key";
            // Keys and values must alternate. With two keys in a row, the second finds "open"
            // still true and fails; a value first finds it false and fails too.
            if (isKey == open) return fail(isKey ? "key instead of a value," : "value without a key,", child);
            if (isKey) {
                // A repeated key is kept as a further member.
                value._members.emplace_back(textOf(child), Plist());
            } else if (!read(child, value._members.back().second, depth + 1)) {
                return false;
            }
            open = isKey;
        }
        return open ? fail("key without a value in", element) : true;
    }

    // Joins the pieces, since a CDATA section splits the text: a<![CDATA[b]]> gives "ab".
    static std::string textOf(const pugi::xml_node& element) {
        std::string text;
        for (const auto& child : element.children()) {
            if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) text += child.value();
        }
        return text;
    }

    static double number(std::string_view text) {
        // For blank text the search answers npos, and the minimum keeps the cut within the text.
        text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
        // readNumber takes no plus sign, so "+5" goes on as "5".
        if (text.starts_with('+')) text.remove_prefix(1);
        double value = 0;
        engine::readNumber(text, value);
        return std::isfinite(value) ? value : 0;
    }
};

namespace {

std::optional<Plist> parse(std::string_view xml, std::string& error) {
    pugi::xml_document document;
    // The extra flag keeps blanks that are an element's whole content: a string of one space would
    // otherwise come out empty.
    const auto result =
        document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result) {
        error = format("%s at byte %td", result.description(), result.offset);
        return std::nullopt;
    }
    auto root = document.document_element();
    if (std::string_view(root.name()) == "plist") {
        root = root.find_child([](const auto& child) { return child.type() == pugi::node_element; });
    }
    PlistReader reader;
    Plist value;
    if (reader.read(root, value)) return value;
    error = reader.error;
    return std::nullopt;
}

const Plist nothing;

}  // namespace

std::optional<Plist> Plist::parse(std::string_view xml) {
    std::string error;
    return engine::parse(xml, error);
}

std::optional<Plist> Plist::load(const std::string& name) {
    return Files::readFirst(name, [](const std::string& file) {
        const std::string bytes = Files::read(file);
        std::string error = "missing or empty";
        // An empty file is never parsed, so the reason set above stands for it.
        auto value = bytes.empty() ? std::nullopt : engine::parse(bytes, error);
        if (!value) log("%s: %s", file.c_str(), error.c_str());
        return value;
    });
}

int Plist::integer(int otherwise) const {
    // The bounds leave room for the fraction that the conversion cuts off: 2147483647.9 still
    // gives 2147483647, while 2147483648 gives "otherwise". Converting a double outside the range
    // of int is undefined.
    const bool fits =
        _number > double(std::numeric_limits<int>::min()) - 1 && _number < double(std::numeric_limits<int>::max()) + 1;
    const bool isNumber = _kind == Kind::integer || _kind == Kind::real || _kind == Kind::boolean;
    return isNumber && fits ? int(_number) : otherwise;
}

double Plist::real(double otherwise) const {
    return _kind == Kind::integer || _kind == Kind::real ? _number : otherwise;
}

bool Plist::boolean(bool otherwise) const {
    return _kind == Kind::boolean ? _number != 0 : otherwise;
}

// Searches from the front, so the first of repeated keys wins.
const Plist& Plist::operator[](std::string_view key) const {
    for (const auto& [name, value] : _members) {
        if (name == key) return value;
    }
    return nothing;
}

}  // namespace engine
