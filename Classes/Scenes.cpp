#include "Classes/GameSceneControl.h"
#include "Classes/ui/login/LoginScene.h"

void addScenes() {
    addLoginScene();
}
