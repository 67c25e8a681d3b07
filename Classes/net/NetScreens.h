#pragma once

#include <json/value.h>

#include <functional>
#include <optional>
#include <string>

#include "Classes/util/Screens.h"
#include "engine/base/Callback.h"

// What the services need of the screens above them.

struct MessageBoxes : Screen {
    using Handler = engine::Callback<void()>;
    // With an OK button that runs the handler.
    virtual void showAlert(const std::string& title, const std::string& message, const Handler& ok) = 0;
    // Without a button; after the seconds it closes by itself and runs the handler. The result closes it earlier, and
    // does no harm later.
    virtual std::function<void()> showWaiting(const std::string& title, float seconds, const Handler& timeout) = 0;
    // The player is gone, and with him what he was told.
    virtual void closeAll() {}
};
inline void showAlert(const std::string& title, const std::string& message = {}, const MessageBoxes::Handler& ok = {}) {
    onScreen(&MessageBoxes::showAlert, title, message, ok);
}

// What the channel or the phone tells about who plays; what is missing stays as it was.
struct ChannelUser {
    std::optional<std::string> token, userId, channelId, productCode;
};

// The login screen.
struct LoginDoor : Screen {
    virtual void enterGame(const ChannelUser& user) = 0;  // keeps the values and sends the login
    virtual void showLoginAgain() = 0;                    // the channel refused it
    virtual void openNotice() = 0;
    virtual void closeLoading() {}
};

// The scenes, when a login ends.
struct SceneKeeper : Screen {
    virtual void showLoginScene() = 0;     // releases the other scenes as well
    virtual void clearMainMenu() = 0;      // the head-up display
    virtual void clearSceneControl() = 0;  // the scene switcher, with tutorial, tooltips and feature locks
    virtual void startUpdate(const std::string& url) = 0;
};

// The tutorial's step marker goes into a request before it is signed, and some steps end with an answer.
struct TutorialMarks : Screen {
    virtual void setPlayerGuideParam(Json::Value& request) = 0;
    virtual void answered(const std::string& command, bool success) = 0;
};
