#include "engine/base/Number.h"

#include <cstdlib>
#include <string>

#ifndef __ANDROID__
#include <locale.h>
#endif

namespace engine {

namespace {

double parse(const char* text, char** end) {
#ifdef __ANDROID__  // its C library writes numbers in one way only
    return std::strtod(text, end);
#else
    static const locale_t plain = ::newlocale(LC_ALL_MASK, "C", nullptr);
    return ::strtod_l(text, end, plain);
#endif
}

}  // namespace

std::size_t readNumber(std::string_view text, double& value) {
    const std::string number(text.substr(0, text.find_first_not_of("-.0123456789eE+")));
    if (number.starts_with('+')) return 0;
    char* end = nullptr;
    const double read = parse(number.c_str(), &end);
    const auto length = static_cast<std::size_t>(end - number.c_str());
    if (length > 0) value = read;
    return length;
}

}  // namespace engine
