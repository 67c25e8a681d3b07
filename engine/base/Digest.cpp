#include "engine/base/Digest.h"

#include <openssl/evp.h>

#include "engine/base/Log.h"

namespace engine {

std::array<std::uint8_t, 16> md5(std::string_view bytes) {
    std::array<std::uint8_t, 16> digest{};
    const int done = EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr);
    ENGINE_CHECK(done == 1, "The crypto library has no MD5");
    return digest;
}

std::string md5Text(std::string_view bytes) {
    static constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const auto byte : md5(bytes)) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}

}  // namespace engine
