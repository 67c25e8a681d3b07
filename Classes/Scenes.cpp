#include "Classes/GameSceneControl.h"
#include "Classes/ui/login/LoginScene.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/WorldMap.h"

void addScenes() {
    addLoginScene();
    addHomeScene();
    addWorldMap();
}
