#pragma once
#include "Score.h"

namespace sound {

struct Stereo {
    Samples left, right;
    size_t size() const { return left.size(); }
};

struct Measure {
    double loudness = -100;                      // LUFS; of the loudest 0.4 s for an effect, of the whole for music
    double peak = 0;                             // highest sample, 1 is full scale
    double silenceBefore = 0, silenceAfter = 0;  // seconds under a thousandth of full scale
    double seam = 0;  // step from the last sample to the first, against the usual step between neighbours
};

Measure measure(const Stereo& sound, bool whole);

// One part alone, from its first note to its last, before the whole is brought to its loudness: for the balance.
double loudnessOf(const Part& part);

// Plays the score into a room and brings it to its loudness.
Stereo render(const Score& score);

}  // namespace sound
