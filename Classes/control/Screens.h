#pragma once

#include "Classes/object/Reward.h"
#include "Classes/util/Screens.h"

// What several controllers need of screens; what only one needs stands in its own header.
namespace control {

// ---- Login

// The login screen's form. Both are empty where the channel asks for the account.
struct LoginForm : Screen {
    virtual std::string getAccount() const = 0;
    virtual std::string getPassword() const = 0;
    virtual void loginFailed() = 0;  // refused or unanswered
};

struct SceneSwitcher : Screen {
    // A new account: the tutorial's first battle takes the login screen's place. It ends with the nickname screen.
    virtual void startFirstBattle(const std::string& fightData) = 0;
    virtual void openHome() = 0;
};

struct NicknameScreen : Screen {
    // The server took the name: plays the hero's entrance, which leads home.
    virtual void showCreated() = 0;
};

// ---- Home

struct SignInReward : Screen {
    virtual void openDailyView(const Ref<gameobject::Reward>& reward) = 0;  // what the sign-in brought
};

// The practice modes open with what the server has told of them.
struct PracticeScreens : Screen {
    virtual void openPVPView() = 0;
    virtual void openWelkinView() = 0;
    virtual void openBaokuView() = 0;
};

// The daily sign-in.
struct SignInScreen : Screen {
    virtual void getSuccess(int day) = 0;  // it is claimed
    virtual void initSelect() = 0;         // goes on to the next one
    virtual void refresh() = 0;            // a new day may have come
};

// Mails and notices.
struct InfosScreen : Screen {
    virtual void refresh() = 0;
    virtual void clearAllInfos() = 0;
};

}  // namespace control
