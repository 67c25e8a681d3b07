/*
 * Signs requests and replies with an MD5 digest over command, user id, parameters and salt,
 * written as hexadecimal text. The digest takes the command first, although the user id is the
 * first argument.
 */
#include "Classes/net/MessageEncoder.h"

#include "Classes/net/Servers.h"
#include "engine/base/Digest.h"

std::string MessageEncoder::encrypt(const std::string& userId, const std::string& command, const std::string& params) {
    const auto digest = engine::md5(command + userId + params + servers::signingSalt());
    return dumpHex({reinterpret_cast<const char*>(digest.data()), digest.size()});
}

std::string MessageEncoder::dumpHex(std::string_view bytes) {
    std::string text;
    for (const unsigned char byte : bytes) {
        // The high half comes first: byte 0x4f gives "4f".
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}
