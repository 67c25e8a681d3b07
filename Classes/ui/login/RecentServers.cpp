#include "Classes/ui/login/RecentServers.h"

#include "engine/base/Settings.h"

using engine::Settings;

namespace {
constexpr const char *firstKey = "recent_login_server_1", *secondKey = "recent_login_server_2";
}

recentservers::Areas recentservers::read() {
    return {Settings::integer(firstKey), Settings::integer(secondKey)};
}

void recentservers::remember(int area) {
    const int before = read().first;
    Settings::set(firstKey, area);
    if (before != area) Settings::set(secondKey, before);
    Settings::flush();
}
