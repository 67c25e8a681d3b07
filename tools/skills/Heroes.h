#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Skills.h"

namespace tables {

struct Hero {
    int id = 0;
    int quality = 1;
    std::string name;
    std::string description;
    size_t figure = 0;
    std::vector<int> groups;
};

// What all forms of a hero share.
struct Figure {
    int element = 1;  // from 1
    int job = 0;
    std::vector<Mark> strengths;
    int talent = 0;
    int active = 0;
    int experience = 0;  // as level-up material, 0: by level
    bool enemy = false;
    std::string place;
    std::vector<size_t> forms;
};

class Heroes {
public:
    Heroes(const std::filesystem::path& file, const Skills& skills);

    // Reads the combinations, gives each form its own and writes groups.json.
    void writeGroups(const std::filesystem::path& source, Files& files);
    // heros.json; the combinations come first
    void write(Files& files) const;

    const Hero& find(const std::string& name, const std::string& place) const;
    int hitPoints(const Hero& hero, int level) const;

private:
    struct Stats {
        int hp, hpUp, attack, attackUp;
        int defence, defenceUp, magic, magicUp;  // tenths
        int critical, dodge, hit, toughness;     // percent
    };
    Stats stats(const Hero& hero) const;
    // The names of the other figures, joined by commas, in each mix of their forms.
    std::vector<std::string> partnerNames(const std::vector<size_t>& figures, size_t self, bool lastForms) const;

    std::vector<Figure> _figures;
    std::vector<Hero> _heroes;
    std::map<std::string, size_t> _byName;
    std::vector<int> _passives;  // skill numbers, by class
};

}  // namespace tables
