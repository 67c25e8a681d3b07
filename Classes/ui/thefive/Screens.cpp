#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/thefive/TheFiveElementsVIew.h"
#include "Classes/widgets/GameSceneControl.h"

void addTheFiveScreens() {
    GameSceneControl::screenClasses().add<TheFiveElementsVIew>("TheFiveElementsVIew");
}
