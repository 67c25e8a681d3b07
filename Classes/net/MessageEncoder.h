#pragma once

#include <string>
#include <string_view>

// Signatures of requests and replies.
class MessageEncoder {
public:
    static std::string encrypt(const std::string& userId, const std::string& command, const std::string& params);
    // Two lower-case digits for each byte.
    static std::string dumpHex(std::string_view bytes);
};
