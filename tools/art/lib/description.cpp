/*
 * Turns a folder of text descriptions into the list of jobs to draw. Plain lines go straight to
 * takeLine, while those between "each" and "end" are gathered in a Block and repeated for the rows
 * of a JSON table, with the row's values filled in first. takeLine then expands the brace groups
 * in the name and either starts a new job or adds a frame to the last sheet, so the order of lines
 * carries meaning. Problems are thrown as exceptions, and the reader puts file and line in front
 * of those raised while it handles a line.
 */
#include "description.h"

#include <json/json.h>

#include <algorithm>
#include <fstream>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

// The cells of a table row as text by column name, joined later by keys such as "row", "look" and
// "form".
struct Row : std::map<std::string, std::string> {
    std::string place;  // of its look: file and line
};

std::vector<std::string> words(const std::string& line) {
    std::istringstream in(line);
    std::vector<std::string> all;
    for (std::string word; in >> word;) all.push_back(word);
    return all;
}

std::vector<std::string> splitAt(const std::string& text, char mark) {
    std::vector<std::string> parts;
    std::istringstream in(text);
    for (std::string part; std::getline(in, part, mark);) parts.push_back(part);
    // std::getline reports no empty part at the end, so it is added here: "a,b," gives three parts
    // and an empty text gives one.
    if (text.empty() || text.back() == mark) parts.emplace_back();
    return parts;
}

// "3..11", "01..12" (keeps its digits) or "a,b,c".
std::vector<std::string> listOf(const std::string& group) {
    const size_t dots = group.find("..");
    if (dots == std::string::npos) return splitAt(group, ',');
    const std::string first = group.substr(0, dots);
    const int from = std::stoi(first), to = std::stoi(group.substr(dots + 2));
    std::vector<std::string> list;
    // Both ends belong to the range. If the first is above the second the list is empty, and the
    // line that holds the group yields nothing.
    for (int i = from; i <= to; ++i) {
        std::string number = std::to_string(i);
        if (first.size() > 1 && first[0] == '0')
            number.insert(0, first.size() - std::min(first.size(), number.size()), '0');
        list.push_back(number);
    }
    return list;
}

void fillRow(std::string& line, const Row& row) {
    for (size_t at = 0; (at = line.find('{', at)) != std::string::npos; ++at) {
        const size_t end = line.find('}', at);
        if (end == std::string::npos) return;
        const auto found = row.find(line.substr(at + 1, end - at - 1));
        // Names that the row lacks stay as they are, since they may be groups such as {1..3} or
        // references such as {1} that expandLine handles later.
        if (found != row.end()) line.replace(at, end - at + 1, found->second);
    }
}

// The rows of a table, the first one for each value of `key`.
std::vector<Row> rowsOf(const std::filesystem::path& file, const std::string& key) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error("no table " + file.filename().string());
    Json::Value root;
    Json::CharReaderBuilder reader;
    std::string errors;
    if (!Json::parseFromStream(reader, in, &root, &errors)) throw std::runtime_error(errors);
    // The list may be the root itself or the first member of an object around it.
    const Json::Value& list = root.isObject() && !root.empty() ? *root.begin() : root;
    std::vector<Row> rows;
    std::set<std::string> seen;
    for (const Json::Value& value : list) {
        if (!value.isObject() || !seen.insert(value[key].asString()).second) continue;
        Row row;
        for (const std::string& name : value.getMemberNames()) {
            if (!value[name].isObject() && !value[name].isArray()) {
                row[name] = value[name].asString();
                // Lines are later split at blanks, so a cell has to be one word: "Jade Sword"
                // becomes "Jade_Sword". Files of looks must spell their keys the same way.
                std::replace(row[name].begin(), row[name].end(), ' ', '_');
            }
        }
        // Counts the rows kept here from 0, before "having" or "part" leaves any out, and replaces
        // a column of the same name.
        row["row"] = std::to_string(rows.size());
        rows.push_back(std::move(row));
    }
    return rows;
}

// A file beside the descriptions whose lines begin with the key's value. The rest of the line fills {look}, and each of
// its parameters a key of its own. Rows with the same value of `kin` share the first one's line, without those keys;
// {form} counts them from 0.
void joinLooks(const std::filesystem::path& file, const std::string& key, const std::string& kin,
               std::vector<Row>& rows) {
    std::ifstream in(file);
    if (!in) throw std::runtime_error("no file " + file.filename().string());
    struct Look {
        std::string text, place;
    };
    std::map<std::string, Look> looks;
    int number = 0;
    for (std::string line; std::getline(in, line);) {
        ++number;
        const size_t blank = line.find(' ');
        if (blank != std::string::npos && line[0] != '#')
            looks[line.substr(0, blank)] = {line.substr(blank), file.string() + ":" + std::to_string(number)};
    }
    std::map<std::string, std::pair<Look, int>> families;  // the first one's look, and how many there are
    for (Row& row : rows) {
        // A row without a line gets an empty look here, which the checks below rely on.
        const Look& look = looks[row[key]];
        row["form"] = "0";
        if (!kin.empty()) {
            // If the first of three kindred rows has a line and the others have none, their forms
            // are 0, 1 and 2. A later row with a line of its own starts the count again, and those
            // after it follow its look.
            auto& [first, count] = families[row[kin]];
            if (look.text.empty()) {
                row["look"] += first.text;
                row.place = first.place;
                row["form"] = std::to_string(++count);
                continue;
            }
            first = look, count = 0;
        }
        row["look"] += look.text;
        if (!look.place.empty()) row.place = look.place;
        for (const std::string& word : words(look.text)) {
            const size_t equals = word.find('=');
            // emplace leaves existing keys alone, so a table column or an earlier file wins over
            // this one. A bare word becomes a key with an empty value, which is enough for
            // "having".
            row.emplace(word.substr(0, equals), equals == std::string::npos ? "" : word.substr(equals + 1));
        }
    }
}

void addArgs(const std::vector<std::string>& parts, size_t from, Args& args) {
    for (size_t i = from; i < parts.size(); ++i) {
        // Splits at the first equals sign only, so a value may contain more of them.
        const size_t equals = parts[i].find('=');
        args.set(parts[i].substr(0, equals), equals == std::string::npos ? "" : parts[i].substr(equals + 1));
    }
}

// `skip` is the number of words before the name. In "image sword.png 150x60 icon glow=2" it is 1,
// the kind is word 3, the name becomes "sword" and the arguments start at word 4.
Item itemOf(const std::string& line, size_t skip, bool sized) {
    const std::vector<std::string> parts = words(line);
    const size_t kindAt = skip + (sized ? 2 : 1);
    if (parts.size() <= kindAt) throw std::runtime_error("name, size and kind wanted: " + line);
    Item item;
    item.line = line;
    item.kind = parts[kindAt];
    item.args.name = parts[skip].substr(0, parts[skip].rfind('.'));
    if (sized && std::sscanf(parts[skip + 1].c_str(), "%dx%d", &item.width, &item.height) != 2) {
        throw std::runtime_error("size wanted, such as 150x60: " + line);
    }
    addArgs(parts, kindAt + 1, item.args);
    return item;
}

// Expects a line with at least one word. Each expanded "image" or "file" line becomes a job of its
// own, while other lines are frames of the sheet that must be the last job so far.
void takeLine(const std::string& line, const std::string& place, std::vector<Job>& jobs) {
    const std::vector<std::string> parts = words(line);
    if (parts[0] == "sheet") {
        if (parts.size() < 2) throw std::runtime_error("a sheet wants a name");
        Job job{.type = Job::Type::Sheet, .name = parts[1], .options = {}, .items = {}};
        addArgs(parts, 2, job.options);
        jobs.push_back(std::move(job));
        return;
    }
    const bool image = parts[0] == "image", file = parts[0] == "file";
    if (!image && !file && (jobs.empty() || jobs.back().type != Job::Type::Sheet)) {
        throw std::runtime_error("a frame wants a sheet above it");
    }
    for (const std::string& each : expandLine(line)) {
        if (image || file) {
            jobs.push_back({.type = image ? Job::Type::Image : Job::Type::File,
                            .name = words(each)[1],
                            .options = {},
                            .items = {itemOf(each, 1, image)}});
        } else {
            jobs.back().items.push_back(itemOf(each, 0, true));
        }
        // Either branch has just put its item last in the last job, so this reaches the new one.
        jobs.back().items.back().place = place;
    }
}

struct Block {  // the lines between "each" and "end"
    std::vector<std::string> head, lines;
    std::string place;
};

void takeBlock(const Block& block, const std::filesystem::path& folder, const std::filesystem::path& tables,
               std::vector<Job>& jobs) {
    if (block.head.size() < 3) throw std::runtime_error("\"each\" wants a table and a key");
    std::vector<Row> rows = rowsOf(tables / block.head[1], block.head[2]);
    int part = 1, parts = 1;
    std::string kin, looks;
    // The options work in the order written: "kin" must stand before the "with" it applies to, and
    // "having" sees only keys that have been joined by then.
    for (size_t i = 3; i < block.head.size(); ++i) {
        const std::string& word = block.head[i];
        if (word.starts_with("kin=")) {
            kin = word.substr(4);
        } else if (word.starts_with("with=")) {
            joinLooks(folder / word.substr(5), block.head[2], kin, rows);
            looks += (looks.empty() ? "" : " or ") + word.substr(5);
        } else if (word.starts_with("having=")) {
            std::erase_if(rows, [&](const Row& row) { return !row.contains(word.substr(7)); });
        } else if (std::sscanf(word.c_str(), "part=%d/%d", &part, &parts) != 2) {
            throw std::runtime_error("kin=KEY, with=FILE, having=KEY or part=1/2 wanted, found " + word);
        }
    }
    // Checked after all the options, so that with several files a line in one of them is enough.
    // joinLooks gives each row a "look", if only an empty one, so at() finds it.
    for (const Row& row : rows) {
        if (!looks.empty() && row.at("look").empty())
            throw std::runtime_error("no line in " + looks + " beside it begins with " + row.at(block.head[2]) +
                                     ", a " + block.head[2] + " of " + block.head[1]);
    }
    for (size_t i = 0; i < rows.size(); ++i) {
        // Cuts the rows into runs of nearly equal length, each row in exactly one: ten rows in
        // three parts give 4, 3 and 3. Without rows the division is never reached.
        if (static_cast<int>(i * static_cast<size_t>(parts) / rows.size()) != part - 1) continue;
        for (std::string line : block.lines) {
            fillRow(line, rows[i]);
            // A row with a look of its own is reported at that look's line, others at the "each".
            takeLine(line, rows[i].place.empty() ? block.place : rows[i].place, jobs);
        }
    }
}

}  // namespace

// Expands the first group and calls itself for the rest, so the last group changes fastest:
// "a{1..2}{x,y}" gives a1x, a1y, a2x, a2y. A line without a group in its name comes back
// unchanged.
std::vector<std::string> expandLine(const std::string& line) {
    // The groups stand in the name, which is the first word with a brace, before any parameter.
    const size_t parameters = std::min(line.find('='), line.size());
    const size_t at = line.find('{');
    if (at == std::string::npos || at > parameters) return {line};
    const size_t end = line.find('}', at);
    if (end == std::string::npos) throw std::runtime_error("a group without its end: " + line);
    const std::vector<std::string> values = listOf(line.substr(at + 1, end - at - 1));
    std::vector<std::string> lines;
    for (size_t i = 0; i < values.size(); ++i) {
        std::string one = line.substr(0, at) + values[i] + line.substr(end + 1);
        // {1} gives this group's value, {1:x,y,z} the entry in the same place, {1%} how far along it is, 0 to 1.
        for (size_t use = one.find("{1", at); use != std::string::npos; use = one.find("{1", use)) {
            const size_t close = one.find('}', use);
            const std::string how = close == std::string::npos ? "?" : one.substr(use + 2, close - use - 2);
            std::string value;
            if (how.empty()) {
                value = values[i];
            } else if (how == "%") {
                // Four values give 0, 0.25, 0.5 and 0.75, so the last one stays below 1.
                value = std::to_string(static_cast<double>(i) / static_cast<double>(values.size()));
            } else if (how[0] == ':') {
                const std::vector<std::string> list = splitAt(how.substr(1), ',');
                if (list.size() != values.size()) throw std::runtime_error("lists of different length: " + line);
                value = list[i];
            } else {
                ++use;  // another group of the name that begins with 1
                continue;
            }
            one.replace(use, close - use + 1, value);
            // Goes on behind the inserted text, so that it is not searched again.
            use += value.size();
        }
        // The next group of the name becomes group 1 in its turn.
        for (char number = '2'; number <= '4'; ++number) {
            for (size_t use = one.find(std::string("{") + number); use != std::string::npos;
                 use = one.find(std::string("{") + number, use + 1)) {
                const char after = use + 2 < one.size() ? one[use + 2] : ' ';
                // Only {2}, {2:...} and {2%} are references; a group such as {2..5} or {20,30}
                // keeps its digits.
                if (after == '}' || after == ':' || after == '%') one[use + 1] = static_cast<char>(number - 1);
            }
        }
        for (std::string& more : expandLine(one)) lines.push_back(std::move(more));
    }
    return lines;
}

std::vector<Job> readDescriptions(const std::filesystem::path& folder, const std::filesystem::path& tables) {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    }
    // A directory is listed in no fixed order, and the order of the jobs follows from that of the
    // files.
    std::sort(files.begin(), files.end());
    std::vector<Job> jobs;
    for (const std::filesystem::path& file : files) {
        std::ifstream in(file);
        std::string line;
        Block block;
        for (int number = 1; std::getline(in, line); ++number) {
            const std::vector<std::string> parts = words(line);
            if (parts.empty() || parts[0][0] == '#') continue;
            const std::string place = file.string() + ":" + std::to_string(number);
            try {
                if (parts[0] == "each") {
                    block = {parts, {}, place};
                } else if (parts[0] == "end") {
                    // The block's rows are worked through here, so an error in them carries the
                    // number of the "end" line. An "end" without an "each" fails in takeBlock for
                    // want of a table.
                    takeBlock(block, folder, tables, jobs);
                    // An empty head is the sign that no block is open.
                    block = {};
                } else if (!block.head.empty()) {
                    block.lines.push_back(line);
                } else {
                    takeLine(line, place, jobs);
                }
            } catch (const std::exception& error) {
                throw std::runtime_error(place + ": " + error.what());
            }
        }
        if (!block.head.empty()) throw std::runtime_error(file.filename().string() + ": \"each\" without \"end\"");
    }
    return jobs;
}

}  // namespace art
