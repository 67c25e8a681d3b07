// monsters.json: enemy waves, made as strong as the battle wants them. The rules of the server decide how strong that
// is.
#pragma once

#include <vector>

#include "Workshop.h"

namespace tables {

class Waves {
public:
    explicit Waves(const Heroes& heroes) : _heroes(heroes) {}

    // One battle's enemies.
    struct Battle {
        int number;                        // waves get the numbers behind it: number, number + 1 ...
        int playerLevel;                   // for a player of this level
        int waves;                         // how many
        int victories;                     // of a hundred first tries
        std::vector<const Hero*> folk;     // who fills the waves
        std::vector<const Hero*> leaders;  // who leads the last wave, the first one as its boss
        bool boss;
        int shift = 0;     // which of the folk comes first: battles of one place differ by it
        int fighters = 5;  // how many heroes the player may bring
    };
    std::vector<int> add(const Battle& battle);

    // One wave of just these heroes, the leader in front. All have one level, which the server replaces: answers the
    // one that suits the player.
    int addPlain(int number, const std::vector<const Hero*>& heroes, int playerLevel, int victories);

    // The rows, once all battles are there. Takes some seconds: each is fought again and again.
    std::vector<Row> rows() const;
    // Strength of a team that a player of this level has, in the fight points that players read.
    int fightPoints(int playerLevel) const;

private:
    const Heroes& _heroes;
    std::vector<Battle> _battles;
    struct Plain {
        int number, level;
        std::vector<const Hero*> heroes;
    };
    std::vector<Plain> _plain;
};

}  // namespace tables
