// What all table makers share: the texts' folder, the finished files, and the things that tables refer to by name.
#pragma once

#include <string>
#include <vector>

#include "Heroes.h"
#include "Row.h"
#include "Sheet.h"

namespace tables {

struct Item {
    int id = 0, type = 0, picture = 0, link = 0;
    std::string name, text;
};

struct Workshop {
    std::string texts;  // folder of the descriptions
    Heroes heroes;
    Files files;
    std::vector<Item> items;

    std::vector<Entry> entries(const std::string& file) const { return readEntries(texts + "/" + file); }
    std::vector<Section> sections(const std::string& file) const { return readSections(texts + "/" + file); }

    // "金币 500, 仙丹 1" as the JSON object of item numbers and counts that all reward keys hold.
    std::string reward(const Entry& entry, size_t field) const;
    const Item& item(const Entry& entry, const std::string& name) const;
    const Hero& hero(const Entry& entry, const std::string& name) const;
    // The heroes of a field, separated by blanks.
    std::vector<const Hero*> heroList(const Entry& entry, size_t field) const;
};

// In the order in which they build on each other: items need equipment, rewards need items.
void makeEquipment(Workshop& shop);
void makeItems(Workshop& shop);
void makeDestinies(Workshop& shop);
void makeDragons(Workshop& shop);
void makeLevels(Workshop& shop);
void makeFormations(Workshop& shop);
void makeRewards(Workshop& shop);  // sign-in, arena, VIP
void makeTasks(Workshop& shop);
void makeBattles(Workshop& shop);

// Prints how a player who does the dailies gets on with these tables.
void printPace(const Workshop& shop);
// Prints how often first tries of the missions succeed.
void printTries(const Workshop& shop, const std::string& assets);

}  // namespace tables
