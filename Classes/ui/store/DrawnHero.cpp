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

namespace {
constexpr float stageScale = 2.1f;
constexpr Vec2 stage{0, 30};
constexpr int stageDepth = 2;  // above the shade that lies over the others
}  // namespace

void DrawnHero::appear(const gameobject::UserHero& card) {
    _place = position();
    setPosition(stage);
    setScale(stageScale);
    setZ(stageDepth);
    setVisible(true);
    _look.show(card);
    runSequence(this, "begin");
}

void DrawnHero::stepBack() {
    constexpr float seconds = 0.25f;
    setZ(0);
    runSequence(this, "stand");
    run(together({moveTo(seconds, _place), scaleTo(seconds, 1)}));
}
