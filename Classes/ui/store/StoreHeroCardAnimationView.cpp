#include "Classes/ui/store/StoreHeroCardAnimationView.h"

#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/HeroLook.h"

void StoreHeroCardAnimationView::bind(Binder& layout) {
    layout.member("_menu", _menu).member("_ensureBtn", _ensureBtn).member("_spriteNode", _spriteNode);
    layout.member("_name", _name).member("_light", _light).member("_stars", _stars);
    layout.handler("doClose:", &StoreHeroCardAnimationView::close)
        .handler("doDetail:", &StoreHeroCardAnimationView::doDetail);
}

void StoreHeroCardAnimationView::onEnter() {
    constexpr float delay = 0.5f;  // when the hero steps into the light
    HomePopUp::onEnter();
    scheduleOnce(&StoreHeroCardAnimationView::playMusic, delay);
}

void StoreHeroCardAnimationView::playMusic(float) {
    GameSceneControl::getInstance().playEffect("getpiece.mp3");
}

void StoreHeroCardAnimationView::loaded(gameobject::UserHero* card) {
    if (!card || !card->getHero()) return;
    _hero = card;
    const gameobject::Hero& hero = *card->getHero();
    showFigure(*_spriteNode, *card);
    _name->setText(hero.getHeroName());
    for (const auto& light : _light) light->setColor(qualityLook(hero.getHeroQuality()).name);
    showStars(_stars, hero.getHeroStar());
}

void StoreHeroCardAnimationView::doDetail() {
    GameSceneControl::getInstance().openCardInfo(_hero.get());
    close();
}
