#include <algorithm>
#include <array>
#include <set>

#include "Heroes.h"

namespace tables {

namespace {

// Values at level 1 and gains for each further level, by quality 1 to 5.
struct Grade {
    int hp, hpUp, attack, attackUp, defence, defenceUp;  // defences in tenths
    int leadership, souls;
};
constexpr std::array GRADES = {
    Grade{240, 24, 60, 6, 200, 20, 4, 10},      Grade{340, 36, 85, 9, 280, 30, 6, 20},
    Grade{480, 52, 120, 13, 400, 43, 9, 40},    Grade{680, 74, 170, 18, 560, 60, 13, 80},
    Grade{960, 104, 240, 26, 800, 86, 18, 120},
};

// Percent of the values above, and additions to the rates.
struct Job {
    const char* name;
    int hp, attack, defence, magic;
    int critical, dodge, hit, toughness;
    const char* passive;
};
constexpr std::array JOBS = {
    Job{"护卫", 130, 80, 135, 110, 0, 0, 0, 4, "铜皮铁骨"}, Job{"猛将", 105, 115, 105, 85, 3, 0, 1, 0, "越战越勇"},
    Job{"刺客", 85, 125, 80, 80, 3, 3, 0, 0, "身轻如燕"},   Job{"术士", 90, 115, 80, 125, 2, 0, 2, 0, "道心通明"},
    Job{"医仙", 100, 85, 90, 120, 0, 2, 0, 2, "妙手仁心"},  Job{"军师", 100, 100, 100, 110, 0, 0, 3, 2, "运筹帷幄"},
};

constexpr std::array ELEMENTS = {"金", "木", "水", "火", "土"};

template <class List, class Name>
int indexOf(const List& list, const std::string& text, Name name, const std::string& place) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& item) { return text == name(item); });
    if (found == list.end()) {
        fail(place, "unknown word " + text);
    }
    return static_cast<int>(found - list.begin());
}

constexpr int LEVEL_ONE = 10000;
// Rows of one combination in a hero's list. Their numbers have one digit for it.
constexpr size_t MOST_MIXES = 6;

}  // namespace

Heroes::Heroes(const std::filesystem::path& file, const Skills& skills) {
    std::set<int> ids;
    for (auto [text, place] : readLines(file)) {
        if (text[0] == '@') {
            Figure figure;
            figure.place = place;
            figure.enemy = takeWord(text) == "@@";
            figure.element = indexOf(
                                 ELEMENTS, takeWord(text), [](auto name) { return name; }, place) +
                             1;
            figure.job = indexOf(
                JOBS, takeWord(text), [](const Job& job) { return job.name; }, place);
            figure.strengths = readMarks(takeWord(text), place);
            figure.talent = LEVEL_ONE + skills.find(takeWord(text), place).number;
            figure.active = LEVEL_ONE + skills.find(takeWord(text), place).number;
            if (!text.empty()) {
                figure.experience = toNumber(text.substr(1), place);
            }
            _figures.push_back(std::move(figure));
            continue;
        }
        if (_figures.empty()) {
            fail(place, "a hero without a figure");
        }
        Hero hero;
        hero.id = toNumber(takeWord(text), place);
        hero.quality = toNumber(takeWord(text), place);
        hero.name = takeWord(text);
        hero.description = text;
        hero.figure = _figures.size() - 1;
        auto& forms = _figures.back().forms;
        if (hero.id < 1 || hero.id > 999) {
            fail(place, "an id from 1 to 999 expected");
        }
        if (!ids.insert(hero.id).second) {
            fail(place, "another hero has this id");
        }
        if (hero.quality < 1 || hero.quality > 5 ||
            (!forms.empty() && hero.quality != _heroes[forms.back()].quality + 1)) {
            fail(place, "quality 1 to 5 expected, rising by one from form to form");
        }
        if (text.empty() || !_byName.emplace(hero.name, _heroes.size()).second) {
            fail(place, "a name of its own and a description expected");
        }
        forms.push_back(_heroes.size());
        _heroes.push_back(std::move(hero));
    }
    for (const auto& job : JOBS) {
        _passives.push_back(LEVEL_ONE + skills.find(job.passive, job.name).number);
    }
}

const Hero& Heroes::find(const std::string& name, const std::string& place) const {
    const auto found = _byName.find(name);
    if (found == _byName.end()) {
        fail(place, "no hero named " + name);
    }
    return _heroes[found->second];
}

std::vector<std::string> Heroes::partnerNames(const std::vector<size_t>& figures, size_t self, bool lastForms) const {
    std::vector<std::string> mixes = {""};
    for (const size_t other : figures) {
        if (other == self) {
            continue;
        }
        const auto& forms = _figures[other].forms;
        std::vector<std::string> longer;
        for (const auto& mix : mixes) {
            for (size_t form = lastForms ? forms.size() - 1 : 0; form < forms.size(); ++form) {
                longer.push_back(mix + (mix.empty() ? "" : ",") + _heroes[forms[form]].name);
            }
        }
        mixes = std::move(longer);
    }
    return mixes;
}

Heroes::Stats Heroes::stats(const Hero& hero) const {
    const auto& figure = _figures[hero.figure];
    const auto& grade = GRADES[hero.quality - 1];
    const auto& job = JOBS[figure.job];
    // A little more life and less force, or the other way round, so that no two figures are quite alike.
    const int lean = _heroes[figure.forms.front()].id * 37 % 7 - 3;
    int hp = job.hp + lean, attack = job.attack - lean, defence = job.defence, magic = job.magic;
    const int rate = 2 + hero.quality;
    int critical = rate + job.critical, dodge = rate + job.dodge, hit = rate + job.hit, tough = rate + job.toughness;
    const std::map<std::string, std::pair<int*, int>> gains = {
        {"血", {&hp, 12}},      {"攻", {&attack, 12}}, {"甲", {&defence, 18}}, {"法", {&magic, 18}},
        {"暴", {&critical, 5}}, {"闪", {&dodge, 5}},   {"准", {&hit, 5}},      {"韧", {&tough, 5}},
    };
    for (const auto& [sign, unused] : figure.strengths) {
        const auto gain = gains.find(sign);
        if (gain == gains.end()) {
            fail(figure.place, "unknown strength " + sign);
        }
        *gain->second.first += gain->second.second;
    }
    const auto part = [](int value, int percent) { return (value * percent + 50) / 100; };
    return {part(grade.hp, hp),
            part(grade.hpUp, hp),
            part(grade.attack, attack),
            part(grade.attackUp, attack),
            part(grade.defence, defence),
            part(grade.defenceUp, defence),
            part(grade.defence, magic),
            part(grade.defenceUp, magic),
            critical,
            dodge,
            hit,
            tough};
}

int Heroes::hitPoints(const Hero& hero, int level) const {
    const auto values = stats(hero);
    return values.hp + values.hpUp * (level - 1);
}

void Heroes::writeGroups(const std::filesystem::path& source, Files& files) {
    constexpr std::array<std::array<const char*, 2>, 8> BONUSES = {{{"攻", "att"},
                                                                    {"甲", "def"},
                                                                    {"法", "spdf"},
                                                                    {"血", "hp"},
                                                                    {"暴", "crit"},
                                                                    {"准", "batting"},
                                                                    {"韧", "toughness"},
                                                                    {"闪", "dodge"}}};
    std::vector<Row> rows;
    int number = 0;
    for (auto [text, place] : readLines(source)) {
        ++number;
        std::string name = takeWord(text);
        const bool lastForms = name.front() == '!';
        name.erase(0, lastForms);
        const auto marks = readMarks(takeWord(text), place);
        std::vector<size_t> figures;
        while (text.find(' ') != text.npos) {
            figures.push_back(find(takeWord(text), place).figure);
        }
        if (figures.size() < 2 || figures.size() > 5 ||
            std::set(figures.begin(), figures.end()).size() != figures.size()) {
            fail(place, "two to five different figures and a description without blanks expected");
        }
        for (const size_t figure : figures) {
            for (const size_t form : _figures[figure].forms) {
                auto& hero = _heroes[form];
                const auto mixes = partnerNames(figures, figure, lastForms);
                if (mixes.size() > MOST_MIXES) {
                    fail(place, "too many mixes of forms for " + hero.name + "'s list");
                }
                for (size_t mix = 0; mix < mixes.size(); ++mix) {
                    hero.groups.push_back(number * 10000 + hero.id * 10 + static_cast<int>(mix));
                    Row row;
                    row.add("group_id", hero.groups.back())
                        .add("group_name", name)
                        .add("group_desc", text)
                        .add("group_cards", mixes[mix]);
                    for (const auto& [sign, value] : marks) {
                        const int key = indexOf(
                            BONUSES, sign, [](const auto& bonus) { return bonus[0]; }, place);
                        row.add(BONUSES[key][1], std::max(2, value + (hero.quality - 3) * 2));
                    }
                    rows.push_back(row);
                }
            }
        }
    }
    for (const auto& figure : _figures) {
        if (!figure.enemy && _heroes[figure.forms.front()].groups.empty()) {
            fail(figure.place, "this hero stands in no combination of " + source.filename().string());
        }
    }
    files.add("groups", rows);
}

void Heroes::write(Files& files) const {
    std::vector<Row> rows;
    std::vector<int> pictures;  // gallery entries, by figure
    int entries = 0;
    for (const auto& figure : _figures) {
        pictures.push_back(figure.enemy ? 0 : ++entries);
    }
    for (const auto& hero : _heroes) {
        const auto& figure = _figures[hero.figure];
        const auto& grade = GRADES[hero.quality - 1];
        const auto values = stats(hero);
        const bool first = &hero == &_heroes[figure.forms.front()];
        const bool last = &hero == &_heroes[figure.forms.back()];
        std::string groups;
        for (const int group : hero.groups) {
            groups += (groups.empty() ? "" : ",") + std::to_string(group);
        }
        Row row;
        row.add("hero_id", hero.id)
            .add("hero_name", hero.name)
            .add("hero_quality", hero.quality)
            .add("hero_star", hero.quality);
        row.add("hero_job", figure.job).add("hero_attr", figure.element);
        row.add("hero_imgid", hero.id).add("picindex", pictures[hero.figure]);
        row.add("hero_upid", last ? 0 : (&hero + 1)->id).add("hero_leaderships", grade.leadership);
        row.add("hero_hp", values.hp).add("hero_hpincrement", values.hpUp);
        row.add("hero_attack", values.attack).add("hero_attackincrement", values.attackUp);
        row.addTenths("hero_defense", values.defence).addTenths("hero_defense_up", values.defenceUp);
        row.addTenths("hero_sdefense", values.magic).addTenths("hero_sdefense_up", values.magicUp);
        row.add("hero_crit", values.critical).add("hero_dodge", values.dodge);
        row.add("hero_batting", values.hit).add("hero_toughness", values.toughness);
        row.add("hero_normalskill", figure.talent)
            .add("hero_specialskill", figure.active)
            .add("hero_rageskill", figure.active);
        row.add("hero_passiveskill", _passives[figure.job]).add("hero_group", groups).add("hero_soul", grade.souls);
        row.add("refine_exp", figure.experience).add("hero_rare", first && !figure.enemy ? hero.quality : 0);
        row.add("hero_des", hero.description);
        rows.push_back(row);
    }
    files.add("heros", rows);
}

}  // namespace tables
