#pragma once

#include <string>

namespace engine {

// One piece of music at a time and any number of effects. Unknown names and a missing device are silent.
class Sound {
public:
    static void preloadMusic(const std::string& file);
    static void playMusic(const std::string& file, bool loop = true);
    static void pauseMusic();
    static void resumeMusic();
    static void stopMusic();
    static bool isMusicPlaying();
    static void setMusicVolume(float volume);  // 0 to 1
    static float musicVolume();

    static void preloadEffect(const std::string& file);
    // Once in a frame: the same sound twice at the same moment is only louder.
    static void playEffect(const std::string& file, bool loop = false);
    static void stopEffects();
    static void forgetEffects();  // after files have come or gone
    static float effectVolume();
    static int effectsPlaying();
    // Gives the device back, which needs power also while nothing plays. The next sound opens it again.
    static void close();

    // What was asked to play last, sound device or not: tests read it.
    static const std::string& lastMusic();
    static const std::string& lastEffect();
};

}  // namespace engine
