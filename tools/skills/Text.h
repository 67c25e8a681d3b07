#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// Reading the description files.
namespace tables {

struct Line {
    std::string text;
    std::string place;  // "heroes.txt:12", for complaints
};

// Stops the program before it writes anything: a designer's slip must not reach the game's tables.
[[noreturn]] void fail(const std::string& place, const std::string& what);

// The lines that hold something; those beginning with "#" are comments.
std::vector<Line> readLines(const std::filesystem::path& file);

// The next word (up to a blank) of a text, cut off its front.
std::string takeWord(std::string& text);

int toNumber(const std::string& text, const std::string& place);

// "攻10血8" as ("攻", 10), ("血", 8); a character without a number has 0.
struct Mark {
    std::string sign;
    int value = 0;
};
std::vector<Mark> readMarks(std::string_view text, const std::string& place);

// Cells of the rows of the table under the heading "## NAME" of a Markdown file, without the table's head.
struct MarkdownRow {
    std::vector<std::string> cells;
    std::string place;
};
std::vector<MarkdownRow> readMarkdownTable(const std::filesystem::path& file, std::string_view heading);

}  // namespace tables
