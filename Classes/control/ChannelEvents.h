#pragma once

namespace control {

// Tells the channel who plays and how far he is: "enterServer", "createRole", "levelUp".
void tellChannel(const char* event);

// Before a battle or a sweep: what the level's rise is compared with.
void rememberLevel();
// After it: whether it has raised the player's level. The world map shows it when it opens next.
void noteLevelUp(bool rose);

}  // namespace control
