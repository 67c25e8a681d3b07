#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/tujian/IconShow.h"
#include "Classes/ui/tujian/IconShowHeroInfo.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openTuJian() {
    open(HomeSlot::iconShow);
}

void addGalleryScreens() {
    GameSceneControl::screenClasses()
        .add<IconShow>("IconShow")
        .add<IconShowHeroCell>("IconShowHeroCell")
        .add<IconShowHeroInfo>("IconShowHeroInfo");
}
