#include "Classes/fight/FightScene.h"
#include "Classes/ui/login/LoginScene.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/WorldMap.h"
#include "Classes/widgets/GameSceneControl.h"

#define FEATURE(add) void add();
#include "Classes/ui/features.inc"
#undef FEATURE

void addScenes() {
    addLoginScene();
    addHomeScene();
    addWorldMap();
    addFightScene();
#define FEATURE(add) add();
#include "Classes/ui/features.inc"
#undef FEATURE
}
