#include "Classes/ui/tujian/IconShowHeroInfo.h"

#include "Classes/ui/main/HomeScene.h"

void IconShowHeroInfo::bind(Binder& layout) {
    PopUp::bind(layout);
    layout.member("_icon", _icon).member("_nameTTF", _nameTTF).member("_heroAttr", _heroAttr);
    constexpr const char* names[] = {"_white", "_green", "_blue", "_purple", "_orange"};
    for (std::size_t i = 0; i < _buttons.size(); ++i) layout.member(names[i], _buttons[i]);
    layout.handler("clickWhite:", &IconShowHeroInfo::clickPinZhi<1>)
        .handler("clickGreen:", &IconShowHeroInfo::clickPinZhi<2>)
        .handler("clickBule:", &IconShowHeroInfo::clickPinZhi<3>)
        .handler("clickPurple:", &IconShowHeroInfo::clickPinZhi<4>)
        .handler("clickOrange:", &IconShowHeroInfo::clickPinZhi<5>);
}

void IconShowHeroInfo::show(const HeroPicture& picture) {
    _picture = &picture;
    const gameobject::Hero& hero = *picture.first();
    _nameTTF->setText(hero.getHeroName());
    _heroAttr->setFrameName(format("tujian_wuxing%d.png", hero.getHeroAttr()));
    _icon->setGroupHero(&hero);
    for (std::size_t i = 0; i < _buttons.size(); ++i) _buttons[i]->setVisible(picture.hero(int(i) + 1));
}

template <int quality>
void IconShowHeroInfo::clickPinZhi() {
    const gameobject::Hero* hero = _picture ? _picture->hero(quality) : nullptr;
    HomeScene* home = HomeScene::getInstance();
    if (!hero || !home) return;
    if (const auto card = gameobject::UserHero::create(hero->getHeroID(), 1)) home->openCardInfo(card.get());
}
