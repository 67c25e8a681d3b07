#include "Text.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <fstream>

namespace tables {

void fail(const std::string& place, const std::string& what) {
    std::fprintf(stderr, "%s: %s\n", place.c_str(), what.c_str());
    std::exit(1);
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

std::string quote(std::string_view text) {
    std::string out = "\"";
    for (const char c : text) {
        if (c == '"' || c == '\\') {
            out += '\\';
        }
        out += c;
    }
    return out + '"';
}

void Row::key(const char* name) {
    if (_text.size() > 1) {
        _text += ',';
    }
    _text += quote(name) + ':';
}

Row& Row::operator()(const char* name, int value) {
    key(name);
    _text += std::to_string(value);
    return *this;
}

Row& Row::operator()(const char* name, std::string_view value) {
    key(name);
    _text += quote(value);
    return *this;
}

Row& Row::tenths(const char* name, int value) {
    key(name);
    _text += std::to_string(value / 10);
    if (value % 10) {
        _text += '.' + std::to_string(value % 10);
    }
    return *this;
}

void writeRows(const std::filesystem::path& file, std::string_view root, const std::vector<Row>& rows) {
    std::string text = root.empty() ? "[\n" : "{" + quote(root) + ":[\n";
    for (const auto& row : rows) {
        text += row.text() + (&row == &rows.back() ? "\n" : ",\n");
    }
    writeFile(file, text + (root.empty() ? "]\n" : "]}\n"));
}

void writeFile(const std::filesystem::path& file, std::string_view text) {
    std::ofstream out(file, std::ios::binary);
    out << text;
    if (!out.flush()) {
        fail(file.string(), "can't be written");
    }
}

}  // namespace tables
