// Rows and files of configuration tables: keys in the order in which they are added, one row a line.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace tables {

class Row {
public:
    Row& add(std::string_view key, int value);
    Row& add(std::string_view key, std::string_view text);
    Row& add(std::string_view key, const Row& row);
    Row& addTenths(std::string_view key, int tenths);  // 125 is written as 12.5
    Row& add(int key, int value) { return add(std::to_string(key), value); }

    bool empty() const { return _members.empty(); }
    // The row as JSON. Tables also hold rows within texts: add("award", Row().add(1, 500).json()).
    std::string json() const { return "{" + _members + "}"; }

private:
    std::string _members;
};

// The text as a JSON string.
std::string jsonText(std::string_view text);
// "[1,2,3]"
std::string listJson(const std::vector<int>& numbers);
// "1,2,3"
std::string listText(const std::vector<int>& numbers);

// Finished files by name.
class Files {
public:
    // A file that is an object with one member, the rows; without a name for it a bare list.
    void add(const std::string& root, const std::vector<Row>& rows, std::string file = "");
    void addText(const std::string& file, std::string text) { _texts[file] = std::move(text); }
    void writeTo(const std::string& folder) const;

private:
    std::map<std::string, std::string> _texts;
};

}  // namespace tables
