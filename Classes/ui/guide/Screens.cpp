#include "Classes/ui/guide/DramaGuide.h"
#include "Classes/ui/guide/PlayerGuide.h"
#include "Classes/widgets/GameSceneControl.h"

void addGuideScreens() {
    GameSceneControl::screenClasses().add<AVGLayer>("AVGLayer").add<DramaGuide>("DramaGuide");
    GameSceneControl::setGuide(PlayerGuide::create);
}
