#include "engine/base/Process.h"

#include <openssl/crypto.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

// engine/CMakeLists.txt asks for this name, so that every program that links the engine has this file and its start.
extern "C" const bool engine_process_started = [] {
    // A peer that hangs up is an error of one write, not the program's end.
    std::signal(SIGPIPE, SIG_IGN);
    // The library would tear itself down while detached threads still talk through it.
    OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr);
    return true;
}();

namespace engine {

void endProcess(int status) {
    std::fflush(nullptr);
    _exit(status);
}

}  // namespace engine
