#include <gtest/gtest.h>

#include "Classes/data/DataManager.h"
#include "Classes/net/ChatMessages.h"
#include "Classes/net/DisposeSocketMessage.h"
#include "Classes/net/NetSocketControl.h"
#include "Classes/net/ReturnToLogin.h"
#include "Classes/util/Tool.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Notices.h"
#include "engine/scene/Stage.h"
#include "tests/net_chat/ChatClient.h"
#include "tests/net_chat/ChatServer.h"
#include "tests/net_http/Boxes.h"

using namespace engine;

namespace {

struct ChannelTest : testing::Test {
    Ref<Boxes> boxes = make<Boxes>();
    DisposeSocketMessage& channel = DisposeSocketMessage::getInstance();
    NetSocketControl& control = *NetSocketControl::getInstance();

    static void SetUpTestSuite() {
        Files::setSearchFolders({Files::writableFolder()});
        Files::write("filter.txt", "坏蛋,");
    }
    void logIn(const auto& server, int user) {
        DataManager::shareDataManager().getUser()->setUserID(user);
        DataManager::shareDataManager().getUser()->setNickname("悟空");
        control.setSocketip("127.0.0.1", server.port);
        control.endThread(false);
        control.connectNet();
    }
    void TearDown() override {
        Clock::release();
        control.disconnenctNet();
        DataManager::clearData();
        Stage::get().reset();  // a phone may open the game again in the same process
    }
    // Enough for a command to the network thread, and for a server's answer to it.
    static void waitAMoment() {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        Boxes::frame();
    }
    static auto& lines() { return DataManager::shareDataManager().getUser()->msgList; }
    // The oldest first.
    static std::string heard() {
        std::string all;
        for (const auto& line : lines()) all.insert(0, line->getMsg() + " ");
        return all;
    }
};

TEST_F(ChannelTest, BringsOwnLinesBackIntoThePlayersList) {
    Clock::hold(1000);
    ChatServer server;
    logIn(server, 7);
    int notices = 0;
    Notices::center().observe("world_msg", {boxes.get(), [&] { ++notices; }});
    ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
    control.sendWorldMsgReq("你这坏蛋");
    ASSERT_TRUE(Boxes::until([&] { return lines().size() == 1; }));
    control.sendWorldMsgReq("太快");
    waitAMoment();
    Clock::advance(10);
    EXPECT_EQ(control.restLeft(), 1);
    Clock::advance(1);
    EXPECT_EQ(control.restLeft(), 0);
    control.sendWorldMsgReq("第二句");
    ASSERT_TRUE(Boxes::until([&] { return lines().size() == 2; }));
    EXPECT_EQ(notices, 2);
    EXPECT_EQ(heard(), "你这** 第二句 ");  // the newest stands first
    EXPECT_EQ(lines().front()->getSrcName(), "悟空");
    EXPECT_EQ(lines().front()->getSrcUserId(), 7u);
    EXPECT_TRUE(boxes->alerts.empty());
}

TEST_F(ChannelTest, LosesNoLineWithTheConnectionAndShowsNoneTwice) {
    Clock::hold(1000);
    ChatServer server;
    ChatClient other;
    other.connect(server.port);
    ASSERT_TRUE(other.await(NetSocketData::connected));
    other.send(chat::loginMessage(2, 0, "八戒"));
    const auto otherSays = [&](const char* text) {
        Clock::advance(11);
        other.send(chat::worldMessageOf(2, 0, text));
        ASSERT_TRUE(other.await(NetSocketData::received, text));
    };
    otherSays("早");
    logIn(server, 7);
    ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
    control.sendWorldMsgReq("一");
    ASSERT_TRUE(Boxes::until([&] { return lines().size() == 1; })) << "what was said before he came isn't his";
    otherSays("二");
    ASSERT_TRUE(Boxes::until([&] { return lines().size() == 2; }));

    // Nobody listens where he tries to come back. He speaks all the same, and so do others.
    control.setSocketip("127.0.0.1", RawServer().port);
    control.connectNet();
    waitAMoment();
    otherSays("三");
    control.sendWorldMsgReq("一");  // the same words again
    Clock::advance(11);
    control.sendWorldMsgReq("四");
    waitAMoment();
    for (int i = 0; i < 2; ++i) {
        logIn(server, 7);
        ASSERT_TRUE(Boxes::until([&] { return lines().size() == 4; }));
        EXPECT_EQ(heard(), "一 二 三 一 ");
    }
    Clock::advance(11);  // the server takes no two at once
    ASSERT_TRUE(Boxes::until([&] { return lines().size() == 5; }));
    otherSays("五");
    ASSERT_TRUE(Boxes::until([&] { return lines().size() > 5; }));
    EXPECT_EQ(heard(), "一 二 三 一 四 五 ");
}

TEST_F(ChannelTest, KeepsTheConnectionAliveWithHeartbeats) {
    ChatServer server;
    std::atomic<int> answers = 0;  // the server answers each one
    setLogHook([&](const std::string& line) {
        // An answer to the test before may still come in until this connection stands.
        if (line.find(format("disposeMsg::msg_id = %d", NetSocketData::connected)) != line.npos) answers = 0;
        answers += line.find("dealDataFromServer cmd = 0") != line.npos;
    });
    logIn(server, 7);
    EXPECT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
    EXPECT_TRUE(Boxes::until([&] { return answers == 1; })) << "the login is accepted";
    Boxes::frame(9);
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    Boxes::frame();
    EXPECT_EQ(answers, 1);
    Boxes::frame(1.1f);
    EXPECT_TRUE(Boxes::until([&] { return answers == 2; }));
    setLogHook(nullptr);
}

TEST_F(ChannelTest, SendsThePlayerBackToTheLoginAndLeavesHisOtherDeviceAlone) {
    struct Scenes : Shows<SceneKeeper> {
        int logins = 0;
        void showLoginScene() override { ++logins; }
        void clearMainMenu() override {}
        void clearSceneControl() override {}
        void startUpdate(const std::string&) override {}
    } scenes;
    util::Tool::shareTool().setUID("7");
    std::atomic<int> logins = 0;
    ChatServer server(0, [&](int user) { return ++logins, user == 7; });

    struct Case {
        int user;  // 8 is unknown there
        const char* alert;
    };
    for (const Case& one : {Case{8, "登陆失败，请重新登陆"}, Case{7, "帐号在其他地方登陆，请重新登陆"}}) {
        SCOPED_TRACE(one.alert);
        boxes->alerts.clear();
        // The connection was lost before, and is renewed now and then.
        logIn(server, 7);
        ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
        channel.pushMsg({NetSocketData::failed, {}});
        Boxes::frame();
        ASSERT_EQ(boxes->alerts.size(), 1u);
        boxes->alerts.back().ok();
        boxes->alerts.clear();

        logIn(server, one.user);
        if (one.user == 7) {
            ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
            // However often a server says it.
            for (int i = 0; i < 2000; ++i)
                channel.pushMsg({NetSocketData::received, std::string("\x08\0\0\0\1\0\2\0", 8)});
        }
        ASSERT_TRUE(Boxes::until([&] { return !boxes->alerts.empty(); }));
        EXPECT_EQ(boxes->alerts.size(), 1u);
        EXPECT_EQ(boxes->alerts.back().message, one.alert);
        EXPECT_FALSE(channel.getIsConnect());

        // The box waits for its OK.
        waitAMoment();
        const int before = logins;
        for (int i = 0; i < 3; ++i) Boxes::frame(301), waitAMoment();
        EXPECT_EQ(logins, before);
        EXPECT_FALSE(channel.getIsConnect());
    }
    EXPECT_EQ(scenes.logins, 0);
    boxes->alerts.back().ok();
    EXPECT_EQ(scenes.logins, 1);
    EXPECT_EQ(DataManager::shareDataManager().getUser()->getUserID(), 0);
    EXPECT_EQ(util::Tool::shareTool().getUID(), util::Tool::getMacAddress());
}

TEST_F(ChannelTest, LeavesTheChatWhenThePlayerLogsOut) {
    RawServer server;
    logIn(server, 7);
    server.accept();
    ASSERT_TRUE(Boxes::until([&] { return channel.getIsConnect(); }));
    EXPECT_EQ(server.read(52).substr(4), chat::loginMessage(7, 0, "悟空"));
    returntologin::all();
    EXPECT_EQ(server.read(1), "") << "the connection has ended";
    channel.pushMsg({NetSocketData::failed, {}});  // was on its way
    Boxes::frame();
    EXPECT_FALSE(channel.getIsConnect());
    EXPECT_TRUE(boxes->alerts.empty());
}

TEST_F(ChannelTest, ConnectsAgainAfterThePlayerHasBeenTold) {
    std::atomic<int> logins = 0;
    ChatServer server(0, [&](int) { return ++logins, true; });
    logIn(server, 7);
    ASSERT_TRUE(Boxes::until([&] { return logins == 1; }));
    // While he is away, one box is enough.
    for (const auto code : {NetSocketData::slow, NetSocketData::failed, NetSocketData::slow})
        channel.pushMsg({code, {}});
    Boxes::frame();
    ASSERT_EQ(boxes->alerts.size(), 1u);
    EXPECT_EQ(boxes->alerts[0].message, "联网超时，重新连接服务器");
    EXPECT_FALSE(channel.getIsConnect());
    boxes->alerts[0].ok();
    boxes->alerts.clear();
    EXPECT_TRUE(Boxes::until([&] { return logins == 2 && channel.getIsConnect(); })) << "the first try comes at once";

    channel.pushMsg({NetSocketData::failed, {}});
    Boxes::frame(298);
    ASSERT_EQ(boxes->alerts.size(), 1u);
    EXPECT_EQ(boxes->alerts[0].message, "网络不太稳定,正努力重连...");
    waitAMoment();
    EXPECT_EQ(logins, 2);
    Boxes::frame(2.1f);
    EXPECT_TRUE(Boxes::until([&] { return logins == 3 && channel.getIsConnect(); })) << "then one each 300 s";
}

}  // namespace
