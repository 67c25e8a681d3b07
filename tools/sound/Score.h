#pragma once
#include <string>
#include <vector>

#include "Instruments.h"

namespace sound {

struct Part {
    std::string name;  // the instrument's, with its line
    Instrument instrument = nullptr;
    Settings settings;
    std::vector<Note> notes;
};

// A piece read from its text. scores/README.md describes the notation.
struct Score {
    std::vector<Part> parts;
    double beats = 0;       // the longest part, in beats
    double tempo = 90;      // beats a minute
    double key = 293.66;    // hertz of the degree 1
    double loudness = -18;  // wanted loudness, in LUFS
    double room = 1.2;      // seconds of echo
    double quality = 4;     // of the encoder: 0 best, 9 smallest
    bool loop = false;      // the end meets the beginning

    double seconds() const { return beats * 60 / tempo; }
};

// Throws std::runtime_error with file, line and what is wrong.
Score readScore(const std::string& path);

}  // namespace sound
