#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// Reading the description files and writing table rows.
namespace tables {

struct Line {
    std::string text;
    std::string place;  // "heroes.txt:12", for complaints
};

// Ends the program: a designer's slip must not reach the game's tables.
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

// One object of a table, its keys in the order in which they are given.
class Row {
public:
    Row& operator()(const char* key, int value);
    Row& operator()(const char* key, std::string_view value);
    Row& tenths(const char* key, int value);  // 125 stands for 12.5
    std::string text() const { return _text + "}"; }

private:
    void key(const char* name);
    std::string _text = "{";
};

std::string quote(std::string_view text);

// Writes the rows one a line, so that a change shows in one line; "root" is empty for a bare list.
void writeRows(const std::filesystem::path& file, std::string_view root, const std::vector<Row>& rows);
void writeFile(const std::filesystem::path& file, std::string_view text);

}  // namespace tables
