// How the phone's library starts the game: with the surface that the Java activity made.
#include <dlfcn.h>

#include <filesystem>

#include "Classes/GameApplication.h"
#include "Classes/GameFiles.h"
#include "engine/engine.h"
#include "engine/platform/Java.h"

namespace {

void start(int width, int height) {
    Dl_info library{};
    dladdr(reinterpret_cast<void*>(&start), &library);
    findGameFiles(std::filesystem::path(library.dli_fname ? library.dli_fname : "").parent_path());

    engine::WindowOptions options;
    options.width = width;
    options.height = height;
    if (!engine::Window::open(options)) return;
    GameApplication application;
    engine::Window::run(application);
    engine::Stage::get().reset();
    engine::Window::close();
}

const bool registered = (engine::java::onSurface(start), true);

}  // namespace
