#include "Classes/ui/equipment/EquipmentView.h"

#include "Classes/ui/main/HeroChoice.h"
#include "Classes/ui/main/HomeScene.h"

void EquipmentView::bind(Binder& layout) {
    _header.bind(layout);
    layout.member("_equipment", _equipment).member("_destiny", _destiny).member("_fabao", _fabao);
    layout.member("_selectCardMeun", _selectCardMeun).member("_bodyword", _bodyword).member("_eqIcon", _eqIcon);
    bindStats(layout, _values, "Label", pageStatNames);
    layout.handler("openHeroCardInfo:", &EquipmentView::openHeroCardInfo)
        .handler("selectPutResearch:", &EquipmentView::selectPutResearch)
        .handler("baokuView:", &EquipmentView::openBaokuView);
}

void EquipmentView::onLoaded() {
    Tabs({{_equipment, {}}}).choose(_equipment);
    for (const auto& tab : {_destiny, _fabao}) tab->setEnabled(false);
    reLoadUI();
}

void EquipmentView::loaded(gameobject::UserHero* hero) {
    if (hero) _hero = hero;
    reLoadUI();
}

void EquipmentView::reLoadUI() {
    _bodyword->setVisible(!_hero);
    for (const auto& icon : _eqIcon) icon->setVisible(false);
    if (!_hero) {
        for (const auto& value : _values) value->setText("");
        return _header.clear();
    }
    _header.show(*_hero);
    for (const auto& piece : _hero->getHeroEquipses()) {
        const int type = piece->getEquipment() ? piece->getEquipment()->getEquipmentType() : 0;
        if (type < 1 || type > int(_eqIcon.size())) continue;
        _eqIcon[std::size_t(type) - 1]->setVisible(true);
        _eqIcon[std::size_t(type) - 1]->setEqIcon(piece.get(), _hero.get(), true);
    }
    showBonus(_values, *_hero, _hero->getEquipBonus());
}

void EquipmentView::openHeroCardInfo() {
    const int id = _hero ? _hero->getCardID() : 0;
    inHome<&HomeScene::openHeroChooser>(HeroChoice{.mode = EselectType::equipment,
                                                   .text = "请选择您要查看的上仙",
                                                   .chosen = id ? HeroChoice::Cards{id} : HeroChoice::Cards{},
                                                   .context = id});
}

// The last digit of a place's tag is the type of equipment that belongs there.
void EquipmentView::selectPutResearch(Node* place) {
    const int type = place->tag() % 10;
    HomeScene* home = HomeScene::getInstance();
    if (!home || !_hero || type < 1 || type > int(_eqIcon.size())) return;
    const auto& icon = _eqIcon[std::size_t(type) - 1];
    if (icon->isVisible())
        home->openEquipmentInfo(icon->getUserEquipment().get(), _hero.get());
    else
        home->openHeroEquipmentBagList(_hero.get(), type);
}

void EquipmentView::openBaokuView() {
    inHome<&HomeScene::askForBaokuView>();
}
