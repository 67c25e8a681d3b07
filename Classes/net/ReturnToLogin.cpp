#include "Classes/net/ReturnToLogin.h"

#include "Classes/data/DataManager.h"
#include "Classes/net/DisposeSocketMessage.h"
#include "Classes/net/NetClient.h"
#include "Classes/net/NetScreens.h"
#include "Classes/util/Tool.h"

namespace returntologin {

namespace {

void forgetPlayer() {
    NetClient::shareNetClient().forgetAll();
    onScreen(&MessageBoxes::closeAll);
    DisposeSocketMessage::getInstance().leaveChat();
    DataManager::clearData();
    util::Tool::clearInstance();
}

}  // namespace

// The new scene is there before the singletons of the old ones go.
void all() {
    onScreen(&SceneKeeper::showLoginScene);
    nowhere();
}

void nowhere() {
    onScreen(&SceneKeeper::clearMainMenu);
    onScreen(&SceneKeeper::clearSceneControl);
    forgetPlayer();
}

void playerOnly() {
    onScreen(&SceneKeeper::showLoginScene);
    forgetPlayer();
}

}  // namespace returntologin
