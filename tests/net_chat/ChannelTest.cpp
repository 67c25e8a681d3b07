#include <gtest/gtest.h>

#include "Classes/data/DataManager.h"
#include "Classes/net/ChatMessages.h"
#include "Classes/net/DisposeSocketMessage.h"
#include "Classes/net/NetSocketControl.h"
#include "Classes/util/Tool.h"
#include "engine/base/Log.h"
#include "engine/base/Notices.h"
#include "tests/net_chat/ChatServer.h"
#include "tests/net_http/Boxes.h"

using namespace engine;

namespace {

struct ChannelTest : testing::Test {
    Ref<Boxes> boxes = make<Boxes>();
    DisposeSocketMessage& channel = DisposeSocketMessage::getInstance();
    NetSocketControl& control = *NetSocketControl::getInstance();

    void logIn(const ChatServer& server, int user) {
        DataManager::shareDataManager().getUser()->setUserID(user);
        DataManager::shareDataManager().getUser()->setNickname("悟空");
        control.setSocketip("127.0.0.1", server.port);
        control.endThread(false);
        control.connectNet();
    }
    void TearDown() override {
        control.disconnenctNet();
        DataManager::clearData();
    }
    static auto& lines() { return DataManager::shareDataManager().getUser()->msgList; }
};

TEST_F(ChannelTest, BringsOwnLinesBackIntoThePlayersList) {
    ChatServer server;
    logIn(server, 7);
    int notices = 0;
    Notices::center().observe("world_msg", {boxes.get(), [&] { ++notices; }});
    ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
    control.sendWorldMsgReq("第一句");
    control.sendWorldMsgReq("第二句");
    ASSERT_TRUE(Boxes::until([&] { return lines().size() == 2; }));
    EXPECT_EQ(notices, 2);
    EXPECT_EQ(lines().front()->getMsg(), "第二句");  // the newest stands first
    EXPECT_EQ(lines().front()->getSrcName(), "悟空");
    EXPECT_EQ(lines().front()->getSrcUserId(), 7u);
    EXPECT_TRUE(boxes->alerts.empty());
}

TEST_F(ChannelTest, KeepsTheConnectionAliveWithHeartbeats) {
    ChatServer server;
    std::atomic<int> answers = 0;  // the server answers each one
    setLogHook([&](const std::string& line) { answers += line.find("dealDataFromServer cmd = 0") != line.npos; });
    logIn(server, 7);
    EXPECT_TRUE(Boxes::until([&] { return answers == 1; })) << "the login is accepted";
    Boxes::frame(9);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    Boxes::frame();
    EXPECT_EQ(answers, 1);
    Boxes::frame(1.1f);
    EXPECT_TRUE(Boxes::until([&] { return answers == 2; }));
    setLogHook(nullptr);
}

TEST_F(ChannelTest, SendsThePlayerBackToTheLogin) {
    struct Scenes : Shows<SceneKeeper> {
        int logins = 0;
        void showLoginScene() override { ++logins; }
        void clearMainMenu() override {}
        void clearSceneControl() override {}
        void startUpdate(const std::string&) override {}
    } scenes;
    util::Tool::shareTool().setUID("7");

    ChatServer server(0, [](int user) { return user == 7; });
    logIn(server, 8);  // unknown there
    ASSERT_TRUE(Boxes::until([&] { return !boxes->alerts.empty(); }));
    EXPECT_EQ(boxes->alerts.back().message, "登陆失败，请重新登陆");
    EXPECT_FALSE(channel.getIsConnect());

    // Another device takes over.
    boxes->alerts.clear();
    logIn(server, 7);
    ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
    channel.pushMsg({NetSocketData::received, std::string("\x08\0\0\0\1\0\2\0", 8)});
    Boxes::frame();
    ASSERT_EQ(boxes->alerts.size(), 1u);
    EXPECT_EQ(boxes->alerts.back().message, "帐号在其他地方登陆，请重新登陆");
    EXPECT_EQ(scenes.logins, 0);
    boxes->alerts.back().ok();
    EXPECT_EQ(scenes.logins, 1);
    EXPECT_EQ(DataManager::shareDataManager().getUser()->getUserID(), 0);
    EXPECT_EQ(util::Tool::shareTool().getUID(), util::Tool::getMacAddress());
}

TEST_F(ChannelTest, ConnectsAgainAfterThePlayerHasBeenTold) {
    ChatServer server;
    logIn(server, 7);
    ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
    control.disconnenctNet();
    for (const auto code : {NetSocketData::failed, NetSocketData::slow}) channel.pushMsg({code, {}});
    Boxes::frame();
    ASSERT_EQ(boxes->alerts.size(), 2u);
    EXPECT_EQ(boxes->alerts[0].message, "网络不太稳定,正努力重连...");
    EXPECT_EQ(boxes->alerts[1].message, "联网超时，重新连接服务器");
    EXPECT_FALSE(channel.getIsConnect());
    for (const auto& alert : boxes->alerts) alert.ok();
    Boxes::frame(299);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    Boxes::frame();
    EXPECT_FALSE(channel.getIsConnect());
    Boxes::frame(1.1f);
    EXPECT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
}

}  // namespace
