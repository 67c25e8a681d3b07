#include "Classes/ui/card/HeroCardMainInfo.h"

#include "Classes/ui/card/HerosFrame.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/LockManager.h"

using gameobject::UserHero;

void HeroCardMainInfo::bind(Binder& layout) {
    bindStats(layout, _values, "Label", pageStatNames);
    layout.member("_cardHero", _cardHero).member("_selectCardMeun", _selectCardMeun);
    layout.member("_extendMenu", _extendMenu).member("_destinysMenu", _destinysMenu);
    layout.member("_researchIcon", _researchIcon);
    using Page = HeroCardMainInfo;
    layout.handler("openSkillUpdate:", &Page::openFor<&HomeScene::openSkillUpdate>)
        .handler("openHeroUpdate:",
                 &Page::openFor<static_cast<void (HomeScene::*)(UserHero*)>(&HomeScene::openHerosUpdate)>)
        .handler("openJinHua:", &Page::openFor<&HomeScene::openJinHua>)
        .handler("openHeroCardInfo:", &Page::openFor<&HomeScene::openCardInfo>)
        .handler("selectPutResearch:", &Page::selectPutResearch)
        .handler("selectCardhero:", &Page::selectCardhero);
}

void HeroCardMainInfo::loaded(UserHero* hero) {
    if (!hero) return;
    _hero = hero;
    reLoadUI();
}

void HeroCardMainInfo::reLoadUI() {
    showFigure(*_cardHero, *_hero);
    _selectCardMeun->setOpacity(0);
    const auto enable = [](Menu& menu) {
        for (const auto& button : menu.children())
            if (auto* item = dynamic_cast<MenuItem*>(button.get())) item->setEnabled(true);
    };
    enable(*_extendMenu);
    if (LockManager::isUnLock(gameobject::lm_CanWu)) enable(*_destinysMenu);

    // Rates count from nothing here: what the hero has by himself is part of the gain.
    for (std::size_t i = 0; i < heroStatCount; ++i) {
        const HeroStat& stat = heroStats[i];
        const float base = stat.isRate ? 0 : stat.base(*_hero), gain = stat.total(*_hero) - base;
        _values[i]->setText(stat.text(base) + (gain >= 1 ? "+" + stat.text(gain) : ""));
    }
    const auto& destinies = _hero->getHeroGrid();
    for (std::size_t i = 0; i < _researchIcon.size(); ++i) {
        _researchIcon[i]->setVisible(i < destinies.size());
        if (i >= destinies.size()) continue;
        _researchIcon[i]->setUserDestiny(destinies[i]);
        _researchIcon[i]->loadData();
    }
}

template <auto opener>
void HeroCardMainInfo::openFor() {
    if (!_hero) return Alert::tell("请先选择卡牌!");
    if (HomeScene* home = HomeScene::getInstance()) (home->*opener)(_hero.get());
}

void HeroCardMainInfo::selectCardhero() {
    HerosFrame::choose(
        {.mode = EselectType::mainInfo, .text = "请选择您所需要的上仙", .context = _hero ? _hero->getCardID() : 0});
}

// The last digit of a button's tag is its place, from 1 on.
void HeroCardMainInfo::selectPutResearch(Node* button) {
    const int place = button->tag() % 10;
    HomeScene* home = HomeScene::getInstance();
    if (!home || !_hero || place < 1) return;
    const auto& destinies = _hero->getHeroGrid();
    if (place > int(destinies.size())) return home->openDestinyList(_hero.get());
    home->openDestinyInfo(destinies[std::size_t(place) - 1].get());
}
