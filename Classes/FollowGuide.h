#pragma once

#include <string>

// For plays: does what the tutorial points at, and nothing else, until this step begins; 0: until there is no more.
// With restarts the player logs out and in again at each new step. Answers what went wrong.
std::string followGuide(int step, bool restarts);
