// What all table makers share: the texts' folder, the finished files, and the things that tables refer to by name.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "Row.h"
#include "Sheet.h"

namespace tables {

struct Item {
    int id = 0, type = 0, picture = 0, link = 0;
    std::string name, text;
};

struct Workshop {
    std::string texts;  // folder of the descriptions
    Files files;
    std::vector<Item> items;

    std::vector<Entry> entries(const std::string& file) const { return readEntries(texts + "/" + file); }
    std::vector<Section> sections(const std::string& file) const { return readSections(texts + "/" + file); }
};

void makeEquipment(Workshop& shop);
void makeDestinies(Workshop& shop);
void makeDragons(Workshop& shop);
void makeItems(Workshop& shop);

}  // namespace tables
