#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

std::array<std::uint8_t, 16> md5(std::string_view bytes);
// 32 lower-case hex digits.
std::string md5Text(std::string_view bytes);

}  // namespace engine
