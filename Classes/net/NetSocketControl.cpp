/*
 * Lets the main thread steer the chat connection without touching the network itself. Login,
 * heartbeat and world chat requests become messages, which sendMsgToServer wraps into send
 * commands and sendToClientSocket pushes to the one ClientNetSocket. A detached thread, begun by
 * init, runs that socket's start.
 */
#include "Classes/net/NetSocketControl.h"

#include <memory>
#include <system_error>
#include <thread>

#include "Classes/data/DataManager.h"
#include "Classes/net/ClientNetSocket.h"
#include "Classes/net/DisposeSocketMessage.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Utf8.h"

NetSocketControl* NetSocketControl::getInstance() {
    static std::unique_ptr<NetSocketControl> instance;
    if (!instance) {
        auto made = std::make_unique<NetSocketControl>();
        // After a failed init the pointer stays null, so the next call tries again.
        if (made->init()) instance = std::move(made);
    }
    return instance.get();
}

// All that the thread reaches is made before it starts.
bool NetSocketControl::init() {
    DisposeSocketMessage::getInstance();
    _socket = &ClientNetSocket::getInstance();
    try {
        // std::thread throws when the system can't give another thread. Being detached, it is
        // never joined.
        std::thread(startMain, _socket).detach();
        return true;
    } catch (const std::system_error& error) {
        engine::log("The chat has no thread: %s", error.what());
        return false;
    }
}

void NetSocketControl::startMain(ClientNetSocket* socket) {
    socket->start();
}

void NetSocketControl::setSocketip(const std::string& address, int port) {
    _socket->setIp(address, port);
}

void NetSocketControl::connectNet() {
    DisposeSocketMessage::getInstance().startSession();
    // Clearing comes before the push, or it would drop the connect command itself along with the
    // old ones.
    _socket->clearData();
    sendToClientSocket({NetSocketData::connect, {}});
}

void NetSocketControl::disconnenctNet() {
    DisposeSocketMessage::getInstance().endSession();
    _socket->clearData();
    sendToClientSocket({NetSocketData::disconnect, {}});
}

void NetSocketControl::endThread(bool flag) {
    _socket->setExitThread(flag);
}

void NetSocketControl::sendLoginServer() {
    const gameobject::User& user = player();
    if (user.getUserID() == 0) return;  // nobody to log in
    sendMsgToServer(chat::loginMessage(user.getUserID(), user.getVipLevel(), user.getNickname()));
}

void NetSocketControl::sendHeartPakage() {
    sendMsgToServer(chat::heartbeatMessage());
}

void NetSocketControl::sendWorldMsgReq(const std::string& text) {
    const gameobject::User& user = player();
    // The cut comes first, so that the line expected back is the same as the one sent.
    const std::string line(engine::cutAtCharacter(text, chat::longestLine));
    _spokenAt = engine::Clock::now();
    if (DisposeSocketMessage::getInstance().expectLine(line))
        sendMsgToServer(chat::worldMessageOf(user.getUserID(), user.getVipLevel(), line));
}

int NetSocketControl::restLeft() const {
    constexpr std::int64_t rest = 11;
    const std::int64_t passed = engine::Clock::now() - _spokenAt;
    return passed >= 0 && passed < rest ? int(rest - passed) : 0;
}

void NetSocketControl::sendToClientSocket(NetSocketData command) {
    _socket->pushMsg(std::move(command));
}

void NetSocketControl::sendMsgToServer(std::string message) {
    sendToClientSocket({NetSocketData::send, std::move(message)});
}
