// What comes out of the loudspeaker in a whole battle: its music and all sounds, mixed as they are played.
#include <SDL.h>
#include <SDL_mixer.h>

#include <fstream>
#include <map>
#include <set>

#include "Classes/fight/FightScene.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "tests/GameScenes.h"
#include "tools/sound/Mixer.h"

namespace {

constexpr float musicVolume = 0.2f;  // the game's

class Mix : public GameScenes {
protected:
    static void SetUpTestSuite() {
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        std::ifstream file(SOURCE_DIR "/tests/battles/crowd.json");
        const std::string text((std::istreambuf_iterator<char>(file)), {});
        Files::write("guide_war.json", text);
        record = json::text(json::member(*json::parse(text), "fightData"));
        GameScenes::SetUpTestSuite();
    }
    Mix() { Stage::get().reset(); }
    ~Mix() override {
        setLogHook({});
        FightScene::releaseInstance();
    }

    static const sound::Stereo& decoded(const std::string& name) {
        static std::map<std::string, sound::Stereo> all;
        auto& sound = all[name];
        if (sound.size() > 0) return sound;
        const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(Mix_LoadWAV((ART_DIR "/" + name).c_str()),
                                                                         &Mix_FreeChunk);
        EXPECT_TRUE(chunk) << name;
        for (std::size_t i = 0; chunk && i + 3 < chunk->alen; i += 4) {
            const auto* sample = reinterpret_cast<const std::int16_t*>(chunk->abuf + i);
            sound.left.push_back(float(sample[0]) / 32768);
            sound.right.push_back(float(sample[1]) / 32768);
        }
        return sound;
    }
    static void put(sound::Stereo& mix, const sound::Stereo& sound, std::size_t from, std::size_t to, float volume,
                    bool loops) {
        if (sound.size() == 0) return;
        to = std::min(to, mix.size());
        for (std::size_t i = from, k = 0; i < to; ++i, ++k) {
            if (k == sound.size() && !loops) return;
            mix.left[i] += sound.left[k % sound.size()] * volume;
            mix.right[i] += sound.right[k % sound.size()] * volume;
        }
    }

    static inline std::string record;
};

// A logout makes a new switcher while the login's music plays, which is home's as well.
TEST_F(Mix, MusicGoesOnFromTheLoginToHome) {
    int begun = 0;
    setLogHook([&](const std::string& line) { begun += line.find("播放音乐") != line.npos; });
    scenes().playMusic(GameSceneControl::calmMusic);
    ASSERT_TRUE(Sound::isMusicPlaying());
    GameSceneControl::clearInstance();
    scenes().keepMusic(GameSceneControl::calmMusic);
    EXPECT_EQ(begun, 1);
    scenes().switchMusic(false);
    scenes().switchMusic(true);
    EXPECT_TRUE(Sound::isMusicPlaying());
    EXPECT_TRUE(scenes().lastMusicLoop);
}

TEST_F(Mix, BlowsStandOutAboveTheMusicAndNothingClips) {
    constexpr const char* mark = "播放特效:name(";
    std::set<std::string> now;  // in this frame; each is heard once
    setLogHook([&](const std::string& line) {
        if (const auto at = line.find(mark); at != line.npos)
            now.insert(line.substr(at + std::strlen(mark), line.find(')', at) - at - std::strlen(mark)));
    });
    player().setGuideID(9);
    Sound::setMusicVolume(musicVolume);
    FightScene::start(record, fighttype::tutorial);

    constexpr std::size_t frame = sound::SampleRate / 60;
    std::vector<std::pair<std::size_t, std::string>> sounds, music;
    std::size_t length = 0;
    const auto isOver = [] { return FightScene::getInstance()->getSceneManager()->getSceneAction() == over; };
    for (; !isOver() && length < 300 * 60 * frame; length += frame) {
        Stage::get().update(Stage::frameInterval);
        for (const auto& name : std::exchange(now, {})) sounds.emplace_back(length, name);
        const std::string playing = Sound::isMusicPlaying() ? Sound::lastMusic() : "";
        if (music.empty() || music.back().second != playing) music.emplace_back(length, playing);
    }
    ASSERT_GT(sounds.size(), 20u);

    sound::Stereo bed{sound::Samples(length), sound::Samples(length)}, blows = bed, all = bed;
    for (std::size_t i = 0; i < music.size(); ++i)
        if (!music[i].second.empty())
            put(bed, decoded(music[i].second), music[i].first, i + 1 < music.size() ? music[i + 1].first : length,
                musicVolume, true);
    for (const auto& [from, name] : sounds) put(blows, decoded(name), from, length, 1, false);
    put(all, bed, 0, length, 1, false);
    put(all, blows, 0, length, 1, false);
    const auto quiet = sound::measure(bed, true), loudest = sound::measure(blows, false),
               usual = sound::measure(blows, true), mix = sound::measure(all, true);
    std::printf("%.0f s, music %.1f LUFS, blows %.1f, loudest %.1f, all %.1f, peak %.2f\n",
                double(length) / sound::SampleRate, quiet.loudness, usual.loudness, loudest.loudness, mix.loudness,
                mix.peak);
    EXPECT_LT(mix.peak, 1);
    EXPECT_GT(quiet.loudness, -28);
    EXPECT_GT(usual.loudness, quiet.loudness + 1);
    EXPECT_LT(usual.loudness, quiet.loudness + 8);
}

}  // namespace
