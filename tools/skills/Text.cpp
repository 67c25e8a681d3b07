#include "Text.h"

#include <charconv>
#include <fstream>
#include <stdexcept>

namespace tables {

void fail(const std::string& place, const std::string& what) {
    throw std::runtime_error(place + ": " + what);
}

namespace {

std::vector<Line> readAll(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in) {
        fail(file.string(), "can't be read");
    }
    std::vector<Line> lines;
    for (std::string text; std::getline(in, text);) {
        lines.push_back({text, file.filename().string() + ":" + std::to_string(lines.size() + 1)});
    }
    return lines;
}

std::string trimCell(std::string_view text) {
    const auto first = text.find_first_not_of(" `");
    if (first == text.npos) {
        return "";
    }
    return std::string(text.substr(first, text.find_last_not_of(" `") - first + 1));
}

}  // namespace

std::vector<Line> readLines(const std::filesystem::path& file) {
    auto lines = readAll(file);
    std::erase_if(lines, [](const Line& line) { return line.text.empty() || line.text[0] == '#'; });
    return lines;
}

std::string takeWord(std::string& text) {
    const auto end = text.find(' ');
    std::string word = text.substr(0, end);
    text = end == text.npos ? "" : text.substr(text.find_first_not_of(' ', end));
    return word;
}

int toNumber(const std::string& text, const std::string& place) {
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) {
        fail(place, "number expected, found \"" + text + "\"");
    }
    return value;
}

std::vector<Mark> readMarks(std::string_view text, const std::string& place) {
    constexpr size_t SIGN = 3;  // bytes of a Chinese character
    std::vector<Mark> marks;
    while (!text.empty()) {
        if (text.size() < SIGN || static_cast<unsigned char>(text[0]) < 0xe0) {
            fail(place, "a sign such as 攻 expected");
        }
        Mark mark{std::string(text.substr(0, SIGN))};
        text.remove_prefix(SIGN);
        const auto digits = std::min(text.find_first_not_of("0123456789"), text.size());
        if (digits) {
            mark.value = toNumber(std::string(text.substr(0, digits)), place);
        }
        text.remove_prefix(digits);
        marks.push_back(mark);
    }
    return marks;
}

std::vector<MarkdownRow> readMarkdownTable(const std::filesystem::path& file, std::string_view heading) {
    std::vector<MarkdownRow> rows;
    bool inside = false;
    int head = 0;
    for (const auto& line : readAll(file)) {
        if (line.text.starts_with("## ")) {
            inside = std::string_view(line.text).substr(3) == heading;
        }
        if (!inside || !line.text.starts_with("|") || head++ < 2) {
            continue;
        }
        MarkdownRow row{{}, line.place};
        for (size_t from = 1, to; (to = line.text.find('|', from)) != line.text.npos; from = to + 1) {
            row.cells.push_back(trimCell(std::string_view(line.text).substr(from, to - from)));
        }
        rows.push_back(std::move(row));
    }
    return rows;
}

}  // namespace tables
