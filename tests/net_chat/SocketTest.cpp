#include <gtest/gtest.h>

#include "tests/net_chat/ChatClient.h"
#include "tests/net_chat/ChatServer.h"

using namespace std::chrono_literals;

namespace {

std::string framed(const std::string& message) {
    const auto length = std::int32_t(message.size());
    return std::string(reinterpret_cast<const char*>(&length), 4) + message;
}

TEST(ClientNetSocket, LetsTwoPlayersTalkThroughARestartOfTheServer) {
    auto server = std::make_unique<ChatServer>();
    const int port = server->port;
    const ClientNetSocket::Times patient{.retry = 0.3s};  // the server needs a moment to come back
    ChatClient first(patient), second(patient);
    const auto logIn = [](ChatClient& client, int user, const char* name) {
        ASSERT_TRUE(client.await(NetSocketData::connected));
        client.send(chat::loginMessage(user, 1, name));
        ASSERT_TRUE(client.await(NetSocketData::received, "\x01"));
    };
    first.connect(port);
    second.connect(port);
    for (int round = 0; round < 2; ++round) {
        logIn(first, 1, "悟空");
        logIn(second, 2, "八戒");
        first.send(chat::worldMessageOf(1, 1, "师父在哪"));
        for (ChatClient* client : {&first, &second}) {
            const auto message = client->await(NetSocketData::received, "师父在哪");
            ASSERT_TRUE(message);
            EXPECT_EQ(chat::WorldLine::read(*message)->name, "悟空");
            EXPECT_EQ(chat::WorldLine::read(*message)->userId, 1u);
        }
        if (round == 1) break;
        server = nullptr;
        server = std::make_unique<ChatServer>(port);
    }
    ChatClient otherDevice;
    otherDevice.connect(port);
    logIn(otherDevice, 2, "八戒");
    const std::string loggedInElsewhere("\x08\0\0\0\1\0\2\0", 8);
    EXPECT_TRUE(second.await(NetSocketData::received, loggedInElsewhere));
}

TEST(ClientNetSocket, ReadsWhateverPiecesAServerSends) {
    RawServer server;
    ChatClient client;
    client.connect(server.port);
    server.accept();
    ASSERT_TRUE(client.await(NetSocketData::connected));
    const std::string beat = framed(chat::heartbeatMessage());
    for (const char byte : beat + beat) {
        server.write({&byte, 1});
        std::this_thread::sleep_for(1ms);
    }
    EXPECT_TRUE(client.await(NetSocketData::received));
    EXPECT_TRUE(client.await(NetSocketData::received));

    // Half a frame, and the server is gone: its next life begins with a whole one.
    server.write(beat.substr(0, 7));
    server.hangUp();
    server.accept();
    ASSERT_TRUE(client.await(NetSocketData::connected));
    server.write(beat);
    EXPECT_TRUE(client.await(NetSocketData::received));

    // A frame that claims to be endless ends the connection.
    server.write("\xff\xff\xff\x7f");
    EXPECT_EQ(server.read(1), "");
    server.hangUp();
    server.accept();
    EXPECT_TRUE(client.await(NetSocketData::connected));
}

TEST(ClientNetSocket, FinishesAMessageThatWentInPart) {
    RawServer server;
    ChatClient client;
    client.connect(server.port);
    server.accept();
    ASSERT_TRUE(client.await(NetSocketData::connected));
    // More than the system keeps for a server that doesn't read.
    const std::string line = chat::heartbeatMessage() + std::string(5000000, 'x');
    constexpr int count = 4;
    for (int i = 0; i < count; ++i) client.send(line);
    std::this_thread::sleep_for(50ms);
    for (int i = 0; i < count; ++i) ASSERT_TRUE(server.read(line.size() + 4) == framed(line)) << i;
}

TEST(ClientNetSocket, GivesUpInTimeAndOnlyThen) {
    // Nobody listens there any more: one report after seven tries.
    const int closedPort = RawServer().port;
    ChatClient refused;
    refused.connect(closedPort);
    EXPECT_TRUE(refused.await(NetSocketData::failed));
    std::this_thread::sleep_for(50ms);
    EXPECT_EQ(refused.waiting(), 0u);
    refused.connect(0, "localhost");  // names aren't looked up
    EXPECT_TRUE(refused.await(NetSocketData::failed));

    RawServer silent;
    ChatClient client({.connecting = 10s, .silence = 1s, .heartbeat = 0.05s, .retry = 0.01s});
    client.connect(silent.port);
    silent.accept();
    ASSERT_TRUE(client.await(NetSocketData::connected));
    EXPECT_EQ(silent.read(12), framed(chat::heartbeatMessage()));
    EXPECT_EQ(silent.read(12), framed(chat::heartbeatMessage()));
    EXPECT_TRUE(client.await(NetSocketData::failed));
}

// A game in the background has no main thread that would say anything.
TEST(ClientNetSocket, StaysInTheChatByItself) {
    const ClientNetSocket::Times times;
    EXPECT_LT(times.heartbeat * 2, times.silence) << "one answer may get lost";
    ChatServer server;
    ChatClient client({.connecting = 10s, .silence = 1s, .heartbeat = 0.2s, .retry = 0.01s});
    client.connect(server.port);
    ASSERT_TRUE(client.await(NetSocketData::connected));
    std::this_thread::sleep_for(2s);
    const std::lock_guard guard(client.lock);
    for (const NetSocketData& event : client.events) EXPECT_EQ(event.code, NetSocketData::received);
    EXPECT_GE(client.events.size(), 2u);
}

TEST(ClientNetSocket, TellsOfASlowConnectionAndWaitsOn) {
    // A door whose queue is full takes nobody in.
    const int door = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    ASSERT_EQ(bind(door, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(door, 0), 0);
    ASSERT_EQ(getsockname(door, reinterpret_cast<sockaddr*>(&address), &size), 0);
    std::vector<int> queue;
    for (int i = 0; i < 4; ++i) {
        queue.push_back(socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0));
        connect(queue.back(), reinterpret_cast<sockaddr*>(&address), size);
    }
    ChatClient client({.connecting = 0.05s, .silence = 50s, .heartbeat = 200s, .retry = 0.01s});
    client.connect(ntohs(address.sin_port));
    EXPECT_TRUE(client.await(NetSocketData::slow));
    EXPECT_TRUE(client.await(NetSocketData::slow));
    for (const int one : queue) close(one);
    close(door);
}

TEST(ClientNetSocket, SleepsWhileNothingHappens) {
    ChatServer server;
    ChatClient client;
    client.connect(server.port);
    ASSERT_TRUE(client.await(NetSocketData::connected));
    std::this_thread::sleep_for(20ms);
    const std::clock_t before = std::clock();
    std::this_thread::sleep_for(200ms);
    EXPECT_LT(double(std::clock() - before) / CLOCKS_PER_SEC, 0.05);
}

}  // namespace
