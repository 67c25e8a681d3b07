#pragma once

#include <thread>

#include "server/Chat.h"

// The sample server's chat in the test's own process.
struct ChatServer {
    explicit ChatServer(
        int wantedPort = 0, std::function<bool(int)> knows = [](int user) { return user > 0; })
        : chat(std::move(knows)), port(chat.open(wantedPort)), _thread([this] { chat.run(); }) {}
    ~ChatServer() {
        chat.stop();
        _thread.join();
    }
    server::Chat chat;
    const int port;

private:
    std::thread _thread;
};
