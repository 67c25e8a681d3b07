#include "Classes/ui/destiny/DestinyEquipment.h"

#include "Classes/data/DataManager.h"
#include "Classes/ui/destiny/DestinyInfo.h"
#include "Classes/ui/main/HeroChoice.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/LockManager.h"

using gameobject::lm_CanWu;

void DestinyEquipment::bind(Binder& layout) {
    _header.bind(layout);
    bindStats(layout, _values, "Label", pageStatNames);
    layout.member("_selectCardMeun", _selectCardMeun).member("_destinysMenu", _destinysMenu);
    layout.member("_bodyword", _bodyword).member("_researchIcon", _researchIcon);
    layout.handler("openHeroCardInfo:", &DestinyEquipment::openHeroCardInfo)
        .handler("openDestiny:", &DestinyEquipment::selectCardhero)
        .handler("openDestinyMainLayer:", &DestinyEquipment::openDestinyMainLayer)
        .handler("selectPutResearch:", &DestinyEquipment::selectPutResearch);
}

void DestinyEquipment::loaded(gameobject::UserHero* hero) {
    if (hero) _hero = hero;
    reLoadUI();
}

void DestinyEquipment::reLoadUI() {
    _bodyword->setVisible(!_hero);
    for (const auto& icon : _researchIcon) icon->setVisible(false);
    if (!_hero) {
        for (const auto& value : _values) value->setText("");
        return _header.clear();
    }
    _header.show(*_hero);
    _selectCardMeun->setOpacity(0);
    if (LockManager::isUnLock(lm_CanWu))
        for (const auto& button : _destinysMenu->children())
            if (auto* item = dynamic_cast<MenuItem*>(button.get())) item->setEnabled(true);
    showBonus(_values, *_hero, _hero->getDestinyBonus());
    for (std::size_t i = 0; i < _researchIcon.size(); ++i)
        if (auto* destiny = destinyAt(i)) _researchIcon[i]->show(destiny);
}

// Null for an empty place, and for one whose destiny isn't the player's.
gameobject::UserDestiny* DestinyEquipment::destinyAt(std::size_t place) const {
    const auto& ids = _hero->getHeroGridIds();
    return place < ids.size() ? player().getUserDestinyById(ids[place]) : nullptr;
}

// The last digit of a button's tag is its place, from 1 on.
void DestinyEquipment::selectPutResearch(Node* button) {
    const int place = button->tag() % 10;
    if (!_hero || place < 1) return;
    if (auto* destiny = destinyAt(std::size_t(place) - 1))
        DestinyInfo::openDestinyInfo(destiny, DUpgradeOpenType::worn);
    else
        inHome<&HomeScene::openDestinyList>(_hero.get(), nullptr);
}

void DestinyEquipment::selectCardhero() {
    inHome<&HomeScene::openHeroChooser>(HeroChoice{
        .mode = EselectType::destiny, .text = "请选择您需要装备命格的上仙", .context = _hero ? _hero->getCardID() : 0});
}

void DestinyEquipment::openHeroCardInfo() {
    if (!_hero) return Alert::tell("请先选择卡牌!");
    inHome<&HomeScene::openCardInfo>(_hero.get());
}

void DestinyEquipment::openDestinyMainLayer() {
    const auto& locks = GameSceneControl::getInstance().lockManager;
    if ((locks && locks->isClickReadyUnlock(lm_CanWu)) || !LockManager::isUnLock(lm_CanWu)) return;
    inHome<&HomeScene::askForDestinyExtraction>();
}
