#include "Classes/control/DestinyControl.h"
#include "Classes/ui/destiny/DestinyAuto.h"
#include "Classes/ui/destiny/DestinyCell.h"
#include "Classes/ui/destiny/DestinyEquipment.h"
#include "Classes/ui/destiny/DestinyExtraction.h"
#include "Classes/ui/destiny/DestinyIntrduce.h"
#include "Classes/ui/destiny/DestinyList.h"
#include "Classes/ui/destiny/DestinyUpgrade.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/GameSceneControl.h"

using gameobject::UserDestiny;
using gameobject::UserHero;

void HomeScene::openDestinyEquipment(UserHero* hero) {
    if (!openFor(HomeSlot::destinyEquipment, hero)) return;
    if (hero) setUserHero(hero);
    setView(viewtype::destinyEquipment);
}

void HomeScene::askForDestinyExtraction() {
    await(HomeSlot::destinyExtraction);
    control::DestinyControl::shareDestinyControl().ask("penetrate.get_penetrate_lv");
}

void HomeScene::openDestinyExtraction(int level) {
    const auto view =
        openAs<DestinyExtraction>(HomeSlot::destinyExtraction, [=](auto& view) { view.setPenetrateLV(level); });
    if (!view || getView() == viewtype::destinyEquipment) return;
    setView(viewtype::destinyExtraction);
    setUserHero(nullptr);
}

void HomeScene::openDestinyInfo(UserDestiny* destiny) {
    DestinyInfo::openDestinyInfo(destiny, DUpgradeOpenType::worn);
}

void HomeScene::openDestinyIntrduce() {
    open(HomeSlot::destinyIntrduce);
}

void HomeScene::openDestinyList(UserHero* hero, UserDestiny* replaced) {
    openAs<DestinyList>(HomeSlot::destinyList, [=](auto& list) {
        list.loaded(hero);
        list.setSelectDestiny(replaced);
    });
}

void HomeScene::openDestinyUpgrade(UserDestiny* destiny, DUpgradeOpenType from) {
    openAs<DestinyUpgrade>(HomeSlot::destinyUpgrade, [=](auto& page) { page.load(destiny, from); });
}

namespace {

struct Openers : Shows<control::DestinyScreens> {
    void openDestinyExtraction(int stage) override {
        if (HomeScene* home = HomeScene::awaiting(HomeSlot::destinyExtraction)) home->openDestinyExtraction(stage);
    }
    void openDestinyEquipment(UserHero& hero) override {
        HomeScene* home = HomeScene::getInstance();
        if (home && home->screen(HomeSlot::destinyList)) home->openDestinyEquipment(&hero);
    }
};

}  // namespace

void addDestinyScreens() {
    static Openers openers;
    GameSceneControl::screenClasses()
        .add<DestinyAuto>("DestinyAuto")
        .add<DestinyCell>("DestinyCell")
        .add<DestinyEquipment>("DestinyEquipment")
        .add<DestinyExtraction>("DestinyExtraction")
        .add<DestinyInfo>("DestinyInfo")
        .add<DestinyIntrduce>("DestinyIntrduce")
        .add<DestinyList>("DestinyList")
        .add<DestinyMainLayer>("DestinyMainLayer")
        .add<DestinyUpgrade>("DestinyUpgrade");
}
