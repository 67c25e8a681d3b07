// Measures what the engine and the player's records cost; ./bench runs it. Not a test: figures need a quiet machine.
#include <malloc.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "BareLoop.h"
#include "Battle.h"
#include "Player.h"
#include "Scenes.h"
#include "engine/base/Files.h"
#include "engine/layout/Layout.h"
#include "engine/platform/Application.h"

using namespace engine;

namespace {

// Large enough to stand for no limit. print() leaves out the "of" part for it, and int(none),
// 1,000,000,000, still fits an int.
constexpr double none = 1e9;

struct Case {
    const char* name;
    Ref<Scene> scene;
    double floors;  // at most, as all that follows
    int batches;
};

// Answers whether all is within its limits.
bool print(const Case& one, const Drawn& drawn) {
    const auto& stats = drawn.stats;
    // By the processor's time: the clock's feels whatever else the machine does.
    const double floors = drawn.frame.work / drawn.floor.work;
    // Only the ratio of processor time and the batches decide; the ratio by the clock is printed
    // but never judged.
    const bool fine = floors <= one.floors && stats.batches <= one.batches;
    std::printf("%-36s %5.2f floors (on the clock %5.2f)", one.name, floors, drawn.frame.clock / drawn.floor.clock);
    if (one.floors < none) std::printf(" of %.1f", one.floors);
    std::printf(" | %3d batches", stats.batches);
    if (one.batches < none) std::printf(" of %d", one.batches);
    std::printf(
        "%s | %.2f ms, painted %.2f times, %d quads, building %.3f ms, %zu bytes uploaded, %zu of vertices, %zu heap "
        "allocations\n",
        fine ? "" : ", MISSED", drawn.frame.clock, static_cast<double>(stats.painted), stats.quads, drawn.build.clock,
        stats.uploadedBytes, stats.vertexBytes, drawn.allocations);
    // Each case takes a while, so its line is pushed out at once, also when the output goes to a
    // file or a pipe.
    std::fflush(stdout);
    return fine;
}

}  // namespace

int main() {
    // Read by Mesa's software renderer, so it has to be set before the window opens. The last 0
    // lets a value from the caller's environment win.
    setenv("LP_NUM_THREADS", "2", 0);
    if (!Window::open({.title = "Bench", .width = 1136, .height = 640, .offscreen = true})) return 1;
    // The process id keeps two runs at the same time out of each other's files.
    const auto folder = std::filesystem::temp_directory_path() / ("bench-" + std::to_string(getpid()));
    // Set before any scene is built, because layoutFile() writes here. The same folder comes first
    // in the search below, so the written layout is found again.
    Files::setWritableFolder(folder.string() + "/");
    Files::setSearchFolders({folder.string() + "/", SOURCE_DIR "/assets/", SOURCE_DIR "/assets/ui/", ART_DIR "/"});
    // Mixed with what lies below, as most pictures are: an opaque one is drawn more cheaply.
    const Ref<Scene> floor = floorScene(254);
    // The scenes are built right here, in this order, so window and folders must be ready.
    const Case cases[] = {{"300 moving sprites of one sheet", oneSheetScene(), 2.5, 15},
                          {"300 sprites that change states", changingScene(), 4, 120},
                          {"screen of 150 nodes, still", screenScene(0), 2, 15},
                          {"the same, 10 labels changing", screenScene(10), 2, 15},
                          {"battle, 18 figures standing", standingBattle(), 3.5, 25},
                          {"battle, 9 of the best hit at once", hitBattle(), 6, 35}};
    std::printf("Floor: clear and one background of 1136 x 640. Sprites are %g x %g.\n",
                static_cast<double>(spriteSide), static_cast<double>(spriteSide));
    Cost build;
    bool fine = true;
    for (const Case& one : cases) {
        // A case that could not be measured counts as a failure, not as a pass.
        if (!one.scene) {
            std::printf("%-36s no pictures in " ART_DIR "\n", one.name);
            fine = false;
            continue;
        }
        const Drawn drawn = compare(one.scene.get(), floor.get());
        // True for the first case alone: its building time is set against the bare loop at the
        // end.
        if (&one == cases) build = drawn.build;
        // print() stands on the left, so it still runs after an earlier case has missed its limit.
        fine = print(one, drawn) && fine;
    }

    mallopt(M_TRIM_THRESHOLD, 128 << 10);  // the C library's own value
    // The answer is dropped on purpose: this line is for comparison with the second case and has
    // no limits.
    print({"for contrast: states, heap trimmed", nullptr, none, int(none)}, compare(cases[1].scene.get(), floor.get()));
    mallopt(M_TRIM_THRESHOLD, 256 << 20);

    const Cost reading = measure(60, [] { readLayout(layoutFile()); });
    std::printf("Reading a layout of 150 nodes: %.3f ms\n", reading.clock);

    Stage::get().show(actionsScene(5000));
    // An update of no length goes first, so whatever a newly shown scene does only once stays out
    // of the figure.
    Stage::get().update(0);
    const Cost update = measure(100, [] { Stage::get().update(Stage::frameInterval); });
    std::printf("5,000 nodes with running actions: %.3f ms for an update\n", update.clock);

    measurePlayers();

    const Cost bare = bareLoop();
    std::printf(
        "Building the batches of 300 sprites: %.3f ms, %.1f %% of the same quads in a bare OpenGL loop (%.2f ms)\n",
        build.clock, 100 * build.clock / bare.clock, bare.clock);
    Stage::get().reset();
    Window::close();
    std::filesystem::remove_all(folder);
    // Only the limits and missing pictures decide the exit code; the figures for reading, updating
    // and players are just printed.
    return fine ? 0 : 1;
}
