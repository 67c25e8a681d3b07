#pragma once

#include "engine/platform/ChannelSdk.h"

// The game's ends of the channel SDK and of the phone's Java side.
class XMUserListenerImpl : public XMUserListener {
public:
    void onLoginSuccess(const XMUser& user, const std::string& extra) override;
    void onLoginFailed(const std::string& reason, const std::string& extra) override;
    void onLogout(const std::string& extra) override;
};

class ExitCallBackImpl : public ExitCallBack {
public:
    void onGameExit() override;  // leads back to the login
    void onNo3rd() override;     // ends the program
};

// The player wants to leave: the channel decides how.
void closeApp();
// From here on the calls of the phone's activity are answered.
void answerPhone();
