#include "Sheet.h"

#include <charconv>
#include <fstream>
#include <stdexcept>

namespace tables {
namespace {

std::string trimmed(std::string_view text) {
    const auto begin = text.find_first_not_of(" \t\r"), end = text.find_last_not_of(" \t\r");
    return begin == text.npos ? "" : std::string(text.substr(begin, end - begin + 1));
}

}  // namespace

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    while (true) {
        const auto end = text.find(separator);
        parts.push_back(trimmed(text.substr(0, end)));
        if (end == text.npos) return parts;
        text.remove_prefix(end + separator.size());
    }
}

Entry::Entry(std::string_view line, std::string place) : _fields(split(line, "|")), _place(std::move(place)) {}

const std::string& Entry::text(size_t field) const {
    if (field >= _fields.size() || _fields[field].empty()) fail("field " + std::to_string(field + 1) + " is missing");
    return _fields[field];
}

int Entry::toNumber(const std::string& digits) const {
    int value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
    if (error != std::errc() || end != digits.data() + digits.size()) fail("\"" + digits + "\" is no number");
    return value;
}

void Entry::fail(const std::string& why) const {
    throw std::runtime_error(_place + ": " + why);
}

std::vector<Section> readSections(const std::string& path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error("can't read " + path);
    std::vector<Section> sections;
    std::string raw;
    for (int number = 1; std::getline(file, raw); ++number) {
        const std::string line = trimmed(raw), place = path + ":" + std::to_string(number);
        if (line.empty() || line.front() == '#') continue;
        if (line.front() == '[' && line.back() == ']') {
            sections.push_back({Entry(std::string_view(line).substr(1, line.size() - 2), place), {}});
            continue;
        }
        if (sections.empty()) sections.push_back({Entry("", place), {}});
        sections.back().entries.emplace_back(line, place);
    }
    return sections;
}

std::vector<Entry> readEntries(const std::string& path) {
    auto sections = readSections(path);
    return sections.empty() ? std::vector<Entry>() : std::move(sections.front().entries);
}

}  // namespace tables
