/*
 * Plays one piece of music at a time and overlapping effects through SDL_mixer. The shared state
 * sits in one Player, made by the first call that needs it, even a mere query, and making it opens
 * the audio device. Names pass through find() before loading, and loaded effects stay cached until
 * they are forgotten. close() frees everything, and the next call that needs a Player starts
 * afresh.
 */
#include "engine/platform/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <map>
#include <memory>
#include <set>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/scene/Stage.h"

namespace engine {

namespace {

constexpr int voices = 32;

struct MusicEnd {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
struct EffectEnd {
    void operator()(Mix_Chunk* effect) const { Mix_FreeChunk(effect); }
};

struct Effect {
    std::unique_ptr<Mix_Chunk, EffectEnd> sound;
    // The start value is one no frame number reaches, so a first play in frame 0 isn't taken for a
    // repeat.
    std::uint64_t frame = ~0ULL;  // in which it began last
};

struct Player {
    bool ready = false;
    float musicVolume = 1;
    std::string lastMusic;
    std::string lastEffect;
    std::string musicFile;  // what "music" holds
    std::unique_ptr<Mix_Music, MusicEnd> music;
    std::map<std::string, Effect> effects;
    std::set<std::string> missing;

    Player() {
        ready = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
        if (ready)
            Mix_AllocateChannels(voices);
        else
            log("No sound: %s", SDL_GetError());
    }

    // Empty for what can't be played: one line for each name.
    std::string find(const std::string& file) {
        // An empty name gets no line in the log, so playMusic() with one just stops the music.
        if (!ready || file.empty()) return {};
        std::string path = Files::fullPath(file);
        if (path.empty()) complain(file, "missing");
        return path;
    }
    void complain(const std::string& file, const char* reason) {
        if (missing.insert(file).second) log("Sound %s: %s", file.c_str(), reason);
    }

    bool loadMusic(const std::string& file) {
        if (music && musicFile == file) return true;
        const std::string path = find(file);
        if (path.empty()) return false;
        std::unique_ptr<Mix_Music, MusicEnd> fresh(Mix_LoadMUS(path.c_str()));
        if (!fresh) {
            complain(file, Mix_GetError());
            return false;
        }
        // The old piece is let go only once the new one has loaded; a failed preload leaves it in
        // place.
        music = std::move(fresh);
        musicFile = file;
        return true;
    }

    Effect* loadEffect(const std::string& file) {
        // An entry whose sound failed to load counts as known too, so the file isn't read again
        // until forgetEffects().
        if (const auto known = effects.find(file); known != effects.end()) return &known->second;
        const std::string path = find(file);
        if (path.empty()) return nullptr;
        auto& effect = effects[file];
        effect.sound.reset(Mix_LoadWAV(path.c_str()));
        if (!effect.sound) complain(file, Mix_GetError());
        return &effect;
    }
};

// Not destroyed by itself: the library's thread may still be mixing while the program ends.
Player* open = nullptr;

Player& player() {
    if (!open) open = new Player;
    return *open;
}

}  // namespace

void Sound::preloadMusic(const std::string& file) {
    // What plays isn't cut off: another piece is then loaded when it is played.
    if (!isMusicPlaying()) player().loadMusic(file);
}

void Sound::playMusic(const std::string& file, bool loop) {
    player().lastMusic = file;
    if (!player().loadMusic(file)) return stopMusic();
    // Music counts plays, so 1 is once; the channels in playEffect() count repeats, so there 0 is
    // once.
    if (Mix_PlayMusic(player().music.get(), loop ? -1 : 1) != 0) log("Music %s: %s", file.c_str(), Mix_GetError());
    setMusicVolume(player().musicVolume);
}

void Sound::pauseMusic() {
    if (player().ready) Mix_PauseMusic();
}

void Sound::resumeMusic() {
    if (player().ready) Mix_ResumeMusic();
}

void Sound::stopMusic() {
    if (player().ready) Mix_HaltMusic();
    player().music = nullptr;
    player().musicFile.clear();
}

bool Sound::isMusicPlaying() {
    // The mixer still reports paused music as playing, hence the second question.
    // Window::setBackground() relies on it to not resume what was paused before.
    return player().ready && Mix_PlayingMusic() && !Mix_PausedMusic();
}

void Sound::setMusicVolume(float volume) {
    // 1.5 becomes 1; negative values and NaN fail the comparison and become 0. Half volume reaches
    // the mixer as 64 of 128.
    player().musicVolume = volume > 0 ? std::min(volume, 1.0f) : 0;
    if (player().ready) Mix_VolumeMusic(int(std::lround(player().musicVolume * MIX_MAX_VOLUME)));
}

float Sound::musicVolume() {
    return player().musicVolume;
}

void Sound::preloadEffect(const std::string& file) {
    player().loadEffect(file);
}

void Sound::playEffect(const std::string& file, bool loop) {
    player().lastEffect = file;
    Effect* effect = player().loadEffect(file);
    if (!effect || !effect->sound) return;
    // Two calls in frame 7: the first swaps 7 in and plays, the second finds 7 and does nothing.
    const std::uint64_t now = Stage::get().frameNumber();
    // No free voice: the effect is left out, as among so many nobody would hear it.
    if (std::exchange(effect->frame, now) != now) Mix_PlayChannel(-1, effect->sound.get(), loop ? -1 : 0);
}

void Sound::forgetEffects() {
    // Freeing a sound also halts the channels that play it.
    player().effects.clear();
}

void Sound::stopEffects() {
    if (player().ready) Mix_HaltChannel(-1);
}

float Sound::effectVolume() {
    return 1;
}

int Sound::effectsPlaying() {
    return player().ready ? Mix_Playing(-1) : 0;
}

void Sound::close() {
    if (!open) return;
    const bool ready = open->ready;
    // Both stops go through player(), so they must come before the delete, or they would make a
    // new Player. The mixer closes last, after its sounds are freed.
    stopMusic();
    stopEffects();
    delete std::exchange(open, nullptr);
    if (ready) Mix_CloseAudio();
    if (SDL_WasInit(SDL_INIT_AUDIO)) SDL_QuitSubSystem(SDL_INIT_AUDIO);  // also without a device to open
}

// The reference points into the Player and ends with close().
const std::string& Sound::lastMusic() {
    return player().lastMusic;
}
const std::string& Sound::lastEffect() {
    return player().lastEffect;
}

}  // namespace engine
