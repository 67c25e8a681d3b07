/*
 * Runs the client's controllers against a local game server and chat server under a clock that
 * stands still. A test sends a command through ask, which returns when the reply has been applied,
 * and then looks at the player or at what the screens were told. Errors, refreshes and scene
 * changes are collected in members. The client's singletons outlive a test, so the destructor
 * disconnects, logs out and lets the clock go.
 */
#pragma once

#include <gtest/gtest.h>

#include <atomic>

#include "Classes/control/LoginControl.h"
#include "Classes/control/Screens.h"
#include "Classes/control/UserControl.h"
#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/PlayerScreens.h"
#include "Classes/net/DisposeSocketMessage.h"
#include "Classes/net/NetClient.h"
#include "Classes/net/NetSocketControl.h"
#include "Classes/net/ReturnToLogin.h"
#include "Classes/util/Tool.h"
#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Json.h"
#include "engine/base/Settings.h"
#include "engine/platform/ChannelSdk.h"
#include "tests/net_chat/ChatServer.h"
#include "tests/net_http/Boxes.h"
#include "tests/net_http/HttpServer.h"

// The game without its screens, with the sample server behind it. What the screens would be told stands in "seen".
struct Game : testing::Test, Shows<ErrorBox>, Shows<PlayerBar> {
    static constexpr double now = 1766629800;  // 2025-12-25, 10:30 in Shanghai

    struct Scenes : Shows<control::SceneSwitcher> {
        std::string& seen;
        explicit Scenes(std::string& seen) : seen(seen) {}
        void startFirstBattle(const std::string& fight) override { seen += fight.empty() ? "nothing " : "battle "; }
        void openHome() override { seen += "home "; }
    };
    struct Nickname : Shows<control::NicknameScreen> {
        std::string& seen;
        explicit Nickname(std::string& seen) : seen(seen) {}
        void showCreated() override { seen += "created "; }
    };

    // The chat port must be known before the server starts, because logins are answered with it.
    // Members are built before this body runs, so chat.port is already set.
    Game() {
        engine::Files::setSearchFolders({SOURCE_DIR "/assets/"});
        engine::Clock::hold(now);
        GameProxy::clearCalls();
        server.game.chatPort = chat.port;
        server.start();
        NetClient::shareNetClient().setRequest(server.url + "/server.php");
    }
    // The body runs before the members are destroyed, so both servers still exist while the client
    // disconnects.
    ~Game() override {
        NetSocketControl::getInstance()->disconnenctNet();
        returntologin::all();
        engine::Clock::release();
    }

    void showError(const std::string& text) override { errors.push_back(text); }
    void refresh() override { ++refreshed; }
    bool addNotice(const std::string&) override { return false; }

    // Sends it as a screen does, and waits until the reply is applied.
    template <class Controller>
    static void ask(Controller& controller, const char* command, const std::string& parameters = "{}") {
        Json::Value request;
        request["c"] = util::Tool::shareTool().getUID();
        request["m"] = command;
        request["p"] = *engine::json::parse(parameters);
        controller.sendLayerData(nullptr, request);
        EXPECT_TRUE(Boxes::answered()) << command;
    }
    void logIn(const std::string& account) {
        // Forgets the previous arrival, so that isInChat waits for the one that follows this
        // login.
        cameToChat = 0;
        ask(control::LoginControl::shareLoginControl(), "user.login",
            R"({"token":"","channelId":"","productCode":"","userId":")" + account + "\"}");
    }
    static void takeName(const std::string& name) {
        ask(control::LoginControl::shareLoginControl(), "user.reg",
            R"({"hero_id":1,"channelId":"","nickname":")" + name + "\"}");
    }
    // Under his present id, and not the one before.
    bool isInChat() const {
        // Both sides have to agree: the chat server has seen this id, and the client counts itself
        // as connected.
        return Boxes::until([this] {
            return cameToChat == player().getUserID() && DisposeSocketMessage::getInstance().getIsConnect();
        });
    }
    // A player who has been home before.
    void play(const std::string& account, const std::string& name) {
        logIn(account);
        // Listens just for the naming, so "created " is noted in seen and a later naming goes
        // unheard.
        Nickname screen(seen);
        takeName(name);
    }

    HttpServer server;
    // The chat server's callback writes it while a test polls it, hence atomic. It and server
    // stand before chat because the callback uses both, and members are destroyed in reverse
    // order.
    std::atomic<int> cameToChat = 0;
    ChatServer chat{0, [this](int user) {
                        cameToChat = user;
                        return server.game.knows(user);
                    }};
    engine::Ref<Boxes> boxes = engine::make<Boxes>();
    std::vector<std::string> errors;
    int refreshed = 0;
    std::string seen;
    // Optional, so that a test can reset it and go on with nobody listening. It refers to seen and
    // has to stand after it.
    std::optional<Scenes> scenes{seen};
};
