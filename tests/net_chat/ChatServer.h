#pragma once

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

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

// A server whose every byte the test chooses.
struct RawServer {
    int door = socket(AF_INET, SOCK_STREAM, 0);
    int peer = -1;
    int port = 0;

    RawServer() {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        if (bind(door, reinterpret_cast<sockaddr*>(&address), size) == 0 && listen(door, 8) == 0 &&
            getsockname(door, reinterpret_cast<sockaddr*>(&address), &size) == 0)
            port = ntohs(address.sin_port);
    }
    ~RawServer() {
        hangUp();
        close(door);
    }
    void accept() { peer = ::accept(door, nullptr, nullptr); }
    void hangUp() {
        if (peer >= 0) close(std::exchange(peer, -1));
    }
    void write(std::string_view bytes) {
        ASSERT_EQ(::send(peer, bytes.data(), bytes.size(), MSG_NOSIGNAL), ssize_t(bytes.size()));
    }
    std::string read(std::size_t count) {
        std::string bytes(count, '\0');
        return recv(peer, bytes.data(), count, MSG_WAITALL) == ssize_t(count) ? bytes : "";
    }
};
