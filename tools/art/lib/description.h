// Descriptions: text files that say which pictures there are. README.md tells how they are written.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "kind.h"

namespace art {

struct Item {  // one picture: a frame of a sheet, or a file of its own
    Args args;
    std::string kind;
    int width = 0, height = 0;
    std::string line;   // as expanded; its text is part of the stamp
    std::string place;  // where its drawing is described, for complaints
};

struct Job {  // what is written together: a sheet, or one file
    enum class Type { Sheet, Image, File };
    Type type = Type::Sheet;
    std::string name;  // "general1" or "main_bg.jpg"
    Args options;
    std::vector<Item> items;
};

// Reads every *.txt of `folder`. Tables named by "each" are looked up in `tables`. Throws with file and line.
std::vector<Job> readDescriptions(const std::filesystem::path& folder, const std::filesystem::path& tables);

// "a_{1..3}.png 10x10 text={1:x,y,z}" → three lines.
std::vector<std::string> expandLine(const std::string& line);

}  // namespace art
