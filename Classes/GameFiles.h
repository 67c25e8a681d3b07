#pragma once

#include <string>

// Tells the engine where the game's files lie. What is in the program's own folder comes before the folders that it was
// built from.
void findGameFiles(const std::string& programFolder);
