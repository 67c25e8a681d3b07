// The heroes with their skills, as far as enemies and rewards need them.
#pragma once

#include <cmath>
#include <map>
#include <string>
#include <vector>

namespace tables {

// What decides a battle: how much a side endures and how much it deals. Half as much again of both wins surely.
struct Power {
    double endurance = 0, damage = 0;

    Power& operator+=(const Power& other) {
        endurance += other.endurance;
        damage += other.damage;
        return *this;
    }
    double total() const { return std::sqrt(endurance * damage); }
};

struct Hero {
    int id = 0, quality = 0, job = 0, picture = 0, gallery = 0, material = 0;
    std::string name;
    // At level 1, and what each further level adds. The defence is the mean of both kinds.
    double hp = 0, hpUp = 0, attack = 0, attackUp = 0, defence = 0, defenceUp = 0;
    double reach = 0;  // damage or healing of an average round for each point of attack

    Power power(int level) const;
    // The number that players read, before the game rounds it.
    double fightPoints(int level) const;

    // Heroes that players own, as opposed to common soldiers and level-up material.
    bool collectable() const { return gallery > 0 && material == 0; }
    bool fightsInFront() const { return job < 2; }
};

class Heroes {
public:
    // Reads heros.json and skilldetail.json.
    explicit Heroes(const std::string& assets);

    const std::vector<Hero>& all() const { return _heroes; }
    const Hero* find(const std::string& name) const;
    const Hero* find(int id) const;

    // The average collectable hero; the quality may lie between two.
    Power typicalPower(double quality, int level) const;
    double typicalFightPoints(double quality, int level) const;

private:
    std::vector<Hero> _heroes;
    std::map<std::string, size_t> _names;
};

}  // namespace tables
