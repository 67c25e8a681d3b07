// monsters.json: enemy waves, made as strong as the battle wants them.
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
        double common, last;               // power of the waves as a share of the player's team
        std::vector<const Hero*> folk;     // who fills the waves
        std::vector<const Hero*> leaders;  // who leads the last wave, the first one as its boss
        bool boss;
        int shift = 0;  // which of the folk comes first: battles of one place differ by it
    };
    std::vector<int> add(const Battle& battle);

    // One wave of just these heroes, the leader in front, all of one level.
    int addPlain(int number, const std::vector<const Hero*>& heroes, int level);

    const std::vector<Row>& rows() const { return _rows; }
    // Power of the team that a player of this level has.
    double team(int playerLevel) const;
    // Its strength in the fight points that players read.
    int fightPoints(int playerLevel) const;

private:
    void addWave(int number, std::vector<const Hero*> heroes, const std::vector<const Hero*>& reserve, double power,
                 int playerLevel, bool led, bool boss);
    void write(int number, const std::vector<const Hero*>& heroes, int level, int leaderCell, bool boss);

    const Heroes& _heroes;
    std::vector<Row> _rows;
};

}  // namespace tables
