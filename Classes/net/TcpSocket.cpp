/*
 * Wraps one non-blocking socket descriptor, with -1 for none. ccConnect opens one if needed and
 * starts connecting; while it answers connecting, ccIsConnected is asked again until it tells
 * connected or failed. Reads and writes come after that.
 */
#include "Classes/net/TcpSocket.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cstdint>

bool TcpSocket::init() {
    ccClose();
    _socket = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    const int yes = 1;
    // Without TCP_NODELAY small messages could be held back to be sent together.
    if (_socket >= 0 && setsockopt(_socket, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof(yes)) == 0) return true;
    ccClose();
    return false;
}

void TcpSocket::setConnectIpAndPort(const std::string& address, int port) {
    _address = address;
    _port = port;
}

TcpSocket::Status TcpSocket::ccConnect() {
    if (_socket < 0 && !init()) return failed;
    if (_address.empty() || _port == -1) return noAddress;
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(static_cast<std::uint16_t>(_port));
    if (inet_pton(AF_INET, _address.c_str(), &address.sin_addr) != 1) return failed;
    if (connect(_socket, reinterpret_cast<const sockaddr*>(&address), sizeof(address)) == 0) return connected;
    // A non-blocking connect seldom ends at once: EINPROGRESS means it is under way.
    return errno == EINPROGRESS ? connecting : failed;
}

TcpSocket::Status TcpSocket::ccIsConnected() const {
    if (_socket < 0) return failed;
    if (!is(POLLOUT)) return connecting;
    int error = 0;
    socklen_t size = sizeof(error);
    // Writable alone only says that the attempt is over; SO_ERROR tells how it ended.
    return getsockopt(_socket, SOL_SOCKET, SO_ERROR, &error, &size) == 0 && error == 0 ? connected : failed;
}

void TcpSocket::ccClose() {
    if (_socket >= 0) close(_socket);
    _socket = -1;
}

int TcpSocket::ccRead(char* bytes, std::size_t size) {
    // -1 also comes when nothing is there to read yet, as the socket doesn't block.
    return _socket < 0 ? -1 : static_cast<int>(recv(_socket, bytes, size, 0));
}

int TcpSocket::ccWrite(const char* bytes, std::size_t size) {
    // MSG_NOSIGNAL turns a write to a closed connection into an error instead of a SIGPIPE, which
    // by default ends the program.
    return _socket < 0 ? -1 : static_cast<int>(send(_socket, bytes, size, MSG_NOSIGNAL));
}

bool TcpSocket::ccIsReadable() const {
    return is(POLLIN);
}

bool TcpSocket::ccIsWriteable() const {
    return is(POLLOUT);
}

// A broken connection counts as ready: the next read or write tells.
bool TcpSocket::is(short event) const {
    // A timeout of 0 only looks and never waits.
    pollfd wanted{_socket, event, 0};
    return _socket >= 0 && poll(&wanted, 1, 0) > 0;
}
