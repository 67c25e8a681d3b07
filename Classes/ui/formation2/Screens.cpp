#include "Classes/ui/formation2/FormationItem.h"
#include "Classes/ui/formation2/FormationView2.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openFormation2() {
    open(HomeSlot::formationView);
}

void addFormationScreens() {
    GameSceneControl::screenClasses().add<FormationView2>("FormationView").add<FormationItem>("FormationItemCell");
}
