/*
 * Serves the input from an HTTP server inside this process and lets a new ValidateUpdateLayer
 * fetch it. The main loop runs the queued work until no request is waiting, then updates the stage
 * once. The server and the login scene are made once and serve all inputs.
 */
#include "Classes/net/Servers.h"

#include <httplib.h>

#include <thread>

#include "Classes/ui/login/GameBeginningLayer.h"
#include "Classes/ui/login/LoginScene.h"
#include "Classes/ui/login/ValidateUpdateLayer.h"
#include "engine/base/MainQueue.h"
#include "tests/fuzz/ForgetStored.h"

using namespace engine;

namespace {

// Answers every request with the input.
class Site {
public:
    // The system picks the port, so the address is known only after binding. The constructor
    // returns once the server runs, so that the first request finds it listening.
    Site() {
        _http.Get(".*", [this](const httplib::Request&, httplib::Response& response) {
            response.set_content(input, "text/html");
        });
        _http.set_keep_alive_max_count(1 << 30);
        _http.set_tcp_nodelay(true);
        servers::useServer("127.0.0.1:" + std::to_string(_http.bind_to_any_port("127.0.0.1")));
        std::thread([this] { _http.listen_after_bind(); }).detach();
        while (!_http.is_running()) std::this_thread::yield();
    }
    // Read by the server's thread, so it may change only while no request is under way.
    std::string input;

private:
    httplib::Server _http;
};

// The login screen, without the layer over it that would fetch updates.
Scene& loginScene() {
    // Never freed: the scene stays for all later inputs, and no destructor runs for it at exit.
    static const auto& scene = *new Ref<Scene>([] {
        Files::setSearchFolders({GAME_ASSETS "/", GAME_ASSETS "/ui/"});
        addLoginScene();
        const auto made = GameBeginningLayer::layer2Scene();
        ValidateUpdateLayer::sharedValidateUpdateLayer()->removeFromParent();
        Stage::get().show(made);
        return made;
    }());
    return *scene;
}

}  // namespace

// The list of servers, from the network into the login screen's lists.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
    // Never destroyed, since the detached thread and the request handler use it until the process
    // ends.
    static auto& site = *new Site;
    site.input.assign(reinterpret_cast<const char*>(bytes), size);
    forgetStored();
    Scene& scene = loginScene();
    // Counted before the asking, so that the cleanup below removes only what this input added on
    // top.
    const std::size_t screens = scene.children().size();
    auto asking = ValidateUpdateLayer::create();
    while (Http::isWaiting()) {
        runMainThreadWork();
        std::this_thread::yield();
    }
    Stage::get().update(0.01f);
    // The messages that it gave.
    while (scene.children().size() > screens) scene.children().back()->removeFromParent();
    return 0;
}
