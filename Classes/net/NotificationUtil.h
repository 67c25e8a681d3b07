#pragma once

#include <string>

// The game's calls to the phone's Java side.
namespace JniTool {
// The device's address, which is the user's id before the login; the last one known when Java doesn't answer.
std::string getLocalMacAddress();
}  // namespace JniTool

namespace pellan {
void java_push(const std::string& text, int seconds, int tag);
void java_removePush();
}  // namespace pellan

// Reminders that the phone shows when the game isn't open.
class NotificationUtil {
public:
    static NotificationUtil& shareNotificationUtil();

    // The tag comes before the delay. The last value has no meaning on phones.
    bool addNotification(const std::string& text, int tag, int seconds, int extra = 0);
    // Phones can do neither: nothing is removed, and every tag counts as there.
    bool removeNotification(int tag);
    bool hasNotification(int tag);
};
