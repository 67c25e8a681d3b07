// How the phone's library starts the game: with the surface that the Java activity made.
#include <SDL.h>
#include <dlfcn.h>

#include <filesystem>

#include "Classes/GameApplication.h"
#include "Classes/GameFiles.h"
#include "Classes/GamePackage.h"
#include "Classes/net/ReturnToLogin.h"
#include "engine/engine.h"
#include "engine/platform/Java.h"

namespace {

std::string libraryFolder() {
    Dl_info library{};
    dladdr(reinterpret_cast<void*>(&libraryFolder), &library);
    return std::filesystem::path(library.dli_fname ? library.dli_fname : "").parent_path();
}

void start(int width, int height, const std::string& folder) {
    // A phone drops what a program writes to its error output.
    engine::setLogHook([](const std::string& line) { SDL_Log("%s", line.c_str()); });
    if (!folder.empty()) engine::Files::setWritableFolder(folder);
    const std::string unpacked = unpackedGame();
    findGameFiles(unpacked.empty() ? libraryFolder() : unpacked);

    engine::WindowOptions options;
    options.width = width;
    options.height = height;
    options.wholeScreen = true;
    if (!engine::Window::open(options)) return;
    GameApplication application;
    engine::Window::run(application);

    // The process may stay, and start the game again: nothing of this time may be left then.
    engine::java::on("closeApp", nullptr);  // nobody is asked now: the answer would end the next game
    engine::runMainThreadWork();
    engine::Stage::get().reset();
    returntologin::nowhere();
    engine::Stage::get().reset();
    engine::Sound::close();
    engine::Window::close();
}

const bool registered = (engine::java::onSurface(start), true);

}  // namespace
