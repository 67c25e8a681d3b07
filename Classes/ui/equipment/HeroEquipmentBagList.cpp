#include "Classes/ui/equipment/HeroEquipmentBagList.h"

#include "Classes/control/EquipmentControl.h"
#include "Classes/ui/card/HeroEquipmentBagCell.h"
#include "Classes/ui/main/HomeScene.h"

using gameobject::UserEquipment;

void HeroEquipmentBagList::setCheckArray(int type) {
    gameobject::List<UserEquipment> pieces = player().getUserEquipments();
    std::erase_if(pieces, [&](const auto& piece) {
        return !piece->getEquipment() || piece->getEquipment()->getEquipmentType() != type ||
               piece->getUserHero() == _hero;
    });
    _list->choose<HeroEquipmentBagCell>(pieces, &UserEquipment::getEquipmentCardID, {});
}

void HeroEquipmentBagList::back() {
    inHome<&HomeScene::openHeroEquipment>(_hero.get());
}

Ref<gameobject::UserHero> HeroEquipmentBagList::wearerOf(int id) const {
    const UserEquipment* piece = player().getUserEquipmentByID(id);
    return piece ? piece->getUserHero().lock() : nullptr;
}

void HeroEquipmentBagList::putOn(int id) {
    control::EquipmentControl::shareEquipmentControl().send(
        "equip.equipToHeros", {{"cardId", _hero->getCardID()}, {"equipId", id}, {"replaceId", _replaced}});
}
