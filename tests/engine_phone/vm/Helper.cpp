// The game's part in the test of the phone's library: every export answers by a call to Java.
#include <jni.h>

#include <atomic>
#include <thread>

#include "engine/base/MainQueue.h"
#include "engine/base/Notices.h"
#include "engine/platform/Application.h"
#include "engine/platform/Java.h"
#include "engine/scene/Stage.h"

using namespace engine;

namespace {

void push(const std::string& text, int seconds, int tag) {
    java::call("GameActivity", "pushMessage", "(Ljava/lang/String;II)V", {text, seconds, tag});
}

void callAll() {
    java::call("GameActivity", "openWebView", "(FFF)V", {1.5f, -2.0f, 0.5f});
    java::call("GameActivity", "removeWebView", "()V");
    const bool strange = java::call("pellan", "removeNotification", "()V") ||          // no such class here
                         java::call("GameActivity", "removeWebView", "(I)V", {1}) ||   // no such method
                         java::call("GameActivity", "openWebView", "(FFF)V", {1, 2});  // wrong arguments
    if (strange) push("strange", 0, 0);
    push(java::call("JniTool", "getLocalMacAddress", "()Ljava/lang/String;").value_or("none"), 1, 1);
}

std::atomic<int> frames = 0;
Ref<Object> listener = make<Object>();

// The first frame tells the surface's size. Counting ends with the game.
void countFrame() {
    if (++frames == 1) {
        const Size size = Stage::get().frameSize();
        push(Window::isOpen() ? "running" : "no window", int(size.width), int(size.height));
        Notices::center().observe("event_come_to_foreground", {listener.get(), [] { push("context lost", 0, 0); }});
    }
    if (!Stage::get().hasEnded()) onMainThread(countFrame);
}

}  // namespace

extern "C" {

JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_prepare(JNIEnv*, jclass) {
    onMainThread(countFrame);
    for (const std::string name : {"getUserInfo", "paySuccess", "changeUser", "logoutSeuccess", "openNotice",
                                   "closeLoading", "closeApp", "validateUpdateStrat"}) {
        java::on(name, [name](const java::Fields& fields) {
            std::string text = name;
            for (const auto& [field, value] : fields) text += " " + field + "=" + value;
            push(text, 0, 0);
            if (name == "closeApp") Stage::get().end();
        });
    }
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_frame(JNIEnv*, jclass) {
    runMainThreadWork();
}

JNIEXPORT jint JNICALL Java_com_tarnix_q7302_PhoneTest_framesRun(JNIEnv*, jclass) {
    return frames;
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_callJava(JNIEnv*, jclass, jboolean onOwnThread) {
    if (onOwnThread) {
        std::thread(callAll).join();
    } else {
        callAll();
    }
}
}
