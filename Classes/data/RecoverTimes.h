#pragma once

#include <array>
#include <string>

// The daily hours in which stamina can be claimed: from the first to the second, and from the third to the last. The
// activity screen marks all five.
inline constexpr std::array recoverOpenTimes{10, 14, 18, 21, 22};

// 1 or 2 while a claim is open, else 0.
constexpr int recoverWindow(int hour) {
    if (hour >= recoverOpenTimes[0] && hour < recoverOpenTimes[1]) return 1;
    if (hour >= recoverOpenTimes[2] && hour < recoverOpenTimes[4]) return 2;
    return 0;
}

// Until the next claim opens.
constexpr int secondsToRecover(int secondOfDay) {
    constexpr int hour = 3600;
    for (const int opens : {recoverOpenTimes[0], recoverOpenTimes[2]})
        if (secondOfDay < opens * hour) return opens * hour - secondOfDay;
    return (24 + recoverOpenTimes[0]) * hour - secondOfDay;
}

// A claim is remembered in the settings as its day (YYYYMMDD) x 10 + window.
std::string recoverKey(int userID);
