#include "Classes/ui/selectmap/SelectItem.h"

#include "Classes/ui/selectmap/SelectMapLayer.h"

void SelectItem::bind(Binder& layout) {
    layout.member("_name", _name).member("_tili", _tili).member("_barrierIdx", _barrierIdx);
    layout.member("_fightBTN", _fightBTN).member("_unsel", _unsel).member("_sel", _sel);
    layout.member("_newSprite", _newSprite).member("_passSprite", _passSprite).member("_bossSprite", _bossSprite);
    layout.handler("onFight:", &SelectItem::onFight);
}

void SelectItem::onInit(ListedMission* entry) {
    const Missions& mission = *entry->mission;
    _name->setText(mission.getMissionsName());
    _tili->setText(std::to_string(mission.getTili()));
    _barrierIdx->setText(std::to_string(mission.getMapLevel()));
    _bossSprite->setVisible(mission.getMissionsType() != 0);
    _newSprite->setVisible(entry->isNewest);
    _passSprite->setVisible(!entry->isNewest);
    _sel->setVisible(entry->isChosen);
    _unsel->setVisible(!entry->isChosen);
}

void SelectItem::onFight() {
    if (auto* page = around<SelectMapLayer>(this)) page->fight(*record()->mission);
}
