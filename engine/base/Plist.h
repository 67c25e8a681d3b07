#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// A value of an XML property list. Reads are tolerant: what is absent or of another kind gives 0, empty or null.
class Plist {
public:
    enum class Kind { null, integer, real, boolean, text, array, dictionary };

    static std::optional<Plist> parse(std::string_view xml);
    // A file of the search folders; null when it is missing or broken, with one log line.
    static std::optional<Plist> load(const std::string& name);

    Kind kind() const { return _kind; }
    bool isNull() const { return _kind == Kind::null; }
    int integer(int otherwise = 0) const;  // integers, reals without their fraction, booleans
    double real(double otherwise = 0) const;
    bool boolean(bool otherwise = false) const;
    const std::string& text() const { return _text; }

    const std::vector<Plist>& items() const { return _items; }
    // In the file's order.
    const std::vector<std::pair<std::string, Plist>>& members() const { return _members; }
    const Plist& operator[](std::string_view key) const;

private:
    friend class PlistReader;
    Kind _kind = Kind::null;
    double _number = 0;
    std::string _text;
    std::vector<Plist> _items;
    std::vector<std::pair<std::string, Plist>> _members;
};

}  // namespace engine
