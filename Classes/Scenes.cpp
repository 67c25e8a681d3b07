#include "Classes/GameSceneControl.h"
#include "Classes/ui/login/LoginScene.h"
#include "Classes/ui/main/HomeScene.h"

void addScenes() {
    addLoginScene();
    addHomeScene();
}
