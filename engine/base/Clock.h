#pragma once

#include <cstdint>
#include <string>

namespace engine {

struct LocalTime {
    int hour = 0;
    int minute = 0;
    int second = 0;
    int weekday = 0;  // 0 is Sunday
    int date = 0;     // YYYYMMDD
    int secondOfDay() const { return (hour * 60 + minute) * 60 + second; }
};

// The one source of wall-clock time. Normally the system's; a test holds it and moves it by hand.
class Clock {
public:
    static std::int64_t now();  // whole seconds since 1970
    static LocalTime local(std::int64_t seconds);
    static LocalTime local() { return local(now()); }

    // From here on time stands still but for advance().
    static void hold(double seconds);
    static void advance(double seconds);
    static void release();
    // Programs that name the same file have one clock: held and moved in one of them, it is so in all.
    static void share(const std::string& file);
};

}  // namespace engine
