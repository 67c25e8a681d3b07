/*
 * Serves chat connections over TCP from a single poll loop. Received bytes gather per connection
 * until a whole frame is there; handling it queues the answers in the out buffers, and the loop
 * then sends what the sockets take. The connections and the kept lines belong to the thread in run
 * and have no lock, so another thread may call nothing but stop meanwhile. open has to succeed
 * before run.
 */
#include "server/Chat.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <vector>

#include "engine/base/Clock.h"

namespace server {

namespace {

// A frame is a 4-byte length and then that many bytes: the length once more, a 2-byte command and
// a 2-byte business, together the 8 of the header, and the body.
constexpr std::size_t headerSize = 8, longestFrame = 64 * 1024, longestQueue = 1 << 20;
constexpr std::size_t nameSize = 32, textSize = 128;
constexpr int heartbeat = 0, loginCommand = 1, worldCommand = 2;
constexpr int secondsBetweenLines = 10;
constexpr std::size_t keptLines = 100;
constexpr int elsewhere = 2, accepted = 3, refused = 4, worldBusiness = 100;

// All numbers are little-endian, and so are the machines that this runs on.
template <class T>
T read(std::string_view bytes, std::size_t offset) {
    T value;
    // Copied because a number may stand at an odd address. The caller has checked that enough
    // bytes are there.
    std::memcpy(&value, bytes.data() + offset, sizeof(value));
    return value;
}
template <class T>
void write(std::string& bytes, T value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof(value));
}

}  // namespace

Chat::~Chat() {
    for (const Connection& connection : _connections) close(connection.socket);
    for (const int descriptor : {_door, _wake[0], _wake[1]})
        if (descriptor >= 0) close(descriptor);
}

int Chat::open(int port) {
    _door = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int yes = 1;
    setsockopt(_door, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(std::uint16_t(port));
    socklen_t size = sizeof(address);
    // A failed socket call shows here too, since bind refuses the descriptor -1. getsockname tells
    // which port the system chose for 0.
    if (pipe2(_wake, O_CLOEXEC) != 0 || bind(_door, reinterpret_cast<sockaddr*>(&address), size) != 0 ||
        listen(_door, 64) != 0 || getsockname(_door, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        return 0;
    return ntohs(address.sin_port);
}

void Chat::stop() {
    // Nobody reads this byte, so the pipe stays readable and a later run would return at once.
    [[maybe_unused]] const auto written = ::write(_wake[1], "", 1);
}

void Chat::run() {
    for (;;) {
        std::vector<pollfd> waiting{{_wake[0], POLLIN, 0}, {_door, POLLIN, 0}};
        // POLLOUT is asked for only while something is queued; an idle socket is nearly always
        // writable and would keep poll from sleeping.
        for (const Connection& connection : _connections)
            waiting.push_back({connection.socket, short(connection.out.empty() ? POLLIN : POLLIN | POLLOUT), 0});
        if (poll(waiting.data(), waiting.size(), -1) < 0) continue;
        if (waiting[0].revents) return;

        // The entries from 2 on stand in the order of _connections, so the list must not change
        // before this loop is through. Hence removing and accepting come last.
        std::size_t index = 2;
        for (Connection& connection : _connections)
            if (waiting[index++].revents) receive(connection);
        // Everyone is flushed, not just those who sent something: one message can queue output for
        // others.
        for (Connection& connection : _connections) flush(connection);
        _connections.remove_if([](const Connection& connection) {
            if (connection.over) close(connection.socket);
            return connection.over;
        });
        if (waiting[1].revents) accept();
    }
}

void Chat::accept() {
    const int socket = accept4(_door, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC);
    if (socket >= 0) _connections.emplace_back().socket = socket;
}

void Chat::receive(Connection& from) {
    char bytes[4096];
    ssize_t count;
    while ((count = recv(from.socket, bytes, sizeof(bytes), 0)) > 0 && !from.over) {
        from.in.append(bytes, std::size_t(count));
        std::size_t done = 0;
        while (from.in.size() - done >= 4 && !from.over) {
            const auto length = read<std::uint32_t>(from.in, done);
            if (length < headerSize || length > longestFrame) {
                // Without a believable length the start of the next frame can't be found, so the
                // connection ends.
                from.over = true;
            } else if (from.in.size() - done - 4 < length) {
                // The rest is still to come. A heartbeat takes 12 bytes; with 10 of them here, 10
                // - 4 = 6 is less than its length of 8.
                break;
            } else {
                const std::string_view message = std::string_view(from.in).substr(done + 4, length);
                if (read<std::uint32_t>(message, 0) == length) handle(from, message);
                done += 4 + length;
            }
        }
        // Erased after the loop, because the message given to handle is a view into this buffer.
        from.in.erase(0, done);
    }
    if (count == 0 || (count < 0 && errno != EAGAIN && errno != EINTR)) from.over = true;
}

void Chat::handle(Connection& from, std::string_view message) {
    const int command = read<std::uint16_t>(message, 4), business = read<std::uint16_t>(message, 6);
    if (command == heartbeat) send(from, heartbeat, 0);
    // The offsets count from the repeated length: user id at 8, vip at 12, name at 16, so a login
    // has at least 48 bytes.
    if (command == loginCommand && message.size() >= 16 + nameSize) login(from, message);
    if (command == worldCommand && business == worldBusiness && message.size() >= 16 + textSize) say(from, message);
}

void Chat::login(Connection& from, std::string_view message) {
    const int userId = read<std::int32_t>(message, 8);
    if (!_knows(userId)) return send(from, loginCommand, refused);
    for (Connection& other : _connections)
        if (&other != &from && other.userId == userId) {
            send(other, loginCommand, elsewhere);
            // The older connection stays open but counts as logged out: it gets no more lines and
            // can't speak.
            other.userId = 0;
        }
    from.userId = userId;
    from.vip = read<std::int32_t>(message, 12);
    from.name = message.substr(16, nameSize);
    from.name.back() = '\0';
    repeatMissed(from);
    send(from, loginCommand, accepted);
}

// What a broken connection has swallowed nobody can tell. So he hears again all that was said since he first came, and
// his client knows which of it is new.
void Chat::repeatMissed(Connection& to) {
    // emplace keeps an existing entry. Who first came when 5 lines had been said and returns after
    // 8 hears numbers 5, 6 and 7, if they are still kept; a newcomer hears none.
    const int first = _firstHeard.emplace(to.userId, _said).first->second;
    for (const Line& line : _lines)
        if (line.number >= first) send(to, worldCommand, worldBusiness, line.body);
}

void Chat::say(const Connection& from, std::string_view message) {
    const std::string_view field = message.substr(16, textSize);
    const std::string_view text = field.substr(0, field.find('\0'));
    const std::int64_t now = engine::Clock::now();
    // Counted by user, so a new login doesn't shorten the wait. After a line at second 100, 109 is
    // too soon and 110 is not. Lines from the future, left by a clock set back, don't count.
    const bool isTooSoon = std::any_of(_lines.begin(), _lines.end(), [&](const Line& line) {
        return line.userId == from.userId && now >= line.time && now - line.time < secondsBetweenLines;
    });
    if (from.userId == 0 || text.empty() || isTooSoon) return;
    std::string body;
    // The types fix the layout: 4 bytes of user id, 4 of vip, 8 of time, 32 of name, then the text
    // and its zero.
    write(body, std::uint32_t(from.userId));
    write(body, from.vip);
    write(body, now);
    body += from.name;
    body += text;
    body += '\0';
    for (Connection& to : _connections)
        if (to.userId != 0) send(to, worldCommand, worldBusiness, body);
    _lines.push_back({_said++, from.userId, now, std::move(body)});
    if (_lines.size() > keptLines) _lines.pop_front();
}

void Chat::send(Connection& to, int command, int business, std::string_view body) {
    const auto length = std::int32_t(headerSize + body.size());
    write(to.out, length);
    write(to.out, length);
    write(to.out, std::uint16_t(command));
    write(to.out, std::uint16_t(business));
    to.out += body;
}

void Chat::flush(Connection& to) {
    while (!to.out.empty() && !to.over) {
        // Without MSG_NOSIGNAL, writing to a closed connection would raise SIGPIPE, which by
        // default ends the process. On EAGAIN the rest waits for POLLOUT.
        const ssize_t count = ::send(to.socket, to.out.data(), to.out.size(), MSG_NOSIGNAL);
        if (count > 0)
            to.out.erase(0, std::size_t(count));
        else if (errno == EAGAIN)
            break;
        else if (errno != EINTR)
            to.over = true;
    }
    if (to.out.size() > longestQueue) to.over = true;  // it doesn't listen
}

}  // namespace server
