#include "engine/base/Process.h"

#include <openssl/crypto.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

namespace {

bool start() {
    // A peer that hangs up is an error of one write, not the program's end. A Java VM has seen to that itself.
    struct sigaction known;
    if (sigaction(SIGPIPE, nullptr, &known) == 0 && known.sa_handler == SIG_DFL) std::signal(SIGPIPE, SIG_IGN);
    // The library would tear itself down while detached threads still talk through it.
    return OPENSSL_init_crypto(OPENSSL_INIT_NO_ATEXIT, nullptr) == 1;
}

}  // namespace

// engine/CMakeLists.txt asks for this name, so that every program that links the engine has this file and its start.
extern "C" const bool engine_process_started = start();

namespace engine {

void endProcess(int status) {
    std::fflush(nullptr);
    _exit(status);
}

}  // namespace engine
