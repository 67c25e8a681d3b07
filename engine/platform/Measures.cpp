#include "engine/platform/Measures.h"

#include <GLES2/gl2.h>
#include <fcntl.h>
#include <unistd.h>

#include <ctime>
#include <fstream>
#include <optional>

#include "engine/base/Log.h"
#include "engine/platform/Application.h"
#include "engine/platform/Play.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

namespace engine::measures {

namespace {

double milliseconds(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

const double programStart = milliseconds(CLOCK_MONOTONIC) - milliseconds(CLOCK_PROCESS_CPUTIME_ID);

struct State {
    int missed = 0;
    bool watching = false;
    double aside = 0;  // what passed there
    double start = programStart;
    double startClock = programStart;
    double startDecoding = 0;
    double lastFrame = programStart;  // its end
    double worst = 0;                 // of the frames since the start
};
State& state() {
    static State one;
    return one;
}

// How long this thread was ready, but others had the processor. 0 where the system doesn't tell.
double heldUp() {
    static const int file = open("/proc/thread-self/schedstat", O_RDONLY | O_CLOEXEC);
    char text[100] = "";
    unsigned long long worked = 0, waited = 0;
    if (pread(file, text, sizeof(text) - 1, 0) > 0) std::sscanf(text, "%llu %llu", &worked, &waited);
    return double(waited) / 1e6;
}

// "home 250 50": a name and limits.
std::optional<std::vector<double>> limitsIn(const Words& words, std::size_t count) {
    if (words.size() != count + 1) return std::nullopt;
    std::vector<double> limits;
    for (std::size_t i = 1; i <= count; ++i) limits.push_back(std::strtod(words[i].c_str(), nullptr));
    return std::any_of(limits.begin(), limits.end(), [](double limit) { return limit <= 0; }) ? std::nullopt
                                                                                              : std::optional(limits);
}

struct Figure {
    const char* what;
    double value;
    double limit;
};

std::string print(const std::string& name, const std::vector<Figure>& figures, const std::string& more = {}) {
    std::printf("%-24s", name.c_str());
    for (const auto& [what, value, limit] : figures) {
        const bool fine = value <= limit;
        if (!fine) ++state().missed;
        std::printf(" %7.*f %s of %g%s |", limit < 10 ? 2 : 0, value, what, limit, fine ? "" : ", MISSED");
    }
    std::printf(" %s\n", more.c_str());
    std::fflush(stdout);
    return {};
}

// The drawing library's threads are others, too.
void finishDrawing() {
    if (Window::isOpen()) aside(glFinish);
}

}  // namespace

double ownTime() {
    return milliseconds(CLOCK_MONOTONIC) - heldUp() - state().aside;
}

double processorTime() {
    return milliseconds(CLOCK_PROCESS_CPUTIME_ID);
}

void begin() {
    state() = {};
}

std::string missed() {
    const int count = state().missed;
    return count == 0 ? "" : format("%d figures miss their limits", count);
}

bool isWatching() {
    return state().watching;
}

void aside(const std::function<void()>& wait) {
    const double start = ownTime();
    wait();
    state().aside += ownTime() - start;
}

void frameEnded() {
    if (state().watching) finishDrawing();
    const double now = ownTime();
    state().worst = std::max(state().worst, now - std::exchange(state().lastFrame, now));
}

std::string weigh(const Words& words) {
    const auto limits = limitsIn(words, 2);
    if (!limits) return "a name and the most floors and batches are wanted";
    const RenderStats drawn = Renderer::get().lastFrame();
    const double batches = drawn.batches;
    return print(words[0], {{"floors", Play::floors(), (*limits)[0]}, {"batches", batches, (*limits)[1]}},
                 format("painted %.2f times, %d quads", double(drawn.painted), drawn.quads));
}

std::string watch(const Words&) {
    finishDrawing();
    state().watching = true;
    state().worst = 0;
    state().startDecoding = TextureCache::timeOfDecoding();
    state().start = state().lastFrame = ownTime();
    state().startClock = milliseconds(CLOCK_MONOTONIC);
    return {};
}

std::string took(const Words& words) {
    const auto limits = limitsIn(words, 2);
    if (!limits) return "a name, the most floors, and those of the worst frame are wanted";
    // No frame waits for other threads to decode pictures, but the player may.
    const double time = ownTime() - state().start + TextureCache::timeOfDecoding() - state().startDecoding;
    const double clock = milliseconds(CLOCK_MONOTONIC) - state().startClock;
    state().watching = true;
    Play::run(1);
    state().watching = false;
    const double worst = state().worst;
    double floor = 1;
    aside([&] { floor = floorToOpen(); });
    return print(words[0], {{"floors", time / floor, (*limits)[0]}, {"floors in a frame", worst / floor, (*limits)[1]}},
                 format("%.0f ms, %.0f in a frame, %.0f on the clock; a floor: %.1f", time, worst, clock, floor));
}

std::string idle(const Words& words) {
    const auto limits = limitsIn(words, 1);
    if (!limits) return "a name and the most floors for each frame are wanted";
    constexpr float seconds = 5;
    const double start = processorTime();
    state().watching = true;
    Play::run(seconds);
    glFinish();
    state().watching = false;
    const double work = processorTime() - start;
    const double frames = double(seconds / Stage::frameInterval);
    return print(words[0], {{"floors", work / frames / floorToDraw(), (*limits)[0]}},
                 format("%.0f %% of a core", work / (10 * double(seconds))));
}

std::string memory(const Words& words) {
    const auto limits = limitsIn(words, 1);
    if (!limits) return "a name and the most megabytes are wanted";
    std::size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    const double bytes = double(resident) * double(sysconf(_SC_PAGESIZE));
    return print(words[0], {{"MB", bytes / (1 << 20), (*limits)[0]}});
}

}  // namespace engine::measures
