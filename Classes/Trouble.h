#pragma once

// Road commands that do to the game server's answers what a bad connection does (docs/plays.md).
void addTroubleCommands();
