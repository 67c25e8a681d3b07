#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// What goes over the chat connection. Each message is a header and a body, and its length stands before it once more.
// Numbers are little-endian, texts in fields of fixed size end with a zero.
struct MessageBaseHeader {
    static constexpr std::size_t size = 8;

    std::int32_t length = 0;  // of the whole message
    std::uint16_t cmd = 0;
    std::uint16_t business = 0;

    // The message must be as long as its header says.
    static std::optional<MessageBaseHeader> read(std::string_view message);
};

namespace chat {

enum Cmd : std::uint16_t { heartbeat = 0, login = 1, world = 2 };
enum Business : std::uint16_t { loggedInElsewhere = 2, loginAccepted = 3, loginRefused = 4, worldMessage = 100 };

constexpr std::size_t longestLine = 127;  // in bytes

std::string heartbeatMessage();
std::string loginMessage(int userId, int vipLevel, std::string_view nickname);
std::string worldMessageOf(int userId, int vipLevel, std::string_view text);

// A line of the world chat as the server sends it.
struct WorldLine {
    std::uint32_t userId = 0;
    std::uint32_t vipLevel = 0;
    std::int64_t time = 0;
    std::string name;
    std::string text;

    // Null when the message is too short for one.
    static std::optional<WorldLine> read(std::string_view message);
};

// Puts messages together again, however their bytes arrive.
class FrameReader {
public:
    // No message comes near that.
    static constexpr std::int32_t longest = 64 * 1024;

    void add(std::string_view bytes) { _bytes += bytes; }
    // The next whole message whose header agrees with its frame; the others are dropped.
    std::optional<std::string> next();
    // The next frame claims to be longer than any: the connection can't go on.
    bool isBroken() const { return _broken; }

private:
    std::string _bytes;
    bool _broken = false;
};

}  // namespace chat
