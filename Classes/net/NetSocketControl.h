#pragma once

#include <string>

class ClientNetSocket;
struct NetSocketData;

// The main thread's end of the chat connection: presence and world chat. What comes back is DisposeSocketMessage's.
class NetSocketControl {
public:
    // Starts the network thread on first use; null when that fails.
    static NetSocketControl* getInstance();

    // The address is a dotted IPv4 one.
    void setSocketip(const std::string& address, int port);
    // Connects anew; what still waited to be sent is dropped.
    void connectNet();
    // For good: nobody connects again but by connectNet.
    void disconnenctNet();
    // While set, the network thread does nothing.
    void endThread(bool flag);

    void sendLoginServer();
    void sendHeartPakage();
    // Cut to 127 bytes, at a character's end. The line shows when the server sends it back; one that a broken
    // connection has swallowed is said again in the next.
    void sendWorldMsgReq(const std::string& text);
    // The seconds until the player may speak again.
    int restLeft() const;

    void sendToClientSocket(NetSocketData command);
    void sendMsgToServer(std::string message);

private:
    bool init();
    static void startMain(ClientNetSocket* socket);

    ClientNetSocket* _socket = nullptr;
    std::int64_t _spokenAt = 0;
};
