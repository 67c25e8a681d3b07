// What the phone's Java side calls, under the names by which its VM finds them.
#include "engine/base/MainQueue.h"
#include "engine/platform/Application.h"
#include "engine/platform/JavaVm.h"

using namespace engine;

extern "C" {

JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void*) {
    java::setVm(vm);
    return 0x10004;
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_GameRenderer_start(JNIEnv* env, jobject, jint width, jint height,
                                                                jstring folder) {
    if (!java::surfaceReady(width, height, java::textOf(env, folder).value_or("")))
        onMainThread([] { Window::loseContext(); });
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_GameActivity_getUserInfo(JNIEnv* env, jobject, jobject user) {
    java::receive("getUserInfo", java::fieldsOf(env, user, {"token", "userId", "channelId", "channelAction"}));
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_GameActivity_paySuccess(JNIEnv* env, jobject, jobject payment) {
    java::receive("paySuccess", java::fieldsOf(env, payment, {"markMsg"}));
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_GameActivity_validateUpdateStrat(JNIEnv* env, jobject, jstring url) {
    java::receive("validateUpdateStrat", {{"url", java::textOf(env, url).value_or("")}});
}

#define EXPORT_WITHOUT_VALUES(name)                                                      \
    JNIEXPORT void JNICALL Java_com_tarnix_q7302_GameActivity_##name(JNIEnv*, jobject) { \
        java::receive(#name);                                                            \
    }

EXPORT_WITHOUT_VALUES(changeUser)
EXPORT_WITHOUT_VALUES(logoutSeuccess)  // spelt as the Java side spells it
EXPORT_WITHOUT_VALUES(openNotice)
EXPORT_WITHOUT_VALUES(closeLoading)

// An activity that goes may say so after its game has ended. The next game isn't meant.
JNIEXPORT void JNICALL Java_com_tarnix_q7302_GameActivity_closeApp(JNIEnv*, jobject) {
    if (java::isRunning()) java::receive("closeApp");
}
}
