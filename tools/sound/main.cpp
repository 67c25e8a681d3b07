// Renders a score to an MP3 file. With --look it also writes a picture of the sound and prints its measures.
#include <cstdio>
#include <exception>
#include <string>

#include "Files.h"

int main(int count, char** arguments) {
    const bool look = count == 5 && std::string(arguments[3]) == "--look";
    if (count != 3 && !look) {
        std::fprintf(stderr, "usage: sound SCORE OUT.mp3 [--look PICTURE.png]\n");
        return 2;
    }
    try {
        const sound::Score score = sound::readScore(arguments[1]);
        const sound::Stereo result = sound::render(score);
        sound::writeMp3(arguments[2], result, score.quality);
        if (look) {
            const sound::Measure m = sound::measure(result, score.loop);
            std::printf("%-28s %6.2f s  %6.1f LUFS  peak %.2f  silence %.3f %.3f  seam %.2f\n", arguments[2],
                        double(result.size()) / sound::SampleRate, m.loudness, m.peak, m.silenceBefore, m.silenceAfter,
                        m.seam);
            for (const sound::Part& part : score.parts)
                std::printf("    %6.1f LUFS  %s\n", sound::loudnessOf(part), part.name.c_str());
            sound::writePicture(arguments[4], result);
        }
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        return 1;
    }
}
