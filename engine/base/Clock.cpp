#include "engine/base/Clock.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <ctime>

#include "engine/base/Log.h"

namespace engine {

namespace {
// The seconds at which time is held; 0 while it isn't.
std::atomic<double> own;
std::atomic<double>* held = &own;
static_assert(std::atomic<double>::is_always_lock_free, "programs share it without a lock");
}  // namespace

void Clock::share(const std::string& file) {
    const int opened = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    const bool isThere = opened >= 0 && ftruncate(opened, sizeof(double)) == 0;
    void* memory = isThere ? mmap(nullptr, sizeof(double), PROT_READ | PROT_WRITE, MAP_SHARED, opened, 0) : MAP_FAILED;
    if (opened >= 0) close(opened);
    if (memory == MAP_FAILED) return log("%s can't hold a clock", file.c_str());
    held = static_cast<std::atomic<double>*>(memory);
}

std::int64_t Clock::now() {
    const double moment = *held;
    return moment != 0 ? std::int64_t(std::floor(moment)) : std::int64_t(std::time(nullptr));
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
    *held = seconds;
}

void Clock::advance(double seconds) {
    if (*held != 0) held->fetch_add(seconds);
}

void Clock::release() {
    *held = 0;
}

}  // namespace engine
