// The game's part in the test of the phone's library: every export answers by a call to Java.
#include <SDL.h>
#include <dlfcn.h>
#include <jni.h>

#include <atomic>
#include <optional>
#include <thread>

#include "Classes/data/DataManager.h"
#include "Classes/data/PlayerScreens.h"
#include "Classes/data/RepeatMarkMsg.h"
#include "Classes/net/NetScreens.h"
#include "Classes/net/NotificationUtil.h"
#include "Classes/net/Servers.h"
#include "Classes/util/Tool.h"
#include "engine/base/Files.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Notices.h"
#include "engine/platform/Application.h"
#include "engine/platform/ChannelSdk.h"
#include "engine/platform/JavaVm.h"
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

// In the place of the screens that the game's own exports reach.
struct Screens : Shows<LoginDoor>, Shows<SceneKeeper>, Shows<Payments> {
    void enterGame(const ChannelUser& user) override {
        std::string text = "enterGame";
        for (const auto& value : {user.token, user.userId, user.channelId, user.productCode})
            text += " " + value.value_or("-");
        push(text, 0, 0);
    }
    void showLoginAgain() override {}
    void openNotice() override { push("notice", 0, 0); }
    void closeLoading() override { push("loaded", 0, 0); }
    void showLoginScene() override { push("login scene", 0, 0); }
    void clearMainMenu() override {}
    void clearSceneControl() override {}
    void startUpdate(const std::string& url) override { push("update " + url, 0, 0); }
    void verifyPayment(const std::string& mark) override { push("verify " + mark, 0, 0); }
};

std::atomic<int> frames = 0;
Ref<Object> listener = make<Object>();

// The first frame tells the surface's size. Counting ends with the game.
void countFrame() {
    if (++frames == 1) {
        const Size size = Stage::get().frameSize();
        // Files of updates are found, too.
        push(Window::isOpen() ? "running in " + Files::searchFolders().front() : "no window", int(size.width),
             int(size.height));
        static std::optional<Screens> screens;  // the last ones made are those that are told
        screens.emplace();
        Notices::center().removeAll(listener.get());
        Notices::center().observe("event_come_to_foreground", {listener.get(), [] { push("context lost", 0, 0); }});
    }
    if (!Stage::get().hasEnded()) onMainThread(countFrame);
}

void tell(Uint32 type) {
    SDL_Event event{};
    event.type = type;
    SDL_PushEvent(&event);
}

}  // namespace

extern "C" {

JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_watchGame(JNIEnv*, jclass) {
    servers::useServer("127.0.0.1:1");  // nobody there, whatever else runs on this machine
    frames = 0;
    onMainThread(countFrame);
}

// What the window library's activity does on its thread.
JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_runMain(JNIEnv* env, jclass, jstring library) {
    void* game = dlopen(java::textOf(env, library)->c_str(), RTLD_NOW);
    char name[] = "app_process", *arguments[] = {name, nullptr};
    reinterpret_cast<SDL_main_func>(dlsym(game, "SDL_main"))(1, arguments);
    if (SDL_WasInit(SDL_INIT_AUDIO | SDL_INIT_VIDEO)) push("devices still open", 0, 0);
}

// And when the player leaves for another program, or the phone destroys it.
JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_pause(JNIEnv*, jclass) {
    tell(SDL_APP_WILLENTERBACKGROUND);
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_destroy(JNIEnv*, jclass) {
    tell(SDL_APP_TERMINATING);
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_leaveQuestionsOpen(JNIEnv*, jclass, jboolean open) {
    GameProxy::answerByHand(open);
}

// What the game calls by itself on other days.
JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_callFromGame(JNIEnv*, jclass) {
    onMainThread([] {
        NotificationUtil::shareNotificationUtil().addNotification("免费抽卡时间到了哦！", 5, 600);
        push(util::Tool::shareTool().getUID(), 0, 0);
        player().setUserID(7);
        RepeatMarkMsg::getInstance()->update(RepeatMarkMsg::interval);
    });
}

JNIEXPORT void JNICALL Java_com_tarnix_q7302_PhoneTest_answerByHand(JNIEnv*, jclass) {
    for (const std::string name : {"getUserInfo", "paySuccess", "changeUser", "logoutSeuccess", "openNotice",
                                   "closeLoading", "validateUpdateStrat"}) {
        java::on(name, [name](const java::Fields& fields) {
            std::string text = name;
            for (const auto& [field, value] : fields) text += " " + field + "=" + value;
            push(text, 0, 0);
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
