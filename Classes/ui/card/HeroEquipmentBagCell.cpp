#include "Classes/ui/card/HeroEquipmentBagCell.h"

#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/EquipmentDetail.h"
#include "Classes/widgets/HeroLook.h"

void HeroEquipmentBagCell::bind(Binder& layout) {
    layout.member("_cellNotSelect", _cellNotSelect).member("_eqIcon", _eqIcon).member("_eqName", _eqName);
    layout.member("_heroName", _heroName).member("_eqAttrFirst", _eqAttrFirst).member("_eqAttrSecond", _eqAttrSecond);
}

// A tap on the icon shows what the hero has of the piece's set whom the player is dressing.
void HeroEquipmentBagCell::onInit(gameobject::UserEquipment* piece) {
    const HomeScene* home = HomeScene::getInstance();
    _eqIcon->setEqIcon(piece, home ? home->getUserHero().get() : nullptr, true);
    const gameobject::Equipment& kind = *piece->getEquipment();
    _eqName->setText(kind.getName());
    _eqName->setColor(qualityLook(kind.getQuality()).name);
    const auto wearer = piece->getUserHero().lock();
    _heroName->setText(wearer ? "装备于:" + wearer->getHero()->getHeroName() : "");
    showStats(kind, *_eqAttrFirst, *_eqAttrSecond);
}
