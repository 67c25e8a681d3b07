// Reads the configuration tables of a folder as they stand, row by row, and picks values out of them.
#pragma once

#include <json/value.h>

#include <map>
#include <string>
#include <vector>

namespace assets {

class Tables {
public:
    explicit Tables(std::string folder) : _folder(std::move(folder)) {}

    // The rows of a file: its list, the list under its only key, or the whole document as one row. Empty without a
    // file.
    const std::vector<Json::Value>& rows(const std::string& file) const;
    const std::string& folder() const { return _folder; }

private:
    std::string _folder;
    mutable std::map<std::string, std::vector<Json::Value>> _files;
};

// The values that a path leads to in a row. Its steps stand between "/":
//   name    the member; name* all members that begin so
//   []      each element of a list        {}   the name of each member
//   2       the element at 2, from 0
//   json    what the text holds as JSON   ,    each part of the text, cut at this sign; likewise ;
//   abs     without the minus sign        base  the number modulo 10000
//   ?       0 and "" name nothing here
//   a=1|2   goes on only where the row's own key "a" is 1 or 2
std::vector<std::string> valuesAt(const Json::Value& row, const std::string& path);

// The rows' numbers at a key, in order.
std::vector<int> column(const std::vector<Json::Value>& rows, const std::string& key);

std::vector<std::string> cut(const std::string& text, char sign);

}  // namespace assets
