#include "Classes/ui/selectmap/SelectItem.h"
#include "Classes/ui/selectmap/SelectMapLayer.h"
#include "Classes/widgets/GameSceneControl.h"

void addMissionScreens() {
    GameSceneControl::screenClasses().add<SelectMapLayer>("SelectMapLayer").add<SelectItem>("SelectItem");
}
