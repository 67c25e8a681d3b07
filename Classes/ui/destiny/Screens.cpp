#include "Classes/control/DestinyControl.h"
#include "Classes/ui/destiny/DestinyExtraction.h"
#include "Classes/ui/main/HomeScene.h"

void HomeScene::openDestinyEquipment(gameobject::UserHero* hero) {
    if (!openFor(HomeSlot::destinyEquipment, hero)) return;
    if (hero) setUserHero(hero);
    setView(viewtype::destinyEquipment);
}

void HomeScene::openDestinyExtraction(int level) {
    const auto view =
        openAs<DestinyExtraction>(HomeSlot::destinyExtraction, [=](auto& view) { view.setPenetrateLV(level); });
    if (!view || getView() == viewtype::destinyEquipment) return;
    setView(viewtype::destinyExtraction);
    setUserHero(nullptr);
}

namespace {

struct Openers : Shows<control::DestinyScreens> {
    void openDestinyExtraction(int level) override {
        if (HomeScene* home = HomeScene::getInstance()) home->openDestinyExtraction(level);
    }
};

}  // namespace

void addDestinyScreens() {
    static Openers openers;
}
