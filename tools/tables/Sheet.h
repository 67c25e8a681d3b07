// The hand-written descriptions beside this program: one entry a line, its fields between "|" signs. Lines that begin
// with "#" are remarks, and a line "[a | b]" begins a section with fields of its own.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace tables {

class Entry {
public:
    Entry(std::string_view line, std::string place);

    // Both stop the program with file and line when the field is missing or no number.
    const std::string& text(size_t field) const;
    int number(size_t field) const { return toNumber(text(field)); }
    // For a part of a field: stops the program likewise.
    int toNumber(const std::string& digits) const;

    size_t size() const { return _fields.size(); }
    // Stops the program: something is wrong in this line.
    [[noreturn]] void fail(const std::string& why) const;

private:
    std::vector<std::string> _fields;
    std::string _place;
};

struct Section {
    Entry head;
    std::vector<Entry> entries;
};

// Entries before the first section stand in a section with an empty head.
std::vector<Section> readSections(const std::string& path);
std::vector<Entry> readEntries(const std::string& path);

std::vector<std::string> split(std::string_view text, std::string_view separator);

}  // namespace tables
