#include "Classes/ui/practice/TowerItemCell.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"

using gameobject::Tower;

void TowerItemCell::bind(Binder& layout) {
    layout.member("_idxLabel", _idxLabel).member("_desLabel", _desLabel).member("_pointLabel", _pointLabel);
    layout.member("_icon", _icon).member("_itemSprite", _itemSprite);
}

void TowerItemCell::onInit(const Tower* floor) {
    constexpr Color open{43, 255, 43}, strong{250, 0, 87}, told{246, 234, 208}, cleared{93, 93, 93};
    const auto& tower = player().getTowerData();
    _IsOpen = tower && tower->getCurScore() + 1 == floor->getTowerID();
    _itemSprite->setFrame(FrameCache::find(_IsOpen ? "tower_item_z.png" : "tower_item_i.png"));
    _idxLabel->setText(format("第%d层", floor->getTowerID()));
    _idxLabel->setColor(_IsOpen ? open : cleared);
    _pointLabel->setText(format("建议战斗力:%d", floor->getTowerPower()));
    _pointLabel->setColor(_IsOpen ? strong : cleared);
    _desLabel->setText(floor->getTowerDesc());
    _desLabel->setColor(_IsOpen ? told : cleared);
    showBoss(*floor);
}

void TowerItemCell::showBoss(const Tower& floor) {
    const auto& tables = util::tables();
    const auto* boss = tables.getHeroByID(floor.getTowerBoss());
    const auto* wave = tables.getMonsterByID(floor.getTowerMonster());
    if (!boss || !wave) return;
    const auto& places = wave->getPlaces();
    const auto place =
        std::find_if(places.begin(), places.end(), [&](const auto& one) { return one.heroID == floor.getTowerBoss(); });
    _icon->setCardIcon(boss, place == places.end() ? 1 : place->level);
}
