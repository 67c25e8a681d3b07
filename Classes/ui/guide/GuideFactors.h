#pragma once

class PlayerGuide;

// When a step of the tutorial is done, by its "done_factor", and when its words are in place.
bool isFactorDone(PlayerGuide& guide);
// What follows from it.
void settleFactor(PlayerGuide& guide);
bool isTimeToSpeak(PlayerGuide& guide);
