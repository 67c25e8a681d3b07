#pragma once

#include <json/value.h>

#include <string>
#include <unordered_map>
#include <vector>

// Who can fight, and how: heroes and skills as battles need them.
namespace server::battle {

constexpr int places = 9;  // of a side's grid: place / 3 is the line, 0 in front

struct Skill {
    enum Kind { Heals, Physical, Magic, Passive };  // skill_type

    int number = 0;  // level x 10000 + what it is
    Kind kind = Physical;
    int reaches = 0;  // a bit for each place; 0: anybody
    int count = 1;    // how many at most
    int power = 0;    // percent of the attack; of a passive skill the percent that it adds
};

struct Hero {
    int id = 0, quality = 0, job = 0;
    std::string name;
    int hp = 0, hpUp = 0, attack = 0, attackUp = 0;  // at level 1, and what each further level adds
    float physical = 0, physicalUp = 0, magic = 0, magicUp = 0;
    int crit = 0, hit = 0, dodge = 0, toughness = 0;
    int talent = 0, active = 0, passive = 0;  // skill numbers
    std::vector<int> groups;
};

// Somebody on the field, with all that strengthens him counted in.
struct Fighter {
    int place = 0;
    int hp = 0, attack = 0;
    float physical = 0, magic = 0;                      // defences
    float crit = 0, hit = 0, dodge = 0, toughness = 0;  // percent
    bool hunts = false;                                 // looks for the rear
    const Skill* talent = nullptr;
    const Skill* active = nullptr;
    const Skill* passive = nullptr;
    const Skill* blow = nullptr;  // what a healer does when nobody needs him
};

using Team = std::vector<Fighter>;

// The numbers of a list as tables and requests write it: "101,102".
std::vector<int> numbersIn(const std::string& text);

class Roster {
public:
    // The rows of heros.json and skilldetail.json.
    Roster(const Json::Value& heroes, const Json::Value& skills);

    // Null when there is none.
    const Hero* hero(int id) const;
    const Skill* skill(int number) const;

    // With nothing but his level, as borrowed heroes are. Skill number 0 takes the hero's own.
    Fighter fighter(const Hero& hero, int level, int place, int talent = 0, int active = 0) const;
    // One of the game's enemies. His hit points are those of his level alone, as the client shows them; attack and
    // defence make up for the gear that players have.
    Fighter monster(const Hero& hero, int level, int place) const;
    // The fighters of a row of monsters.json; all of one level, when it is given.
    Team wave(const Json::Value& row, int level = 0) const;

private:
    std::unordered_map<int, Hero> _heroes;
    std::unordered_map<int, Skill> _skills;
};

}  // namespace server::battle
