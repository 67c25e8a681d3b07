#include "Classes/ui/equipment/EquipmentView.h"

#include "Classes/control/DungeonControls.h"
#include "Classes/ui/main/HeroChoice.h"
#include "Classes/ui/main/HomeScene.h"

void EquipmentView::bind(Binder& layout) {
    _header.bind(layout);
    layout.member("_equipment", _equipment).member("_destiny", _destiny).member("_fabao", _fabao);
    layout.member("_selectCardMeun", _selectCardMeun).member("_bodyword", _bodyword).member("_eqIcon", _eqIcon);
    layout.member("_attackLabel", _attackLabel).member("_hpLabel", _hpLabel);
    layout.member("_wufangLabel", _wufangLabel).member("_fafangLabel", _fafangLabel);
    layout.member("_critLabel", _critLabel).member("_renxingLabel", _renxingLabel);
    layout.member("_hitLabel", _hitLabel).member("_dodgeLabel", _dodgeLabel);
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
    if (!_hero) return _header.clear();
    _header.show(*_hero);
    for (const auto& piece : _hero->getHeroEquipses()) {
        const int type = piece->getEquipment() ? piece->getEquipment()->getEquipmentType() : 0;
        if (type < 1 || type > int(_eqIcon.size())) continue;
        _eqIcon[std::size_t(type) - 1]->setVisible(true);
        _eqIcon[std::size_t(type) - 1]->setEqIcon(piece.get(), _hero.get(), true);
    }
    showBonuses();
}

// Points hide percents.
void EquipmentView::showBonuses() {
    const gameobject::UserHero& hero = *_hero;
    const auto whole = [](Label& label, int base, int points, int percent) {
        label.setText(format("+%d", points > 0 ? points : percent > 0 ? int(std::int64_t(base) * percent / 100) : 0));
    };
    const auto part = [](Label& label, float base, float points, float percent) {
        label.setText(format("+%.0f", double(points >= 1 ? points : percent >= 1 ? base * percent / 100 : 0)));
    };
    const auto rate = [](Label& label, float percent) {
        label.setText(format("+%.0f%%", double(percent >= 1 ? percent : 0)));
    };
    whole(*_hpLabel, hero.getHP(), hero.getEquipHP(), hero.getEquipHPPercent());
    whole(*_attackLabel, hero.getAttack(), hero.getEquipAttack(), hero.getEquipAttackPercent());
    part(*_wufangLabel, hero.getpDef(), hero.getEquippDef(), hero.getEquipPDefAddPercent());
    part(*_fafangLabel, hero.getmDef(), hero.getEquipmDef(), hero.getEquipMDefAddPercent());
    rate(*_critLabel, hero.getEquipCritAddPercent());
    rate(*_renxingLabel, hero.getEquipToughnessAddPercent());
    rate(*_hitLabel, hero.getEquipBattingAddPercent());
    rate(*_dodgeLabel, hero.getEquipDodgeAddPercent());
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
    control::BaokuControl::shareBaokuControl().send("equip.fightStatus");
}
