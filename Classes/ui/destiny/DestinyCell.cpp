#include "Classes/ui/destiny/DestinyCell.h"

#include "Classes/widgets/HeroLook.h"

void DestinyCell::bind(Binder& layout) {
    layout.member("_cellNotSelect", _cellNotSelect).member("_destinyIcon", _destinyIcon);
    layout.member("_destinyName", _destinyName).member("_heroName", _heroName);
    layout.member("_destinyLV", _destinyLV).member("_destinyAttr", _destinyAttr);
}

void DestinyCell::onInit(gameobject::UserDestiny* destiny) {
    const gameobject::Destiny& kind = *destiny->getDestiny();
    _destinyIcon->show(destiny);
    _destinyIcon->setVisibleType(3);
    _destinyName->setText(kind.getName());
    _destinyLV->setText(std::to_string(destiny->getLevel()));
    _destinyAttr->setText(destinyText(kind));
    const auto wearer = destiny->getUserHero().lock();
    _heroName->setText(wearer ? "装备于：" + wearer->getHero()->getHeroName() : "");
}
