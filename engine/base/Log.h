#pragma once

#include <functional>
#include <string>

#define ENGINE_PRINTF(text, first) __attribute__((format(printf, text, first)))

namespace engine {

// One line to the log, of any length. A text from outside is an argument, never the format.
void log(const char* format, ...) ENGINE_PRINTF(1, 2);

// The same formatting into a text.
std::string format(const char* format, ...) ENGINE_PRINTF(1, 2);

// Hears every line as well, on the thread that wrote it. Tests read the log with it.
void setLogHook(std::function<void(const std::string&)> hook);

void logFailedCheck(const char* file, const char* function, int line, const char* message);

}  // namespace engine

// For our own mistakes: a failure logs the message, or where it happened when there is none, and the game goes on.
// Answers whether the condition held.
#define ENGINE_CHECK(condition, message) \
    ((condition) ? true : (::engine::logFailedCheck(__FILE__, __func__, __LINE__, message), false))
