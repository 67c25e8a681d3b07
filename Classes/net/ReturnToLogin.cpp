#include "Classes/net/ReturnToLogin.h"

#include "Classes/data/DataManager.h"
#include "Classes/net/NetHooks.h"
#include "Classes/util/Tool.h"

namespace returntologin {

namespace {

void forgetPlayer() {
    DataManager::clearData();
    util::Tool::clearInstance();
}

}  // namespace

// The new scene is there before the singletons of the old ones go.
void all() {
    const NetHooks& hooks = NetHooks::shareHooks();
    hooks.showLoginScene();
    hooks.clearMainMenu();
    hooks.clearSceneControl();
    forgetPlayer();
}

void playerOnly() {
    NetHooks::shareHooks().showLoginScene();
    forgetPlayer();
}

}  // namespace returntologin
