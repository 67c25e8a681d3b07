#include "engine/base/Process.h"

#include <openssl/crypto.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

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

#ifdef __SANITIZE_ADDRESS__
static bool leakCheckSkipped = false;

extern "C" int __lsan_is_turned_off() {
    return leakCheckSkipped;
}
// What system libraries keep until the process ends is no leak of ours.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libSDL2\n";
}
extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}
#endif

namespace engine {

void endProcess(int status) {
    std::fflush(nullptr);
#ifdef __SANITIZE_ADDRESS__
    __lsan_do_leak_check();
#endif
    _exit(status);
}

void skipLeakCheck() {
#ifdef __SANITIZE_ADDRESS__
    leakCheckSkipped = true;
#endif
}

}  // namespace engine
