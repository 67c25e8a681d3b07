/*
 * Formats a line for the log if tracing is wanted, which is settled once, at the first call.
 */
#include "engine/base/Trace.h"

#include <cstdarg>
#include <cstdio>
#include <cstdlib>

namespace engine {

void trace(const char* format, ...) {
    static const bool isWanted = std::getenv("GAME_TRACE") != nullptr;
    if (!isWanted) return;
    // Longer lines are cut.
    char line[1024];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(line, sizeof line, format, arguments);
    va_end(arguments);
    log("%s", line);
}

}  // namespace engine
