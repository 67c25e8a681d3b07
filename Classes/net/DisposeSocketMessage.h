#pragma once

#include <deque>
#include <mutex>
#include <string>
#include <string_view>

#include "Classes/net/NetSocketData.h"
#include "engine/base/Ref.h"

// Does on the main thread what the chat connection's events ask for: alerts, the heartbeat, new lines of the world
// chat. Each new line stands in the user's list and is announced by the notice "world_msg".
class DisposeSocketMessage : public engine::Object {
public:
    static constexpr float heartbeatSeconds = 10;
    static constexpr float reconnectSeconds = 300;

    static DisposeSocketMessage& getInstance();

    // Logged in to the chat server, as far as the client knows.
    bool getIsConnect() const { return _isConnect; }

    // The session lasts from the first connectNet until the player leaves or is sent away. What the connection tells
    // outside of one is dropped.
    void startSession();
    void endSession();
    // Ends the connection too, if there is one.
    void leaveChat();

    // The player has said this, and waits until it comes back. False while nobody would hear it: it goes out with the
    // next login.
    bool expectLine(const std::string& text);

    // From any thread; handled in the next frame.
    void pushMsg(NetSocketData event);
    void update(float seconds);

private:
    bool popNetSocketData(NetSocketData& event);
    void disposeMsg(const NetSocketData& event);
    void dealDataFromServer(std::string_view message);
    void dealWithLogionMsg(int business);
    void dealWithOtherMsg(std::string_view message);
    void sayAgain();
    void sayNext();
    void hasHeard(const std::string& ownLine);
    void tell(const char* text, void (DisposeSocketMessage::*ok)());
    void tellOfTrouble(const char* text);
    void netConnectFail();
    void netConnectTimeOut();
    void loginFail();
    void accountLoginInOtherDevice();
    void netFailCallBack();
    void netFailCallBack1();
    void netReconnect();

    std::mutex _lock;
    std::deque<NetSocketData> _events;
    float _heartbeatTime = 0;
    bool _isConnect = false;
    bool _isAccepted = false;          // by the server, in this connection
    std::deque<std::string> _unheard;  // own lines that haven't come back
    std::deque<std::string> _toRepeat;
    bool _hasSession = false;
    engine::Weak<Object> _troubleBox;  // lives as long as the box that tells of a lost connection
};
