/*
 * Builds the chat messages the game sends and takes apart those it receives. The builders return
 * header and body without the outer length, which the sender puts in front. On the way in,
 * FrameReader collects raw bytes, strips that length and checks the header, after which
 * WorldLine::read picks the fields out of a whole message.
 */
#include "Classes/net/ChatMessages.h"

#include <bit>
#include <cstring>

#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

// Numbers are copied byte for byte in both directions, which fits the wire's order only on such a
// machine.
static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie");

namespace {

// The text field has 128 bytes: 127 for the longest line and one for the closing zero.
constexpr std::size_t lengthSize = 4, nicknameSize = 32, textSize = chat::longestLine + 1;

// Copies because the offset may not suit the type's alignment. The caller must have checked that
// enough bytes are there.
template <class T>
T numberAt(std::string_view bytes, std::size_t offset) {
    T number;
    std::memcpy(&number, bytes.data() + offset, sizeof(number));
    return number;
}

template <class T>
void append(std::string& bytes, T number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof(number));
}

// Cut so that at least one zero follows.
void appendField(std::string& bytes, std::string_view text, std::size_t size) {
    // In a field of 32, "Anna" is followed by 28 zeros, and a name of 40 bytes keeps at most 31.
    const std::string_view kept = engine::cutAtCharacter(text, size - 1);
    bytes.append(kept).append(size - kept.size(), '\0');
}

// A field without a zero is taken whole.
std::string upToZero(std::string_view field) {
    return std::string(field.substr(0, field.find('\0')));
}

std::string message(chat::Cmd cmd, std::uint16_t business, std::string_view body = {}) {
    std::string bytes;
    append(bytes, static_cast<std::int32_t>(MessageBaseHeader::size + body.size()));
    append(bytes, static_cast<std::uint16_t>(cmd));
    append(bytes, business);
    return bytes.append(body);
}

std::string fromUser(int userId, int vipLevel, std::string_view text, std::size_t size) {
    std::string body;
    append(body, static_cast<std::int32_t>(userId));
    append(body, static_cast<std::int32_t>(vipLevel));
    appendField(body, text, size);
    return body;
}

}  // namespace

std::optional<MessageBaseHeader> MessageBaseHeader::read(std::string_view message) {
    if (message.size() < size) return std::nullopt;
    const MessageBaseHeader header{numberAt<std::int32_t>(message, 0), numberAt<std::uint16_t>(message, 4),
                                   numberAt<std::uint16_t>(message, 6)};
    // A negative length is ruled out before the cast, which would turn it into a huge number.
    if (header.length < 0 || static_cast<std::size_t>(header.length) != message.size()) return std::nullopt;
    return header;
}

namespace chat {

std::string heartbeatMessage() {
    return message(heartbeat, 0);
}

std::string loginMessage(int userId, int vipLevel, std::string_view nickname) {
    return message(login, 0, fromUser(userId, vipLevel, nickname, nicknameSize));
}

std::string worldMessageOf(int userId, int vipLevel, std::string_view text) {
    return message(world, worldMessage, fromUser(userId, vipLevel, text, textSize));
}

std::optional<WorldLine> WorldLine::read(std::string_view message) {
    // Offsets count from the start of the header. The server's line has a time and a name that an
    // outgoing line lacks, so the two layouts differ. The name fills bytes 24 to 55 and the text
    // takes the rest, at least one byte.
    constexpr std::size_t nameAt = 24, textAt = 56;
    if (message.size() <= textAt) return std::nullopt;
    return WorldLine{numberAt<std::uint32_t>(message, 8), numberAt<std::uint32_t>(message, 12),
                     numberAt<std::int64_t>(message, 16), upToZero(message.substr(nameAt, textAt - nameAt)),
                     upToZero(message.substr(textAt))};
}

// An incomplete frame stays in the buffer. Of a login's 52 bytes, 30 give null, and the message
// comes out once the other 22 are added.
std::optional<std::string> FrameReader::next() {
    while (_bytes.size() >= lengthSize && !_broken) {
        const auto length = numberAt<std::int32_t>(_bytes, 0);
        // Checked before waiting for the frame's bytes, so an absurd length doesn't make the
        // buffer grow towards it. The flag stays set until the reader is replaced.
        _broken = length > longest;
        if (_broken) break;
        if (!ENGINE_CHECK(length > 0, "server send data length is wrong length = 0 ")) {
            // Only the length itself is dropped, and reading goes on with the bytes after it.
            _bytes.erase(0, lengthSize);
            continue;
        }
        const auto end = lengthSize + static_cast<std::size_t>(length);
        if (_bytes.size() < end) break;
        std::string message = _bytes.substr(lengthSize, end - lengthSize);
        // Removed before the header is checked, so a frame that fails doesn't come up again.
        _bytes.erase(0, end);
        if (MessageBaseHeader::read(message)) return message;
        engine::log("Chat: a frame of %d bytes with another length in its header is dropped", length);
    }
    return std::nullopt;
}

}  // namespace chat
