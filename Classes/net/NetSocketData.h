#pragma once

#include <string>

// A command to the network thread, or an event from it.
struct NetSocketData {
    enum Code {
        none = -100,
        connect = 1000,
        disconnect = 1001,
        send = 1002,
        failed = 2000,  // connection failed or lost; no more tries
        connected = 2001,
        slow = 2002,  // connecting takes long, but goes on
        received = 2003,
    };
    Code code = none;
    std::string message;  // what is to be sent, or has come: header and body
};
