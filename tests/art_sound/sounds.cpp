// Every sound as the game's own player decodes it.
#include <SDL.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

namespace {

constexpr int Rate = 44100;

struct Sound {
    std::string name;
    std::vector<std::array<int16_t, 2>> frames;

    double seconds() const { return double(frames.size()) / Rate; }
    int at(size_t i) const { return std::max(std::abs(frames[i][0]), std::abs(frames[i][1])); }
    int peak(size_t from, size_t to) const {
        int peak = 0;
        for (size_t i = from; i < std::min(to, frames.size()); ++i) peak = std::max(peak, at(i));
        return peak;
    }
};

class Sounds : public testing::Test {
protected:
    static void SetUpTestSuite() {
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        ASSERT_EQ(SDL_Init(SDL_INIT_AUDIO), 0) << SDL_GetError();
        ASSERT_EQ(Mix_OpenAudio(Rate, AUDIO_S16SYS, 2, 1024), 0) << Mix_GetError();
    }
    static void TearDownTestSuite() {
        Mix_CloseAudio();
        SDL_Quit();
    }

    static Sound decode(const std::string& name) {
        Sound sound{name, {}};
        const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(Mix_LoadWAV((ART_DIR "/" + name).c_str()),
                                                                         &Mix_FreeChunk);
        if (!chunk) {
            ADD_FAILURE() << name << ": " << Mix_GetError();
            return sound;
        }
        sound.frames.resize(chunk->alen / sizeof(sound.frames[0]));
        std::memcpy(sound.frames.data(), chunk->abuf, sound.frames.size() * sizeof(sound.frames[0]));
        return sound;
    }
};

const char* const Music[] = {"login_background.mp3", "fight_1.mp3", "fight_2.mp3"};

// Those that screens play, and those that the table of effects names.
std::set<std::string> effects() {
    std::set<std::string> names = {"hd.mp3",  "evolution.mp3", "levelup.mp3",   "getpiece.mp3",
                                   "win.mp3", "failure.mp3",   "strengthen.mp3"};
    std::ifstream file(SOURCE_DIR "/assets/spelleffectinfo.json");
    Json::Value table;
    file >> table;
    for (const Json::Value& row : table)
        if (row.isMember("out_come_sound")) names.insert(row["out_come_sound"].asString());
    EXPECT_GT(names.size(), 6U);
    return names;
}

TEST_F(Sounds, EffectsAnswerAtOnceAndEndQuietly) {
    for (const std::string& name : effects()) {
        const Sound sound = decode(name);
        ASSERT_FALSE(sound.frames.empty());
        const int peak = sound.peak(0, sound.frames.size());
        EXPECT_GT(peak, 1500) << name << " can't be heard";
        EXPECT_LT(peak, 32000) << name << " clips";
        EXPECT_LT(sound.seconds(), 8) << name;
        size_t first = 0;
        while (sound.at(first) < 60) ++first;
        EXPECT_LT(first, Rate * 0.06) << name << " comes late";
        EXPECT_LT(sound.peak(sound.frames.size() - Rate / 200, sound.frames.size()), 60) << name << " is cut off";
    }
}

// A loop whose encoder padding isn't cut off by the player has 25 ms and more of silence at its seam.
TEST_F(Sounds, MusicStartsAgainWithoutAGap) {
    for (const char* name : Music) {
        const Sound sound = decode(name);
        ASSERT_GT(sound.seconds(), 40) << name;
        const size_t end = sound.frames.size(), window = Rate / 100;
        EXPECT_LT(sound.peak(0, end), 32000) << name << " clips";
        EXPECT_GT(sound.peak(0, window), 100) << name << " begins with silence";
        EXPECT_GT(sound.peak(end - window, end), 100) << name << " ends with silence";
        int usual = 0;
        for (size_t i = 1; i < window * 4; ++i) {
            usual = std::max(usual, std::abs(sound.frames[i][0] - sound.frames[i - 1][0]));
            usual = std::max(usual, std::abs(sound.frames[end - i][0] - sound.frames[end - i - 1][0]));
        }
        EXPECT_LT(std::abs(sound.frames[0][0] - sound.frames[end - 1][0]), 2 * usual + 100) << name << " clicks";
    }
}

TEST_F(Sounds, AllTogetherStaySmall) {
    uintmax_t size = 0;
    for (const auto& entry : std::filesystem::directory_iterator(ART_DIR))
        if (entry.path().extension() == ".mp3") size += entry.file_size();
    EXPECT_GT(size, 0U);
    EXPECT_LT(size, 8U << 20);
}

}  // namespace
