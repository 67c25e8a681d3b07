#include "Classes/ui/equipment/EquipmentInfo.h"

#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/main/MainMenuLayer.h"
#include "Classes/widgets/HeroLook.h"

void EquipmentInfo::bind(Binder& layout) {
    layout.member("detail", _detail);
    layout.handler("openEquipmentUpdate:", &EquipmentInfo::openEquipmentUpdate)
        .handler("openDischarge:", &EquipmentInfo::openDischarge)
        .handler("openExchange:", &EquipmentInfo::openExchange);
}

void EquipmentInfo::showBottomBar(MainMenuLayer& bar) {
    bar.bottomTurn2Cancel(this, &EquipmentInfo::back, "");
}

void EquipmentInfo::load(gameobject::UserEquipment* piece, gameobject::UserHero* hero) {
    _piece = piece;
    _hero = hero;
    _detail->load(*piece, hero, EquipmentDetail::Bonuses::counting);
    _detail->_nameLabel->setColor(qualityLook(piece->getEquipment()->getQuality()).color);
}

// The hero may not wear the piece any more.
void EquipmentInfo::renewed() {
    if (_piece->getUserHero() != _hero) return back();
    load(_piece.get(), _hero.get());
    if (_levelUp) _levelUp->load(*_piece);
}

void EquipmentInfo::closing() {
    if (_levelUp) _levelUp->close();
}

void EquipmentInfo::raised(const gameobject::UserEquipment& piece) {
    if (&piece != _piece.get()) return;
    load(_piece.get(), _hero.get());
    if (_levelUp) _levelUp->upToLevel(piece.getEquipment()->getLevel());
}

void EquipmentInfo::notRaised() {
    if (_levelUp) _levelUp->stop();
}

void EquipmentInfo::back() {
    inHome<&HomeScene::openHeroEquipment>(_hero.get());
}

void EquipmentInfo::openEquipmentUpdate() {
    _levelUp = PopUp::open<EqlevelUpView>("equiplevelUp.ccbi", [this](EqlevelUpView& view) { view.load(*_piece); });
}

void EquipmentInfo::openDischarge() {
    control::EquipmentControl::shareEquipmentControl().send(
        "equip.demount", {{"cardId", _hero->getCardID()}, {"equipId", _piece->getEquipmentCardID()}});
}

void EquipmentInfo::openExchange() {
    inHome<&HomeScene::openHeroEquipmentBagList>(_hero.get(), _piece->getEquipment()->getEquipmentType(), _piece.get());
}
