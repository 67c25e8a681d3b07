#include "engine/base/Clock.h"

#include <algorithm>
#include <cmath>
#include <ctime>
#include <mutex>
#include <optional>

namespace engine {

namespace {
std::mutex mutex;
std::optional<double> held;
}  // namespace

std::int64_t Clock::now() {
    const std::lock_guard lock(mutex);
    return held ? std::int64_t(std::floor(*held)) : std::int64_t(std::time(nullptr));
}

LocalTime Clock::local(std::int64_t seconds) {
    // The years that YYYYMMDD can write; a server's nonsense stays harmless.
    const std::time_t time = std::clamp<std::int64_t>(seconds, -62135510400, 253402214400);
    std::tm parts{};
    if (!localtime_r(&time, &parts)) return {};
    return {parts.tm_hour, parts.tm_min, parts.tm_sec, parts.tm_wday,
            (parts.tm_year + 1900) * 10000 + (parts.tm_mon + 1) * 100 + parts.tm_mday};
}

void Clock::hold(double seconds) {
    const std::lock_guard lock(mutex);
    held = seconds;
}

void Clock::advance(double seconds) {
    const std::lock_guard lock(mutex);
    if (held) *held += seconds;
}

void Clock::release() {
    const std::lock_guard lock(mutex);
    held.reset();
}

}  // namespace engine
