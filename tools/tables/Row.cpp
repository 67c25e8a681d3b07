#include "Row.h"

#include <fstream>
#include <stdexcept>

namespace tables {
std::string jsonText(std::string_view text) {
    std::string result = "\"";
    for (char c : text) {
        if (c == '"' || c == '\\') result += '\\';
        if (c == '\n')
            result += "\\n";
        else
            result += c;
    }
    return result + '"';
}

Row& Row::add(std::string_view key, int value) {
    _members += (_members.empty() ? "" : ",") + jsonText(key) + ":" + std::to_string(value);
    return *this;
}

Row& Row::add(std::string_view key, std::string_view text) {
    _members += (_members.empty() ? "" : ",") + jsonText(key) + ":" + jsonText(text);
    return *this;
}

Row& Row::add(std::string_view key, const Row& row) {
    _members += (_members.empty() ? "" : ",") + jsonText(key) + ":" + row.json();
    return *this;
}

Row& Row::addTenths(std::string_view key, int tenths) {
    _members += (_members.empty() ? "" : ",") + jsonText(key) + ":" + std::to_string(tenths / 10);
    if (tenths % 10) _members += "." + std::to_string(tenths % 10);
    return *this;
}

std::string listText(const std::vector<int>& numbers) {
    std::string result;
    for (int number : numbers) result += (result.empty() ? "" : ",") + std::to_string(number);
    return result;
}

std::string listJson(const std::vector<int>& numbers) {
    return "[" + listText(numbers) + "]";
}

void Files::add(const std::string& root, const std::vector<Row>& rows, std::string file) {
    std::string text = root.empty() ? "[" : "{\"" + root + "\":[";
    for (const Row& row : rows) text += (&row == &rows.front() ? "\n" : ",\n") + row.json();
    _texts[file.empty() ? root + ".json" : file] = text + (root.empty() ? "\n]\n" : "\n]}\n");
}

void Files::writeTo(const std::string& folder) const {
    for (const auto& [name, text] : _texts) {
        std::ofstream file(folder + "/" + name, std::ios::binary);
        file << text;
        if (!file.flush()) throw std::runtime_error("can't write " + folder + "/" + name);
    }
}

}  // namespace tables
