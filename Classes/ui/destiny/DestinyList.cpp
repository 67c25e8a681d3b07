#include "Classes/ui/destiny/DestinyList.h"

#include "Classes/control/DestinyControl.h"
#include "Classes/ui/destiny/DestinyCell.h"
#include "Classes/ui/destiny/DestinyOrder.h"
#include "Classes/ui/main/HomeScene.h"

using gameobject::Destiny;
using gameobject::UserDestiny;

void DestinyList::setSelectDestiny(UserDestiny* replaced) {
    _replaced = replaced;
    gameobject::List<UserDestiny> fitting = player().getUserDestinys();
    std::erase_if(fitting, [&](const auto& each) { return each == _replaced || !fits(*each->getDestiny()); });
    std::stable_sort(fitting.begin(), fitting.end(), bestFirst);
    _list->choose<DestinyCell>(fitting, &UserDestiny::getUserDestinyId, {});
}

// White destinies are only food, and nobody wears two of a kind.
bool DestinyList::fits(const Destiny& kind) const {
    constexpr int white = 1;
    if (kind.getQuality() <= white) return false;
    const auto isSame = [&](const Ref<UserDestiny>& worn) {
        return worn != _replaced && worn->getDestiny()->getPropertyType() == kind.getPropertyType();
    };
    const auto& worn = _hero->getHeroGrid();
    return std::none_of(worn.begin(), worn.end(), isSame);
}

void DestinyList::back() {
    inHome<&HomeScene::openDestinyEquipment>(_hero.get());
}

Ref<gameobject::UserHero> DestinyList::wearerOf(int id) const {
    const UserDestiny* destiny = player().getUserDestinyById(id);
    return destiny ? destiny->getUserHero().lock() : nullptr;
}

void DestinyList::putOn(int id) {
    control::DestinyControl::shareDestinyControl().send(
        "penetrate.equip", {{"card_id", _hero->getCardID()},
                            {"grid_id", id},
                            {"replace_id", _replaced ? _replaced->getUserDestinyId() : 0}});
}
