// What the phone's Java side calls, under the names by which its VM finds them.
#include <SDL.h>

#include "engine/base/MainQueue.h"
#include "engine/platform/Application.h"
#include "engine/platform/JavaVm.h"

using namespace engine;

extern "C" {

JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void*) {
    java::setVm(vm);
    return 0x10004;
}

// The window library's activity calls it on a thread of its own, and closes when it returns.
JNIEXPORT int SDL_main(int, char**) {
    SDL_DisplayMode display{};
    if (!SDL_WasInit(SDL_INIT_VIDEO)) SDL_InitSubSystem(SDL_INIT_VIDEO);
    SDL_GetCurrentDisplayMode(0, &display);
#ifdef __ANDROID__
    const char* folder = SDL_AndroidGetInternalStoragePath();
#else
    const char* folder = nullptr;  // where desktops keep it
#endif
    // What the library knows of this activity and its display doesn't hold for the next one.
    if (java::surfaceReady(display.w, display.h, folder ? folder : "")) SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return 0;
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
