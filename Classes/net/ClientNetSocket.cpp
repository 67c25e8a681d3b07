/*
 * Keeps the chat connection alive in a loop that runs until stop is called. Each turn checks a
 * pending connection, reads, carries out at most one command, sleeps in poll and then adds the
 * time that passed to its timers. Other threads reach the loop through the command queue, the
 * address and two flags; a lock guards queue and address, and an event descriptor ends the sleep.
 * Results go to the listener from the loop's own thread. Lost connections are retried by a timer,
 * with one counter for all attempts.
 */
#include "Classes/net/ClientNetSocket.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "Classes/net/DisposeSocketMessage.h"

namespace {

// Tries after the first one, before the player is told.
constexpr int triesToConnect = 6;
// Held against the same counter as the limit above, so attempts of both kinds add up until a
// connection succeeds.
constexpr int triesWhileSending = 11;

bool isLine(const NetSocketData& command) {
    const auto header = MessageBaseHeader::read(command.message);
    return command.code == NetSocketData::send && header && header->cmd == chat::world;
}

}  // namespace

ClientNetSocket& ClientNetSocket::getInstance() {
    // Never destroyed: its thread runs to the program's end.
    static auto& instance = *new ClientNetSocket(
        [](NetSocketData event) { DisposeSocketMessage::getInstance().pushMsg(std::move(event)); });
    return instance;
}

// The descriptor doesn't block, so wait can read it even when poll ended by its time limit and
// nobody has woken the thread.
ClientNetSocket::ClientNetSocket(Listener listener, Times times)
    : _listener(std::move(listener)), _times(times), _wake(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {}

ClientNetSocket::~ClientNetSocket() {
    if (_wake >= 0) close(_wake);
}

void ClientNetSocket::pushMsg(NetSocketData command) {
    {
        const std::lock_guard lock(_lock);
        _commands.push_back(std::move(command));
    }
    wake();
}

void ClientNetSocket::clearData() {
    const std::lock_guard lock(_lock);
    _commands.clear();
    // Tells updateDealWithMsg that the queue was emptied while it had a command in hand.
    ++_clearings;
}

// Takes effect with the next connectNet; a connection that already stands isn't touched.
void ClientNetSocket::setIp(const std::string& address, int port) {
    const std::lock_guard lock(_lock);
    _address = address;
    _port = port;
}

// Only pauses the work: the loop lives on, and clearing the flag resumes it. Without the wake a
// sleeping thread wouldn't notice the change.
void ClientNetSocket::setExitThread(bool flag) {
    _exit = flag;
    wake();
}

void ClientNetSocket::stop() {
    _over = true;
    wake();
}

void ClientNetSocket::wake() {
    // Several wakes before the thread reads them add up in one counter and end one sleep.
    eventfd_write(_wake, 1);
}

void ClientNetSocket::start() {
    _now = Clock::now();
    while (!_over) {
        if (!_exit) {
            checkServerStatus();
            readServerDataMsg();
            updateDealWithMsg();  // last, so that nothing goes into a connection that has ended
        }
        // The time is counted after the sleep, so that the sleep itself is included.
        wait();
        countTime();
    }
}

// Sleeps until there is something to do.
void ClientNetSocket::wait() {
    // Poll skips an entry whose descriptor is -1, so the second one may stay empty while there is
    // no socket.
    pollfd events[2] = {{_wake, POLLIN, 0}, {-1, 0, 0}};
    Seconds left = Seconds::max();
    if (!_exit) {
        bool command = false, sends = false;
        {
            const std::lock_guard lock(_lock);
            command = !_commands.empty();
            sends = command && _commands.front().code == NetSocketData::send;
        }
        if (_socket) events[1].fd = _socket->descriptor();
        if (_status == TcpSocket::connected) {
            // Room for writing is asked for only when something is to be written. A connected
            // socket nearly always has room, and poll would return at once, over and over.
            events[1].events = short(sends || !_unsent.empty() ? POLLIN | POLLOUT : POLLIN);
            left = std::min(_times.silence - _silence, _times.heartbeat - _sinceSent);
        } else if (_status == TcpSocket::connecting) {
            // A connection being set up reports its outcome by becoming writable.
            events[1].events = POLLOUT;
            left = _times.connecting - _connecting;
        } else {
            // A closed or unused socket is left out of the poll; only a planned retry limits the
            // sleep.
            events[1].fd = -1;
            if (_retryIn > Seconds(0)) left = _retryIn;
        }
        // A message waits for its connection, everything else is done at once.
        const bool waits = _status == TcpSocket::connected || _status == TcpSocket::connecting || _status == none;
        // A failed connection isn't among the waiting states: a message is then handled at once
        // and sets off a new attempt through hasFailed.
        if (command && !(sends && waits)) left = Seconds(0);
    }
    // Rounded up, so that the time is over when the thread wakes.
    const int milliseconds =
        left == Seconds::max() ? -1 : static_cast<int>(std::clamp(left.count() * 1000 + 1, 0.0, 1e6));
    // With 2.5 seconds left the limit is 2501 milliseconds, and with a time already past it is 0.
    poll(events, 2, milliseconds);
    eventfd_t count;
    // Reading sets the counter back to zero; otherwise the next poll would return immediately.
    eventfd_read(_wake, &count);
}

void ClientNetSocket::countTime() {
    const auto before = std::exchange(_now, Clock::now());
    const Seconds passed = _now - before;
    // The clock has already been moved on above, so a pause doesn't count as silence once work
    // resumes.
    if (_exit) return;
    if (_status == TcpSocket::connecting) _connecting += passed;
    if (_status == TcpSocket::connected) {
        _silence += passed;
        _sinceSent += passed;
    }
    // Zero means that no retry is planned. With 1 second left and 1.2 passed, the rest falls below
    // zero and the attempt is made.
    if (_retryIn > Seconds(0) && (_retryIn -= passed) <= Seconds(0)) connectNet();
}

void ClientNetSocket::updateDealWithMsg() {
    NetSocketData command;
    unsigned clearings = 0;
    {
        const std::lock_guard lock(_lock);
        if (_commands.empty()) return;
        // Taken out of the queue so that the lock is free while the network is busy.
        command = std::move(_commands.front());
        _commands.pop_front();
        clearings = _clearings;
    }
    if (command.code == NetSocketData::connect) connectNet();
    if (command.code == NetSocketData::disconnect) disconnectNet();
    if (command.code != NetSocketData::send) return;
    if (sendMsgToServer(command.message)) return;
    const std::lock_guard lock(_lock);
    // A message that must wait returns to the front, which keeps the order. If the queue was
    // cleared meanwhile, it is dropped with the others.
    if (clearings == _clearings) _commands.push_front(std::move(command));
}

void ClientNetSocket::checkServerStatus() {
    if (_status != TcpSocket::connecting) return;
    switch (_socket->ccIsConnected()) {
        case TcpSocket::connected:
            hasConnected();
            break;
        case TcpSocket::connecting:
            // Slowness is reported each time the limit passes, but the attempt itself goes on.
            if (_connecting < _times.connecting) break;
            _connecting = Seconds(0);
            connectStatus(NetSocketData::slow);
            break;
        case TcpSocket::noAddress:
        case TcpSocket::failed:
            if (_reconnects < triesToConnect) {
                reConnectNet();
                break;
            }
            _reconnects = 0;
            // Messages in the queue now wait until a new connect command arrives.
            _status = none;
            connectStatus(NetSocketData::failed);
            break;
    }
}

void ClientNetSocket::readServerDataMsg() {
    if (_status != TcpSocket::connected) return;
    if (!writeRest()) return hasFailed();
    if (_socket->ccIsReadable()) {
        char bytes[4096];
        const int count = _socket->ccRead(bytes, sizeof(bytes));
        // Zero bytes mean that the other side has closed. EAGAIN and EINTR only mean that nothing
        // could be read this time.
        if (count == 0 || (count < 0 && errno != EAGAIN && errno != EINTR)) return hasFailed();
        _silence = Seconds(0);
        _frames.add({bytes, static_cast<std::size_t>(std::max(count, 0))});
        while (auto message = _frames.next()) _listener({NetSocketData::received, std::move(*message)});
        // Asked after the loop, so whole messages that came before the bad frame are still
        // delivered.
        if (_frames.isBroken()) return hasFailed();
    }
    if (_silence >= _times.silence) {
        _silence = Seconds(0);
        // Silence ends the connection without planning a retry; the next message to be sent starts
        // one.
        _status = TcpSocket::failed;
        _socket->ccClose();
        connectStatus(NetSocketData::failed);
    } else if (_sinceSent >= _times.heartbeat) {
        write(chat::heartbeatMessage());
    }
}

void ClientNetSocket::connectNet() {
    _socket = std::make_unique<TcpSocket>();
    // Half a message left from the old connection, or half a frame in the reader, would put the
    // new one out of step.
    _unsent.clear();
    _frames = {};
    _retryIn = Seconds(0);
    {
        const std::lock_guard lock(_lock);
        _socket->setConnectIpAndPort(_address, _port);
    }
    _status = _socket->ccConnect();
    if (_status == TcpSocket::connected) hasConnected();
    if (_status != TcpSocket::failed) return;
    if (_reconnects < triesToConnect)
        reConnectNet();
    else
        connectStatus(NetSocketData::failed);
}

void ClientNetSocket::reConnectNet() {
    ++_reconnects;
    // Only plans the attempt; countTime makes it when the time is over.
    _status = none;
    _retryIn = _times.retry;
}

void ClientNetSocket::disconnectNet() {
    _status = none;
    // A retry still planned would otherwise undo the disconnection.
    _retryIn = Seconds(0);
    _socket = nullptr;
}

void ClientNetSocket::hasConnected() {
    _status = TcpSocket::connected;
    _reconnects = 0;
    _silence = _sinceSent = Seconds(0);
    {
        // The server knows nobody yet. Whoever waits for his line says it again after the login.
        const std::lock_guard lock(_lock);
        // Other commands, such as a login, stay in the queue. This happens before the listener
        // hears of the connection, so lines queued in answer to that aren't lost.
        std::erase_if(_commands, isLine);
    }
    connectStatus(NetSocketData::connected);
}

// The connection is lost.
void ClientNetSocket::hasFailed() {
    _status = TcpSocket::failed;
    if (_socket) _socket->ccClose();
    if (_reconnects < triesWhileSending)
        reConnectNet();
    else
        connectStatus(NetSocketData::failed);
}

// False when the message must wait.
bool ClientNetSocket::sendMsgToServer(const std::string& message) {
    if (_status == TcpSocket::connecting || _status == none) return false;
    if (_status == TcpSocket::connected) {
        // Earlier bytes must be out first. Until then the message stays in the queue, where
        // clearData can still remove it.
        if (writeRest() && (!_unsent.empty() || !_socket->ccIsWriteable())) return false;
        if (write(message)) return true;
    }
    // Read before hasFailed raises the counter. At 11 the message is given up and counts as dealt
    // with; at 10 it goes back into the queue for another try.
    const bool givenUp = _reconnects >= triesWhileSending;
    hasFailed();
    return givenUp;
}

bool ClientNetSocket::write(const std::string& message) {
    _sinceSent = Seconds(0);
    const auto length = static_cast<std::int32_t>(message.size());
    // Length and message enter the buffer together, so a heartbeat can't land in the middle of
    // another message.
    _unsent.append(reinterpret_cast<const char*>(&length), sizeof(length)).append(message);
    return writeRest();
}

bool ClientNetSocket::writeRest() {
    while (!_unsent.empty()) {
        const int count = _socket->ccWrite(_unsent.data(), _unsent.size());
        // True means that the connection still holds, not that everything is out; callers look at
        // the buffer for that. If 100 of 148 bytes were taken, the other 48 wait here for the next
        // turn.
        if (count < 0) return errno == EAGAIN || errno == EINTR;
        _unsent.erase(0, static_cast<std::size_t>(count));
    }
    return true;
}
