#pragma once

#include <httplib.h>

#include <thread>

#include "server/Doors.h"
#include "server/Game.h"
#include "server/Packages.h"

// The sample server in the test's own process, on a free port.
struct HttpServer {
    explicit HttpServer(const std::string& packageFolder = "") : packages(packageFolder) {
        server::openDoors(http, game, packages);
        http.set_keep_alive_max_count(1);  // else stopping waits for connections that nobody uses
        url = "http://127.0.0.1:" + std::to_string(http.bind_to_any_port("127.0.0.1"));
    }
    ~HttpServer() {
        http.stop();
        if (_thread.joinable()) _thread.join();
    }
    // After the test has added its own doors.
    void start() {
        _thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();
    }

    server::Game game;
    server::Packages packages;
    httplib::Server http;
    std::string url;

private:
    std::thread _thread;
};
