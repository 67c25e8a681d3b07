// The heroes of heros.json, as far as enemies and rewards need them.
#pragma once

#include <map>
#include <string>
#include <vector>

namespace tables {

struct Hero {
    int id = 0, quality = 0, job = 0, picture = 0, gallery = 0, material = 0;
    std::string name;

    // Hit points, attack and half the defences times five: what the game's fight points are made of.
    double strength(int level) const { return first + growth * (level - 1); }
    // Heroes that players own, as opposed to common soldiers and level-up material.
    bool collectable() const { return gallery > 0 && material == 0; }
    bool fightsInFront() const { return job < 2; }

    double first = 0, growth = 0;
};

class Heroes {
public:
    explicit Heroes(const std::string& file);

    const std::vector<Hero>& all() const { return _heroes; }
    const Hero* find(const std::string& name) const;
    const Hero* find(int id) const;
    // Strength of an average collectable hero; the quality may lie between two.
    double typicalStrength(double quality, int level) const;

private:
    std::vector<Hero> _heroes;
    std::map<std::string, size_t> _names;
};

}  // namespace tables
