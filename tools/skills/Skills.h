#pragma once
#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "Text.h"
#include "tools/tables/Row.h"

namespace tables {

struct Skill {
    int number = 0;  // its level x 10000 is added in the tables
    std::string name;
    std::string kind;     // 物 法 疗 被
    std::string targets;  // 单 双 ... 全
    int grade = 1;
    std::string sheet;
    std::string flight;
    std::string description;
    std::string place;
};

class Skills {
public:
    explicit Skills(const std::filesystem::path& file);

    const Skill& find(const std::string& name, const std::string& place) const;

    // Percent of the attack that one of those reached loses or gains.
    static int power(const Skill& skill, int level);

    // skilldetail.json
    void writeDetails(Files& files) const;
    // spelleffectinfo.json and specialskill2.json, by the lists of effects.md
    void writeEffects(const std::filesystem::path& effects, Files& files) const;

private:
    std::vector<Skill> _skills;
    std::map<std::string, size_t> _byName;
};

}  // namespace tables
