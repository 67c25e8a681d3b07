// Writes sample battles by the server's rules, in the form of guide_war.json: who fights, and the record.
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <stdexcept>

#include "engine/base/Json.h"
#include "engine/base/WholeFile.h"
#include "server/battle/Fight.h"
#include "server/battle/Record.h"
#include "tools/tables/Row.h"
#include "tools/tables/Sheet.h"

using namespace server::battle;

namespace {

// The two maps turn the names used in the samples into numbers. emplace keeps the first row of a
// name, so later rows with the same name change nothing.
struct Names {
    std::map<std::string, int> heroes, skills;  // the skills' numbers without their level

    Names(const Json::Value& heroRows, const Json::Value& skillRows) {
        for (const Json::Value& row : heroRows) heroes.emplace(row["hero_name"].asString(), row["hero_id"].asInt());
        // The remainder drops everything from the ten thousands up: 10012 and 20012 both give 12.
        for (const Json::Value& row : skillRows)
            skills.emplace(row["skill_name"].asString(), row["skill_no"].asInt() % 10000);
    }
};

// Relies on fail not returning, because the iterator is dereferenced right after it.
int numberOf(const std::map<std::string, int>& names, const std::string& name, const tables::Entry& entry) {
    const auto found = names.find(name);
    if (found == names.end()) entry.fail("nobody and nothing is called \"" + name + "\"");
    return found->second;
}

// One line of a sample in three forms: the team goes into the fight, the cards are written for our
// side, and the wave is written for an enemy.
struct Line {
    Team team;
    std::vector<tables::Row> cards{places};  // empty where nobody stands
    tables::Row wave;
};

// Takes the first cell apart, by commas into fighters and by spaces into place, hero and level.
// Cards and wave are both filled whichever side it is; write() picks the one it needs.
Line readLine(const tables::Entry& entry, const Names& names, const Roster& roster, bool ours) {
    Line line;
    for (const std::string& text : tables::split(entry.text(0), ",")) {
        const std::vector<std::string> words = tables::split(text, " ");
        if (words.size() != 3) entry.fail("place, hero and level expected");
        const int place = entry.toNumber(words[0]), level = entry.toNumber(words[2]);
        // The range has to be tested first, since the same number then indexes the cards.
        if (place < 0 || place >= places || !line.cards[place].empty()) entry.fail("no such place, or it is taken");
        const Hero& hero = *roster.hero(numberOf(names.heroes, words[1], entry));
        line.team.push_back(ours ? roster.fighter(hero, level, place) : roster.monster(hero, level, place));
        line.cards[place].add("hero_id", hero.id).add("hero_level", level);
        // Places count from 0 in a sample but from 1 in the wave's keys: place 0 becomes
        // hero_id_1.
        const std::string cell = std::to_string(place + 1);
        line.wave.add("hero_id_" + cell, hero.id).add("hero_level_" + cell, level);
    }
    return line;
}

// Whether the record shows what was asked for, which decides its random numbers.
bool shows(const std::string& record, const std::string& wish, const Names& names, const tables::Entry& entry) {
    const auto has = [&](const char* text) { return record.find(text) != record.npos; };
    const auto steps = tables::split(record, "|");
    // Looks in each step for the first field with this key and hands its list to fits. The 3 is
    // the length of ";6:", so a key must be one character. In "x;6:0,12;9:1" the field starts at 1
    // and the next at 8, which leaves "0,12"; in a last field the length is huge and substr stops
    // at the end.
    const auto anyList = [&](const char* key, auto&& fits) {
        return std::any_of(steps.begin(), steps.end(), [&](const std::string& step) {
            const std::size_t at = step.find(std::string(";") + key + ":");
            return at != step.npos && fits(tables::split(step.substr(at + 3, step.find(';', at + 1) - at - 3), ","));
        });
    };
    // Compares whole items, so a wanted "0" isn't found in "10".
    const auto holds = [](const std::string& wanted) {
        return [=](const std::vector<std::string>& list) { return std::count(list.begin(), list.end(), wanted) > 0; };
    };
    if (wish == "won") return has(";s:1");
    if (wish == "lost") return has(";f:1");
    if (wish == "miss") return anyList("6", holds("0"));
    if (wish == "critical") return anyList("9", holds("1"));
    // Matches only where the first number of the list is negative.
    if (wish == "heal") return has(";6:-");
    if (wish == "area") return anyList("5", [](const std::vector<std::string>& list) { return list.size() >= 4; });
    // Any other wish has to be the name of a skill; an unknown one fails.
    const int skill = numberOf(names.skills, wish, entry);
    // The closing "|" keeps skill 12, written as 10012, from matching a longer number such as
    // 100123.
    return has((";11:" + std::to_string(10000 + skill) + "|").c_str());
}

// Tries seeds from 1 upwards and writes the first battle whose record grants all wishes.
void write(const tables::Section& sample, const Names& names, const Roster& roster, const std::string& folder) {
    std::vector<Line> lines;
    // lines.empty() is true only while the first line is read, so that one is our team and the
    // others are waves.
    for (const tables::Entry& entry : sample.entries) lines.push_back(readLine(entry, names, roster, lines.empty()));
    if (lines.size() < 2) sample.head.fail("our team and an enemy wave expected");
    std::vector<Team> waves;
    std::string cards, monsters;
    // The address tells the first card, which gets no comma. Empty places are written as null, so
    // a card's index remains its place.
    for (const tables::Row& card : lines.front().cards)
        cards += (&card == lines.front().cards.data() ? "" : ",") + (card.empty() ? "null" : card.json());
    for (std::size_t i = 1; i < lines.size(); ++i) {
        waves.push_back(lines[i].team);
        monsters += (i > 1 ? ",\n" : "") + lines[i].wave.json();
    }

    constexpr unsigned tries = 100000;
    const std::vector<std::string> wishes = tables::split(sample.head.text(2), ",");
    for (unsigned seed = 1; seed <= tries; ++seed) {
        std::mt19937 random(seed);
        std::string record;
        fight(lines.front().team, waves, random, &record);
        if (!std::all_of(wishes.begin(), wishes.end(),
                         [&](const std::string& wish) { return shows(record, wish, names, sample.head); }))
            continue;
        // A record that has what was wished for must still pass this check; a fault ends the run
        // instead of trying the next seed.
        const std::string fault = faultIn(record, lines.front().team, waves);
        if (!fault.empty()) sample.head.fail(fault);
        std::ofstream file(folder + "/" + sample.head.text(0) + ".json", std::ios::binary);
        file << "{\"map_id\":" << sample.head.number(1) << ",\"map_name\":" << tables::jsonText(sample.head.text(0))
             << ",\n\"cards\":[" << cards << "],\n\"monster\":[\n"
             << monsters << "],\n\"fightData\":\"" << record << "\"}\n";
        // Also catches a file that couldn't be opened, as the stream's failure stays set until
        // here.
        if (!file.flush()) throw std::runtime_error("can't write to " + folder);
        return;
    }
    sample.head.fail("no battle of these teams shows all of this");
}

}  // namespace

// Returns 2 for a wrong number of arguments and 1 for an error, which also leaves the remaining
// samples unwritten.
int main(int count, char** arguments) {
    if (count != 4) return std::fputs("usage: sample_battles ASSETS SAMPLES FOLDER\n", stderr), 2;
    const std::string assets = arguments[1];
    // The file's name is also the key of the rows inside it. The lambda returns a copy, which
    // matters because the parsed document is a temporary; text that doesn't parse gives a null
    // value without rows.
    const auto rows = [&](const std::string& name) {
        return engine::json::parse(engine::readWhole(assets + "/" + name + ".json")).value_or(Json::Value())[name];
    };
    try {
        const Json::Value heroes = rows("heros"), skills = rows("skilldetail");
        const Names names(heroes, skills);
        const Roster roster(heroes, skills);
        for (const tables::Section& sample : tables::readSections(arguments[2]))
            write(sample, names, roster, arguments[3]);
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "sample_battles: %s\n", error.what()), 1;
    }
}
