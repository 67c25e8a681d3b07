#include "Classes/GameSceneControl.h"

void addScenes() {}
