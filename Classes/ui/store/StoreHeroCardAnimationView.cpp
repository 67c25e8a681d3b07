#include "Classes/ui/store/StoreHeroCardAnimationView.h"

#include "Classes/widgets/GameSceneControl.h"
#include "Classes/widgets/HeroLook.h"

void StoreHeroCardAnimationView::bind(Binder& layout) {
    _look.bind(layout);
    layout.member("_menu", _menu).member("_ensureBtn", _ensureBtn).member("_stars", _stars);
    layout.handler("doClose:", &StoreHeroCardAnimationView::close)
        .handler("doDetail:", &StoreHeroCardAnimationView::doDetail);
}

void StoreHeroCardAnimationView::onEnter() {
    constexpr float delay = 0.5f;
    HomePopUp::onEnter();
    scheduleOnce(&StoreHeroCardAnimationView::playMusic, delay);
}

void StoreHeroCardAnimationView::playMusic(float) {
    GameSceneControl::getInstance().playEffect("getpiece.mp3");
}

void StoreHeroCardAnimationView::loaded(gameobject::UserHero* card) {
    if (!card || !card->getHero()) return;
    _hero = card;
    _look.show(*card);
    constexpr float step = 36;
    const int stars = card->getHero()->getHeroStar();
    showStars(_stars, stars);
    for (std::size_t i = 0; i < _stars.size(); ++i) _stars[i]->setX((float(i) - float(stars - 1) / 2) * step);
}

void StoreHeroCardAnimationView::doDetail() {
    GameSceneControl::getInstance().openCardInfo(_hero.get());
    close();
}
