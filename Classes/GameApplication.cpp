#include "Classes/GameApplication.h"

#include "Classes/WelcomeScreen.h"
#include "Classes/data/PlayerHooks.h"
#include "Classes/net/ChannelListeners.h"
#include "Classes/net/NetHooks.h"
#include "Classes/net/NotificationUtil.h"
#include "Classes/net/URLResourceLoader.h"
#include "Classes/ui/custom/NetAlerts.h"
#include "Classes/util/Tool.h"

using namespace engine;

namespace {

// Where the game begins, and where the end of a login leads.
bool showLoginScene() {
    const auto scene = WelcomeScreen::scene();
    if (scene) Stage::get().show(scene);
    return scene != nullptr;
}

}  // namespace

bool GameApplication::started() {
    // Before any screen loads a file: those of an update come first.
    URLResourceLoader::shareURLResourceLoader();
    util::Tool::setMacAddressSource(JniTool::getLocalMacAddress);
    NetHooks::shareHooks().showLoginScene = showLoginScene;
    PlayerHooks::shareHooks().addReminder = [](const std::string& text, int tag, int seconds) {
        NotificationUtil::shareNotificationUtil().addNotification(text, tag, seconds);
    };
    showNetAlerts();
    answerPhone();
    Window::onClose(closeApp);

    const Stage& stage = Stage::get();
    const Size frame = stage.frameSize(), design = stage.windowSize();
    log("win::%f,%f,%f,%f", frame.width, frame.height, design.width * stage.pixelsPerPoint(),
        design.height * stage.pixelsPerPoint());
    return showLoginScene();
}
