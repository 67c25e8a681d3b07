#include "Workshop.h"

#include <algorithm>

namespace tables {

const Item& Workshop::item(const Entry& entry, const std::string& name) const {
    const auto place = std::find_if(items.begin(), items.end(), [&](const Item& item) { return item.name == name; });
    if (place == items.end()) entry.fail("no item \"" + name + "\"");
    return *place;
}

const Hero& Workshop::hero(const Entry& entry, const std::string& name) const {
    const Hero* hero = heroes.find(name);
    if (!hero) entry.fail("no hero \"" + name + "\"");
    return *hero;
}

std::vector<const Hero*> Workshop::heroList(const Entry& entry, size_t field) const {
    std::vector<const Hero*> result;
    for (const std::string& name : split(entry.text(field), " "))
        if (!name.empty()) result.push_back(&hero(entry, name));
    return result;
}

std::string Workshop::reward(const Entry& entry, size_t field) const {
    Row row;
    for (const std::string& part : split(entry.text(field), ",")) {
        const auto blank = part.find(' ');
        const int count = blank == part.npos ? 0 : entry.toNumber(part.substr(blank + 1));
        if (count < 1) entry.fail("\"" + part + "\" should be an item and its count");
        row.add(item(entry, part.substr(0, blank)).id, count);
    }
    return row.json();
}

}  // namespace tables
