#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

// Reads a number with a point, whatever the system's language, and answers how many bytes it took: 0 when there is
// none, and the value stays. Blanks, a plus sign and hexadecimal digits are none. std::from_chars does the same, but
// not in every phone's C++ library.
std::size_t readNumber(std::string_view text, double& value);

}  // namespace engine
