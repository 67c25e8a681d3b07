/*
 * Shows a card's figure and name and tints the lights by the hero's quality; bind has to run
 * before show, and the card needs a hero.
 */
#include "Classes/ui/store/DrawnHero.h"

#include "Classes/widgets/HeroLook.h"

void HeroInLight::bind(Binder& layout) {
    layout.member("_spriteNode", _spriteNode).member("_name", _name).member("_light", _light);
}

void HeroInLight::show(const gameobject::UserHero& card) {
    const gameobject::Hero& hero = *card.getHero();
    showFigure(*_spriteNode, card);
    _name->setText(hero.getHeroName());
    for (const auto& light : _light) light->setColor(qualityLook(hero.getHeroQuality()).name);
}
