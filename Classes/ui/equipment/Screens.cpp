#include "Classes/ui/equipment/EquipDebrisDongHua.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openHeroEquipment(gameobject::UserHero* hero) {
    if (openFor(HomeSlot::equipmentView, hero) && hero) setUserHero(hero);
}

// Another one takes the place of one that still shows.
void HomeScene::showEquipDebrisDongHua(gameobject::UserEquipment* piece) {
    openAs<EquipDebrisDongHua>(HomeSlot::equipDebrisDongHua, [=](auto& view) { view.setUserEquipment(piece); });
}

void addEquipmentScreens() {
    GameSceneControl::screenClasses().add<EquipDebrisDongHua>("EquipDebrisDongHua");
}
