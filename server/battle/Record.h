#pragma once

#include <string>

#include "server/battle/Roster.h"

namespace server::battle {

// What is wrong with a battle's record, empty when the client can play it to its end: only the living act and are
// reached, who has lost all hit points dies, each wave enters once the one before has fallen, and one side wins.
std::string faultIn(const std::string& record, const Team& players, const std::vector<Team>& waves);

}  // namespace server::battle
