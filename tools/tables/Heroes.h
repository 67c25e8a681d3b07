// The heroes, as far as enemies and rewards need them.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "server/battle/Roster.h"

namespace tables {

// The rows of a finished table; throws when it can't be read.
Json::Value readRows(const std::string& assets, const std::string& name);

struct Hero {
    int id = 0, quality = 0, job = 0, picture = 0, gallery = 0, material = 0;
    std::string name;
    const server::battle::Hero* fighter = nullptr;

    // The number that players read, before the game rounds it.
    double fightPoints(int level) const;

    // Heroes that players own, as opposed to common soldiers and level-up material.
    bool drawn = false;  // a first form; better forms are evolved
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
    const server::battle::Roster& roster() const { return _roster; }

    // The average collectable hero; the quality may lie between two.
    double typicalFightPoints(double quality, int level) const;

private:
    explicit Heroes(const Json::Value& rows, const Json::Value& skills);

    server::battle::Roster _roster;
    std::vector<Hero> _heroes;
    std::map<std::string, size_t> _names;
};

}  // namespace tables
