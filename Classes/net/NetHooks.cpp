/*
 * Creates the program's one set of hooks at first use and never destroys it.
 */
#include "Classes/net/NetHooks.h"

NetHooks& NetHooks::shareHooks() {
    static auto& hooks = *new NetHooks;
    return hooks;
}
