#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <mutex>

namespace engine {

namespace {

struct Hook {
    // Recursive, since a hook may log; held while the hook runs, so that nobody is called after it was taken out.
    std::recursive_mutex mutex;
    std::function<void(const std::string&)> function;
};

// Never destroyed: detached threads may log while the process ends.
Hook& hook() {
    static auto& hook = *new Hook;
    return hook;
}

ENGINE_PRINTF(1, 0)
std::string formatList(const char* format, va_list arguments) {
    va_list again;
    va_copy(again, arguments);
    char small[512];
    const int length = std::vsnprintf(small, sizeof(small), format, arguments);
    std::string text;
    if (length > 0 && std::size_t(length) < sizeof(small)) {
        text.assign(small, std::size_t(length));
    } else if (length > 0) {
        text.resize(std::size_t(length));
        std::vsnprintf(text.data(), text.size() + 1, format, again);
    }
    va_end(again);
    return text;
}

// With its line feed.
void write(std::string_view line) {
    std::fwrite(line.data(), 1, line.size(), stderr);
    const std::lock_guard lock(hook().mutex);
    const auto function = hook().function;  // outlives a hook that replaces itself
    if (function) function(std::string(line.substr(0, line.size() - 1)));
}

}  // namespace

void log(const char* format, ...) {
    // Usual lines take no memory: the game logs while it plays.
    char small[512];
    va_list arguments;
    va_start(arguments, format);
    const int length = std::vsnprintf(small, sizeof(small), format, arguments);
    va_end(arguments);
    if (length >= 0 && std::size_t(length) < sizeof(small) - 1) {
        small[length] = '\n';
        return write({small, std::size_t(length) + 1});
    }
    va_start(arguments, format);
    const std::string line = formatList(format, arguments) + '\n';
    va_end(arguments);
    write(line);
}

std::string format(const char* format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::string text = formatList(format, arguments);
    va_end(arguments);
    return text;
}

void setLogHook(std::function<void(const std::string&)> function) {
    const std::lock_guard lock(hook().mutex);
    hook().function = std::move(function);
}

void logFailedCheck(const char* file, const char* function, int line, const char* message) {
    if (message && *message) {
        log("%s", message);
    } else {
        log("%s function:%s line:%d", file, function, line);
    }
}

}  // namespace engine
