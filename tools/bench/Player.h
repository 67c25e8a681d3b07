#pragma once

// What it costs to read a player of some size from a login's reply, and to
// compute the stats of all his cards. Both should grow in line with the number
// of cards.
void measurePlayers();
