#pragma once

#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>

#include "Classes/net/ChatMessages.h"
#include "Classes/net/NetSocketData.h"
#include "Classes/net/TcpSocket.h"

// The network thread's half of the chat connection: connects, connects again after a loss, sends and receives. It
// sleeps until a command, the server or one of its times wakes it.
class ClientNetSocket {
public:
    using Seconds = std::chrono::duration<double>;
    struct Times {
        Seconds connecting{10};  // then the player is told, while the tries go on
        Seconds silence{50};     // of the server, then the connection is given up
        Seconds heartbeat{20};   // of this side, then it sends one: in the background the main thread doesn't
        Seconds retry{0.5};      // from a loss to the next try, so that a server which starts anew is found again
    };
    using Listener = std::function<void(NetSocketData event)>;  // called on the network thread

    // The connection that the game uses; it lives until the program ends.
    static ClientNetSocket& getInstance();
    explicit ClientNetSocket(Listener listener) : ClientNetSocket(std::move(listener), Times()) {}
    ClientNetSocket(Listener listener, Times times);
    ~ClientNetSocket();
    ClientNetSocket(const ClientNetSocket&) = delete;
    ClientNetSocket& operator=(const ClientNetSocket&) = delete;

    // ---- From any thread
    void pushMsg(NetSocketData command);
    void clearData();
    void setIp(const std::string& address, int port);
    // While set, nothing is done.
    void setExitThread(bool flag);
    // Ends start().
    void stop();

    // ---- The thread's body
    void start();

private:
    enum Status { none = -1 };  // beside TcpSocket's
    using Clock = std::chrono::steady_clock;

    void wait();
    void countTime();
    void updateDealWithMsg();
    void checkServerStatus();
    void readServerDataMsg();
    void wake();

    void connectNet();
    void reConnectNet();
    void disconnectNet();
    void hasConnected();
    void hasFailed();
    bool sendMsgToServer(const std::string& message);
    bool write(const std::string& message);
    bool writeRest();
    void connectStatus(NetSocketData::Code code) { _listener({code, {}}); }

    const Listener _listener;
    const Times _times;
    int _wake = -1;
    std::atomic<bool> _exit = false;
    std::atomic<bool> _over = false;

    std::mutex _lock;  // for the next four
    std::deque<NetSocketData> _commands;
    unsigned _clearings = 0;
    std::string _address;
    int _port = -1;

    // The network thread's own.
    std::unique_ptr<TcpSocket> _socket;
    int _status = none;
    int _reconnects = 0;  // since the last connection
    std::string _unsent;  // the rest of a message that the network took in part
    chat::FrameReader _frames;
    Clock::time_point _now = Clock::now();
    Seconds _retryIn{0};     // above 0 while a try is due
    Seconds _connecting{0};  // goes on counting in the next connection
    Seconds _silence{0};
    Seconds _sinceSent{0};
};
