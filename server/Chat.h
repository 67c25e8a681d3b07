#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <list>
#include <map>
#include <string>
#include <string_view>

namespace server {

// The chat: one thread for all connections, asleep while nobody says anything.
class Chat {
public:
    // Whether somebody with this user id may come in.
    explicit Chat(std::function<bool(int userId)> knows) : _knows(std::move(knows)) {}
    ~Chat();

    // On loopback; 0 takes a free port. Answers the port, 0 when it can't be had.
    int open(int port);
    void run();
    // From another thread.
    void stop();

private:
    struct Connection {
        int socket = -1;
        std::string in, out;
        int userId = 0;
        std::int32_t vip = 0;
        std::string name;  // 32 bytes, as it came
        bool over = false;
    };

    void accept();
    void receive(Connection& from);
    void handle(Connection& from, std::string_view message);
    void login(Connection& from, std::string_view message);
    void repeatMissed(Connection& to);
    void say(const Connection& from, std::string_view message);
    static void send(Connection& to, int command, int business, std::string_view body = {});
    static void flush(Connection& to);

    std::function<bool(int)> _knows;
    int _door = -1;
    int _wake[2] = {-1, -1};
    std::list<Connection> _connections;

    struct Line {
        int number = 0, userId = 0;
        std::int64_t time = 0;
        std::string body;
    };
    std::deque<Line> _lines;         // the last ones
    int _said = 0;                   // lines so far
    std::map<int, int> _firstHeard;  // by user: the number of the first line that he was there for
};

}  // namespace server
