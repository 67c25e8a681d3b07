#pragma once

#include <cstddef>
#include <string>

// One TCP connection over IPv4 that never blocks. It knows nothing of messages.
class TcpSocket {
public:
    enum Status { noAddress = 0, connected = 1, connecting = 2, failed = 4 };

    TcpSocket() = default;
    TcpSocket(const TcpSocket&) = delete;
    TcpSocket& operator=(const TcpSocket&) = delete;
    ~TcpSocket() { ccClose(); }

    bool init();
    // The address is a dotted one: names aren't looked up.
    void setConnectIpAndPort(const std::string& address, int port);
    Status ccConnect();
    // Whether a connection under way has come about.
    Status ccIsConnected() const;
    void ccClose();

    // How many bytes went; 0 at the end of the stream, -1 for an error.
    int ccRead(char* bytes, std::size_t size);
    int ccWrite(const char* bytes, std::size_t size);
    bool ccIsReadable() const;
    bool ccIsWriteable() const;

    // To wait for it together with others; -1 when there is none.
    int descriptor() const { return _socket; }

private:
    bool is(short event) const;

    int _socket = -1;
    std::string _address;
    int _port = -1;
};
