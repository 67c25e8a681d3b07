#pragma once

#include <condition_variable>
#include <optional>
#include <thread>
#include <vector>

#include "Classes/net/ClientNetSocket.h"

// A client of its own, with short times, that notes what happens.
struct ChatClient {
    std::mutex lock;
    std::condition_variable news;
    std::vector<NetSocketData> events;
    ClientNetSocket socket;
    std::thread thread;

    explicit ChatClient(ClientNetSocket::Times times = {.retry = ClientNetSocket::Seconds(0.01)})
        : socket(
              [this](NetSocketData event) {
                  const std::lock_guard guard(lock);
                  events.push_back(std::move(event));
                  news.notify_all();
              },
              times),
          thread([this] { socket.start(); }) {}
    ~ChatClient() {
        socket.stop();
        thread.join();
    }
    void connect(int port, const std::string& address = "127.0.0.1") {
        socket.setIp(address, port);
        socket.clearData();
        socket.pushMsg({NetSocketData::connect, {}});
    }
    void send(const std::string& message) { socket.pushMsg({NetSocketData::send, message}); }

    // Takes the events up to the first such one; none when it doesn't come.
    std::optional<std::string> await(NetSocketData::Code code, std::string_view part = {}) {
        std::unique_lock guard(lock);
        std::optional<std::string> message;
        news.wait_for(guard, std::chrono::seconds(20), [&] {
            while (!events.empty() && !message) {
                if (events.front().code == code && events.front().message.find(part) != std::string::npos)
                    message = events.front().message;
                events.erase(events.begin());
            }
            return message.has_value();
        });
        return message;
    }
    std::size_t waiting() {
        const std::lock_guard guard(lock);
        return events.size();
    }
};
