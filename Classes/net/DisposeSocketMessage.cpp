/*
 * Handles the chat connection's events on the main thread, although they are pushed on the network
 * thread. pushMsg only puts an event into a locked queue; update empties that queue each frame,
 * and disposeMsg chooses between login, alerts and chat data. The player's own lines wait in
 * _unheard until the server sends them back; after a new login those still missing move to
 * _toRepeat and are said again one by one. Only the queue has a lock, so everything else must stay
 * on the main thread. Nothing is handled before startSession, which schedules update.
 */
#include "Classes/net/DisposeSocketMessage.h"

#include <algorithm>

#include "Classes/data/DataManager.h"
#include "Classes/net/ChatMessages.h"
#include "Classes/net/NetScreens.h"
#include "Classes/net/NetSocketControl.h"
#include "Classes/net/ReturnToLogin.h"
#include "Classes/util/Filter.h"
#include "Classes/util/Tool.h"
#include "engine/base/Log.h"
#include "engine/base/Notices.h"
#include "engine/scene/Stage.h"

using namespace engine;

namespace {

// Does nothing while there is no control, so callers needn't check for one.
void withSocket(void (NetSocketControl::*what)()) {
    if (auto* control = NetSocketControl::getInstance()) (control->*what)();
}

}  // namespace

DisposeSocketMessage& DisposeSocketMessage::getInstance() {
    // Never destroyed: the network thread runs to the program's end.
    static auto& instance = *new Ref<DisposeSocketMessage>(make<DisposeSocketMessage>());
    return *instance;
}

void DisposeSocketMessage::startSession() {
    if (std::exchange(_hasSession, true)) return;
    Stage::get().scheduler().schedule({this, &DisposeSocketMessage::update});
    // Events that were queued before the session began are dropped, or its first update would act
    // on them.
    const std::lock_guard lock(_lock);
    _events.clear();
}

void DisposeSocketMessage::endSession() {
    _hasSession = _isConnect = _isAccepted = false;
    _unheard.clear();
    _toRepeat.clear();
    // Stops update and also the repeated netReconnect that netFailCallBack1 may have scheduled.
    Stage::get().scheduler().unscheduleAll(this);
}

void DisposeSocketMessage::leaveChat() {
    if (_hasSession) withSocket(&NetSocketControl::disconnenctNet);
}

void DisposeSocketMessage::pushMsg(NetSocketData event) {
    const std::lock_guard lock(_lock);
    _events.push_back(std::move(event));
}

// The lock is held only while one event is taken out, so the network thread can push others while
// this one is handled.
bool DisposeSocketMessage::popNetSocketData(NetSocketData& event) {
    const std::lock_guard lock(_lock);
    if (_events.empty()) return false;
    event = std::move(_events.front());
    _events.pop_front();
    return true;
}

void DisposeSocketMessage::update(float seconds) {
    if (_isConnect && (_heartbeatTime += seconds) > heartbeatSeconds) {
        withSocket(&NetSocketControl::sendHeartPakage);
        _heartbeatTime = 0;
    }
    // The session is checked again for each event: if it ends during the loop, the rest is taken
    // out without effect.
    for (NetSocketData event; popNetSocketData(event);)
        if (_hasSession) disposeMsg(event);
    // At most one line for each frame, and only when restLeft() is down to 0.
    if (_isAccepted && !_toRepeat.empty() && NetSocketControl::getInstance()->restLeft() == 0) sayNext();
}

void DisposeSocketMessage::disposeMsg(const NetSocketData& event) {
    log("DisposeSocketMessage::disposeMsg::msg_id = %d", event.code);
    switch (event.code) {
        case NetSocketData::failed:
            log("DisposeSocketMessage::disposeMsg:: 联网失败");
            netConnectFail();
            break;
        case NetSocketData::connected:
            // A new connection isn't logged in yet. Until the server accepts the login, expectLine
            // answers false and update repeats no line.
            _isAccepted = false;
            withSocket(&NetSocketControl::sendLoginServer);
            _isConnect = true;
            break;
        case NetSocketData::slow:
            netConnectTimeOut();
            break;
        case NetSocketData::received:
            dealDataFromServer(event.message);
            break;
        case NetSocketData::none:
        case NetSocketData::connect:
        case NetSocketData::disconnect:
        case NetSocketData::send:
            break;
    }
}

void DisposeSocketMessage::dealDataFromServer(std::string_view message) {
    const auto header = MessageBaseHeader::read(message);
    if (!header) return;
    log("DisposeSocketMessage::dealDataFromServer cmd = %d", header->cmd);
    // The server's heartbeat puts off our own: if it comes 7 seconds into the count, ours is due
    // after 17 seconds instead of 10.
    if (header->cmd == chat::heartbeat) _heartbeatTime = 0;
    if (header->cmd == chat::login) dealWithLogionMsg(header->business);
    if (header->cmd == chat::world && header->business == chat::worldMessage) dealWithOtherMsg(message);
}

void DisposeSocketMessage::dealWithLogionMsg(int business) {
    log("msg->business::%d", business);
    if (business == chat::loginAccepted) {
        withSocket(&NetSocketControl::sendHeartPakage);
        sayAgain();
    }
    if (business == chat::loggedInElsewhere) accountLoginInOtherDevice();
    if (business == chat::loginRefused) {
        loginFail();
        withSocket(&NetSocketControl::disconnenctNet);
    }
}

bool DisposeSocketMessage::expectLine(const std::string& text) {
    // The line is noted in either case; the result only tells the caller whether the server would
    // take it now.
    _unheard.push_back(text);
    return _isAccepted;
}

// The server has told what the player had missed, and his own lines weren't among it. It takes one at a time.
void DisposeSocketMessage::sayAgain() {
    _isAccepted = true;
    // Unheard lines go before those still left from an earlier repetition: with A and B unheard
    // and C left, the order is A, B, C. A goes out at once, the others from update.
    _toRepeat.insert(_toRepeat.begin(), _unheard.begin(), _unheard.end());
    _unheard.clear();
    if (!_toRepeat.empty()) sayNext();
}

void DisposeSocketMessage::sayNext() {
    const std::string line = std::move(_toRepeat.front());
    _toRepeat.pop_front();
    if (auto* control = NetSocketControl::getInstance()) control->sendWorldMsgReq(line);
}

// Lines come back in their order: what was said before this one never will.
void DisposeSocketMessage::hasHeard(const std::string& ownLine) {
    const auto heard = std::find(_unheard.begin(), _unheard.end(), ownLine);
    // With A, B, C unheard and B coming back, A and B are removed and C stays. Of two equal lines
    // the first is found, so the second still waits.
    if (heard != _unheard.end()) _unheard.erase(_unheard.begin(), heard + 1);
}

// After a break the server repeats what was said, as far as it can't know that it was heard.
void DisposeSocketMessage::dealWithOtherMsg(std::string_view message) {
    auto received = chat::WorldLine::read(message);
    if (!received) return;
    // hasHeard needs the text as it came, since censoring may change it and it would then no
    // longer match the line in _unheard.
    const std::string text = received->text;
    util::Filter::shared().censor(received->text);
    // The list holds censored texts, so the comparison works only after censor() has run on the
    // new one.
    const auto isSame = [&](const Ref<gameobject::TalkMessage>& known) {
        return known->getTime() == received->time && known->getSrcUserId() == received->userId &&
               known->getMsg() == received->text;
    };
    const auto& lines = player().msgList;
    if (std::any_of(lines.begin(), lines.end(), isSame)) return;
    if (int(received->userId) == player().getUserID()) hasHeard(text);

    const auto line = gameobject::TalkMessage::create();
    line->setMsg(received->text);
    line->setSrcUserId(received->userId);
    line->setSrcVipLv(received->vipLevel);
    line->setTime(received->time);
    line->setSrcName(received->name);
    // The line must be in the list before the notice is posted, so that listeners find it there.
    player().pushMsg(line);
    log("length::%zu, time::%s", received->text.size(), util::Tool::longToTime(received->time).c_str());
    Notices::center().post("world_msg");
}

void DisposeSocketMessage::tell(const char* text, void (DisposeSocketMessage::*ok)()) {
    // Stops the heartbeat in update until the next connected event.
    _isConnect = false;
    showAlert("", text, {this, ok});
}

// One box at a time: while the player is away, a dead network has news every few seconds.
void DisposeSocketMessage::tellOfTrouble(const char* text) {
    _isConnect = false;
    if (_troubleBox) return;
    // The alert's handler holds this object and _troubleBox only watches it. When the box drops
    // its handler, the object dies and the next trouble may open a box again.
    const auto box = make<Object>();
    _troubleBox = box.get();
    showAlert("", text, {this, [this, box] { netFailCallBack1(); }});
}

void DisposeSocketMessage::netConnectFail() {
    tellOfTrouble("网络不太稳定,正努力重连...");
}

void DisposeSocketMessage::netConnectTimeOut() {
    tellOfTrouble("联网超时，重新连接服务器");
}

void DisposeSocketMessage::loginFail() {
    tell("登陆失败，请重新登陆", &DisposeSocketMessage::netFailCallBack);
}

void DisposeSocketMessage::accountLoginInOtherDevice() {
    withSocket(&NetSocketControl::disconnenctNet);
    tell("帐号在其他地方登陆，请重新登陆", &DisposeSocketMessage::netFailCallBack);
}

void DisposeSocketMessage::netFailCallBack() {
    returntologin::playerOnly();
}

// Connects anew at once, and from then on as long as the session lasts, also on a healthy connection.
void DisposeSocketMessage::netFailCallBack1() {
    // The session may have ended while the box stood open; then nothing is connected any more.
    if (!_hasSession) return;
    netReconnect();
    Stage::get().scheduler().schedule({this, &DisposeSocketMessage::netReconnect}, reconnectSeconds);
}

void DisposeSocketMessage::netReconnect() {
    withSocket(&NetSocketControl::connectNet);
}
