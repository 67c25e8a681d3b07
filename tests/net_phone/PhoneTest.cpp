/*
 * Checks how calls from the channel's SDK and from the Java side of the phone become logins,
 * logouts and reminders. The test plays both sides: GameProxy::answer speaks for the SDK,
 * java::receive for the phone. What they report is carried out by runMainThreadWork, so that has
 * to run before a test looks at what was heard. The fixture stands in for the screens and writes
 * down each step with the user id at that moment.
 */
#include <gtest/gtest.h>

#include "Classes/data/DataManager.h"
#include "Classes/net/ChannelListeners.h"
#include "Classes/net/NetScreens.h"
#include "Classes/net/NotificationUtil.h"
#include "Classes/util/Tool.h"
#include "engine/base/Clock.h"
#include "engine/base/MainQueue.h"
#include "engine/platform/Java.h"
#include "engine/scene/Stage.h"

using namespace engine;

namespace {

struct PhoneTest : testing::Test, Shows<SceneKeeper>, Shows<LoginDoor> {
    std::vector<std::string> heard;

    PhoneTest() {
        answerPhone();
        GameProxy::answerByHand(true);
    }
    ~PhoneTest() override { GameProxy::answerByHand(false); }

    // The player is forgotten last.
    void hear(const char* what) {
        // An id of 7 in an entry shows that the step came before the player was forgotten, and 0
        // that nobody was logged in.
        heard.push_back(what + std::to_string(DataManager::shareDataManager().getUser()->getUserID()));
    }
    void showLoginScene() override { hear("scene "); }
    void clearMainMenu() override { hear("menu "); }
    void clearSceneControl() override { hear("control "); }
    void startUpdate(const std::string&) override {}
    void showLoginAgain() override { hear("again "); }
    void openNotice() override {}
    void enterGame(const ChannelUser& user) override {
        // A value that did not come at all is written as "-", which tells it from an empty one.
        std::string text;
        for (const auto& value : {user.token, user.userId, user.channelId, user.productCode})
            text += value.value_or("-") + " ";
        heard.push_back(text);
    }
};

TEST_F(PhoneTest, LogsInThroughTheSdkOrThePhone) {
    std::string name;
    // Each of these characters takes three bytes in UTF-8, so the name has 1200. It is cut to 999
    // bytes, which are 333 whole characters.
    for (int i = 0; i < 400; ++i) name += "仙";
    GameProxy::SetUserListener(std::make_shared<XMUserListenerImpl>());
    GameProxy::Login("login");
    GameProxy::answer("onLoginSuccess", {"t", name, "c", "p"});
    GameProxy::answer("onLoginFailed", {"no"});
    // The phone sends no token and no product code, and its channelAction arrives as the channel
    // id.
    java::receive("getUserInfo", {{"userId", "7"}, {"channelAction", "go"}});
    runMainThreadWork();
    EXPECT_EQ(heard, (std::vector<std::string>{"t " + name.substr(0, 999) + " c p ", "again 0", "- 7 - go "}));
}

TEST_F(PhoneTest, EveryLogOutForgetsThePlayer) {
    GameProxy::SetUserListener(std::make_shared<XMUserListenerImpl>());
    // The SDK's logout, the phone's logout and a confirmed exit have to take the same steps in the
    // same order.
    const std::function<void()> ends[] = {[] { GameProxy::answer("onLogout"); },
                                          [] { java::receive("logoutSeuccess"); },
                                          [] {
                                              closeApp();
                                              GameProxy::answer("onGameExit");
                                          }};
    for (const auto& end : ends) {
        heard.clear();
        DataManager::shareDataManager().getUser()->setUserID(7);
        util::Tool::shareTool().setUID("7");
        end();
        runMainThreadWork();
        EXPECT_EQ(heard, (std::vector<std::string>{"scene 7", "menu 7", "control 7"}));
        EXPECT_EQ(DataManager::shareDataManager().getUser()->getUserID(), 0);
        // Without a player, requests go out under the device's address again.
        EXPECT_EQ(util::Tool::shareTool().getUID(), util::Tool::getMacAddress());
    }
    // closeApp above, answered with onGameExit, led to the login screen and did not end the game.
    // The answer onNo3rd below does end it.
    EXPECT_FALSE(Stage::get().hasEnded());
    java::receive("closeApp");  // the phone's own way out needs no login screen
    runMainThreadWork();
    GameProxy::answer("onNo3rd");
    EXPECT_TRUE(Stage::get().hasEnded());
}

TEST_F(PhoneTest, RemindersCarryDelayAndTag) {
    Clock::hold(1000);
    NotificationUtil::shareNotificationUtil().addNotification("许愿", 5, 600);
    ASSERT_EQ(java::notifications().size(), 1u);
    EXPECT_EQ(java::notifications()[0].tag, 5);
    // The delay counts from the held clock: 1000 + 600.
    EXPECT_EQ(java::notifications()[0].due, 1600);
    pellan::java_removePush();
    EXPECT_TRUE(java::notifications().empty());
    Clock::release();
}

}  // namespace
