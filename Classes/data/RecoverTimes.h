#pragma once

#include <string>

#include "Classes/object/Rules.h"

// Until the next time that stamina can be claimed.
constexpr int secondsToRecover(int secondOfDay) {
    constexpr int hour = 3600;
    for (const int opens : {rules::staminaHours[0], rules::staminaHours[2]})
        if (secondOfDay < opens * hour) return opens * hour - secondOfDay;
    return (24 + rules::staminaHours[0]) * hour - secondOfDay;
}

// A claim is remembered in the settings as its day (YYYYMMDD) x 10 + window.
std::string recoverKey(int userID);
