#include "Classes/ui/guide/DramaGuide.h"
#include "Classes/widgets/GameSceneControl.h"

void addGuideScreens() {
    GameSceneControl::screenClasses().add<AVGLayer>("AVGLayer").add<DramaGuide>("DramaGuide");
}
