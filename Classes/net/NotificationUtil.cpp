/*
 * Reaches the phone's Java side through engine::java::call, with method names and signatures given
 * as text that must match the Java classes; only the device's address brings an answer back.
 */
#include "Classes/net/NotificationUtil.h"

#include "engine/platform/Java.h"

std::string JniTool::getLocalMacAddress() {
    constexpr std::size_t longest = 99;
    static std::string address;
    const auto answer = engine::java::call("JniTool", "getLocalMacAddress", "()Ljava/lang/String;");
    // Without an answer the static keeps the last one, at first an empty text.
    if (answer) address = answer->substr(0, longest);
    return address;
}

void pellan::java_push(const std::string& text, int seconds, int tag) {
    engine::java::call("GameActivity", "pushMessage", "(Ljava/lang/String;II)V", {text, seconds, tag});
}

void pellan::java_removePush() {
    engine::java::call("pellan", "removeNotification", "()V");
}

NotificationUtil& NotificationUtil::shareNotificationUtil() {
    static NotificationUtil instance;
    return instance;
}

bool NotificationUtil::addNotification(const std::string& text, int tag, int seconds, int) {
    // Delay and tag change places here; both are int, so the compiler wouldn't notice a mix-up.
    pellan::java_push(text, seconds, tag);
    return true;
}

bool NotificationUtil::removeNotification(int) {
    return false;
}

bool NotificationUtil::hasNotification(int) {
    return true;
}
