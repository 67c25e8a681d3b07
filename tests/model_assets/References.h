// Everything in the tables that names something else, and whether it is there.
#pragma once

#include <string>
#include <vector>

#include "Tables.h"

namespace assets {

// Where a table names rows of another: file and path, then the file and path that must hold each value.
struct Reference {
    const char *file, *path, *targetFile, *targetPath;
};
extern const std::vector<Reference> references;

// Where a table names pictures, sheets, sounds or layouts. "%s" in the name stands for the value. Frames are looked for
// in the sheets given, "*" is any sheet, and without a sheet the name is a file of its own.
struct MediaName {
    const char *file, *path, *name, *sheets;
};
extern const std::vector<MediaName> mediaNames;

struct Report {
    std::vector<std::string> broken;   // file, row, key and what is wrong
    std::vector<std::string> skipped;  // what can't be checked yet
    std::vector<std::string> idle;     // paths that lead to nothing: a misspelt check would never find a fault
};
Report checkReferences(const Tables& tables);
// Looks into the folders for files, and into the sheets listed in index.txt of the art folder for frames.
Report checkMedia(const Tables& tables, const std::string& artFolder);

// What else the game's code relies on in the rows: numbers without gaps, waves, stats, prices.
std::vector<std::string> checkRules(const Tables& tables);
// What a player can get and keep: equipment in time, combinations through every evolution.
std::vector<std::string> checkReach(const Tables& tables);

// "missions.json, row 12 (山门云梯)": rows count from 1.
std::string place(const char* file, size_t row);

}  // namespace assets
