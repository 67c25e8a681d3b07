#include "Classes/GameSceneControl.h"
#include "Classes/ui/selectmap/SelectItem.h"
#include "Classes/ui/selectmap/SelectMapLayer.h"

void addMissionScreens() {
    GameSceneControl::screenClasses().add<SelectMapLayer>("SelectMapLayer").add<SelectItem>("SelectItem");
}
