#pragma once

#include <json/value.h>

#include <functional>
#include <optional>
#include <string>

#include "engine/base/Callback.h"

// Calls nothing as long as nothing is registered.
template <class... A>
class Hook {
public:
    template <class F>
    Hook& operator=(F function) {
        _function = std::move(function);
        return *this;
    }
    void operator()(A... arguments) const {
        const auto function = _function;  // outlives one that registers another
        if (function) function(std::forward<A>(arguments)...);
    }

private:
    std::function<void(A...)> _function;
};

// What the channel or the phone tells about who plays; what is missing stays as it was.
struct ChannelUser {
    std::optional<std::string> token, userId, channelId, productCode;
};

// What the services need of the screens above them. Whoever shows such things registers itself here.
struct NetHooks {
    using Handler = engine::Callback<void()>;
    static NetHooks& shareHooks();

    // ---- Boxes
    // With an OK button that runs the handler.
    Hook<const std::string& /* title */, const std::string& /* message */, const Handler& /* ok */> showAlert;
    // Without a button; after the seconds it closes by itself and runs the handler. The result closes it earlier, and
    // does no harm later.
    std::function<std::function<void()>(const std::string& title, float seconds, const Handler& timeout)> showWaiting;

    // ---- The way back to the login
    Hook<> showLoginScene;     // releases the other scenes as well
    Hook<> clearMainMenu;      // the head-up display
    Hook<> clearSceneControl;  // the scene switcher, with tutorial, tooltips and feature locks

    // ---- The login screen. Without one these do nothing.
    Hook<const ChannelUser&> enterGame;  // keeps the values and sends the login
    Hook<> showLoginAgain;               // the channel refused it
    Hook<> openNotice;
    Hook<> closeLoading;

    Hook<const std::string& /* url */> startUpdate;
    // The tutorial's step marker goes into a request before it is signed.
    Hook<Json::Value& /* request */> setPlayerGuideParam;
};
