#pragma once

#include <string>

// A phone keeps the game's files in an archive inside its package, which only the window library can read: "game.zip",
// and "game.zip.md5" with its digest. Unpacks it into the writable folder when that hasn't been done yet, and answers
// where its files lie. An interrupted try is no harm; another package takes the place of the old one and of what was
// downloaded for it. Empty when there is none, or no room for it.
std::string unpackedGame();
