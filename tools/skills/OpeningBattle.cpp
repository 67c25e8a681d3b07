#include "OpeningBattle.h"

#include <algorithm>

namespace tables {

namespace {

constexpr int MAP = 13;  // 归墟, where the names sink
constexpr const char* MAP_NAME = "归墟";
constexpr int PLACES = 9;
constexpr int SKILL_LEVEL = 10;

struct Fighter {
    const Hero* hero = nullptr;
    int level = 0;
    int side = 1;  // 1 ours, 2 the enemy
    int place = 0;
    int most = 0, left = 0;  // hit points
};

class Battle {
public:
    Battle(const Heroes& heroes, const Skills& skills) : _heroes(heroes), _skills(skills) {}

    void readLine(std::string text, const std::string& place) {
        if (text == "[我方]") {
            _side = 1;
        } else if (text == "[敌方]") {
            beginWave(place);
        } else if (text == "[回合]") {
            _side = 0;
            ++_round;
        } else if (_side) {
            enter(text, place);
        } else {
            act(text, place);
        }
    }

    std::string finish(const std::string& place) {
        if (anyone(1) || !anyone(2)) {
            fail(place, "the battle must end with our defeat");
        }
        const auto round = std::to_string(_round);
        std::string cards;
        for (int i = 0; i < PLACES; ++i) {
            cards += (i ? "," : "") + (_cards[i].empty() ? "null" : _cards[i]);
        }
        std::string waves;
        for (const auto& wave : _waves) {
            waves += (waves.empty() ? "" : ",\n") + wave.json();
        }
        return "{\"map_id\":" + std::to_string(MAP) + ",\"map_name\":" + jsonText(MAP_NAME) + ",\n\"cards\":[" + cards +
               "],\n\"monster\":[\n" + waves + "],\n\"fightData\":" + jsonText(_record + "1:" + round + ";f:1") + "}\n";
    }

private:
    bool anyone(int side) const {
        return std::any_of(_fighters.begin(), _fighters.end(),
                           [&](const Fighter& fighter) { return fighter.side == side && fighter.left > 0; });
    }

    Fighter& living(const std::string& name, const std::string& place) {
        for (auto& fighter : _fighters) {
            if (fighter.hero->name == name && fighter.left > 0) {
                return fighter;
            }
        }
        fail(place, name + " isn't on the field");
    }

    void beginWave(const std::string& place) {
        if (anyone(2)) {
            fail(place, "the wave before still stands");
        }
        if (!_waves.empty()) {
            _record += "2:0|";
        }
        _side = 2;
        _round = 0;
        _waves.push_back(Row().add("monster_id", static_cast<int>(_waves.size()) + 1));
        for (auto& fighter : _fighters) {
            if (fighter.left > 0) {
                fighter.left = fighter.most;  // the living begin each wave with all their strength
            }
        }
    }

    void enter(std::string& text, const std::string& place) {
        Fighter fighter;
        fighter.side = _side;
        fighter.place = toNumber(takeWord(text), place);
        fighter.hero = &_heroes.find(takeWord(text), place);
        fighter.level = toNumber(text, place);
        fighter.most = fighter.left = _heroes.hitPoints(*fighter.hero, fighter.level);
        if (fighter.place < 0 || fighter.place >= PLACES) {
            fail(place, "a place from 0 to 8 expected");
        }
        for (const auto& other : _fighters) {
            if (other.left > 0 && other.side == _side && other.place == fighter.place) {
                fail(place, "this place is taken");
            }
        }
        if (_side == 1) {
            _cards[fighter.place] = Row().add("hero_id", fighter.hero->id).add("hero_level", fighter.level).json();
        } else {
            const auto number = std::to_string(fighter.place + 1);
            _waves.back().add("hero_id_" + number, fighter.hero->id).add("hero_level_" + number, fighter.level);
        }
        _fighters.push_back(fighter);
    }

    void act(std::string& text, const std::string& place) {
        const auto& attacker = living(takeWord(text), place);
        const auto& skill = _skills.find(takeWord(text), place);
        const int side = skill.kind == "疗" ? attacker.side : 3 - attacker.side;
        std::string places, amounts, deaths, criticals;
        std::vector<const Fighter*> reached;
        while (!text.empty()) {
            auto& target = living(takeWord(text), place);
            auto what = takeWord(text);
            if (target.side != side || std::count(reached.begin(), reached.end(), &target)) {
                fail(place, target.hero->name + " can't be reached, or not twice");
            }
            reached.push_back(&target);
            const bool critical = what.ends_with('!');
            if (critical) {
                what.pop_back();
            }
            int amount = target.left;
            if (what != "亡") {
                const bool heals = what.starts_with('+');
                amount = target.most * toNumber(what.substr(heals), place) / 100 * (heals ? -1 : 1);
                if (amount >= target.left || heals != (skill.kind == "疗")) {
                    fail(place, "this would kill, or heals with the wrong skill");
                }
            }
            target.left = std::min(target.left - amount, target.most);
            const char* comma = places.empty() ? "" : ",";
            places += comma + std::to_string(target.place);
            amounts += comma + std::to_string(amount);
            deaths += comma + std::to_string(target.left <= 0);
            criticals += comma + std::to_string(critical);
        }
        if (places.empty()) {
            fail(place, "nobody is reached");
        }
        _record += "1:" + std::to_string(_round) + ";2:" + std::to_string(attacker.side) +
                   ";3:" + std::to_string(attacker.place) + ";4:" + std::to_string(side) + ";5:" + places +
                   ";6:" + amounts + ";8:" + deaths + ";9:" + criticals +
                   ";11:" + std::to_string(SKILL_LEVEL * 10000 + skill.number) + "|";
    }

    const Heroes& _heroes;
    const Skills& _skills;
    std::vector<Fighter> _fighters;
    std::string _cards[PLACES];
    std::vector<Row> _waves;
    std::string _record;
    int _side = 0;  // whose fighters enter, 0 during a round
    int _round = 0;
};

}  // namespace

void writeOpeningBattle(const std::filesystem::path& script, const Heroes& heroes, const Skills& skills, Files& files) {
    Battle battle(heroes, skills);
    std::string last;
    for (const auto& [text, place] : readLines(script)) {
        battle.readLine(text, place);
        last = place;
    }
    files.addText("guide_war.json", battle.finish(last));
}

}  // namespace tables
