#pragma once
#include <filesystem>

#include "Heroes.h"

namespace tables {

// Writes guide_war.json, the scripted battle of a new account, and stops the program when the script breaks the rules
// of a battle.
void writeOpeningBattle(const std::filesystem::path& script, const Heroes& heroes, const Skills& skills, Files& files);

}  // namespace tables
