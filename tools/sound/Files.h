#pragma once
#include <string>

#include "Mixer.h"

namespace sound {

// Both throw std::runtime_error when the file can't be written.
void writeMp3(const std::string& path, const Stereo& sound, double quality);
// Waveform above, spectrogram below (30 Hz to 16 kHz, each octave as high as the next), a mark each second.
void writePicture(const std::string& path, const Stereo& sound);

}  // namespace sound
