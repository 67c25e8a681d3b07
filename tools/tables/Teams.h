// The teams that players have at a level, to try battles with.
#pragma once

#include "Heroes.h"

namespace tables {

// Some of these teams, always the same. Each has a fair mix of classes, well placed or anywhere; hero missions let only
// `most` fight.
std::vector<server::battle::Team> teamsOfLevel(const Heroes& heroes, int playerLevel, int most = 5,
                                               bool carelessly = false);

// How such teams fare: victories of a hundred first tries, and on average who falls and how many actions it takes.
struct Tries {
    double victories = 0, fallen = 0, actions = 0;
    int longest = 0;
};
Tries tried(const std::vector<server::battle::Team>& teams, const std::vector<server::battle::Team>& waves);

}  // namespace tables
