#include "Classes/ui/thefive/TheFiveElementsVIew.h"

#include "Classes/fight/EffectWidget.h"
#include "Classes/ui/main/HeroChoice.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/HeroLook.h"

namespace {

constexpr int elements = 5;
enum Effect { ring = 150, lamp = 151, choose = 152, burst = 160 };
constexpr Vec2 burstPlaces[elements] = {{596, 215}, {665, 148}, {475, 102}, {317, 145}, {365, 263}};

Ref<EffectWidget> addEffect(Node& holder, Vec2 place, int type, int element = 0) {
    const auto effect = EffectWidget::create();
    holder.add(effect);
    effect->startEffect(place, place, type, element);
    return effect;
}

}  // namespace

void TheFiveElementsVIew::bind(Binder& layout) {
    layout.member("_heroName", _heroName).member("_level", _level).member("icon", _icons).member("_main", _main);
    layout.member("_draw_number", _draw_number).member("_change_number", _change_number);
    layout.member("_lightLayer", _lightLayer).member("_roundLayer", _roundLayer);
    layout.member("_effectNode", _effectNode).member("_spriteNode", _spriteNode);
    layout.handler("selectHero:", &TheFiveElementsVIew::selectHero)
        .handler("thefiveDraw:", &TheFiveElementsVIew::thefiveDraw)
        .handler("thefiveChange:", &TheFiveElementsVIew::thefiveChange)
        .handler("icon:", &TheFiveElementsVIew::selectTheFive);
}

void TheFiveElementsVIew::loaded(gameobject::UserHero* hero) {
    _hero = hero;
    unschedule(&TheFiveElementsVIew::step);
    updateUI();
    for (const auto& icon : _icons) icon->setEnabled(false);
    _effectNode->removeAll();
    if (!hero) addEffect(*_effectNode, {}, choose)->setAnchor({0.5f, 0});
    _heroName->setText(hero ? hero->getHero()->getHeroName() : "");
    _level->setText(hero ? std::to_string(hero->getHeroLevel()) : "");
    _spriteNode->setVisible(hero);
    if (!hero) return;
    showFigure(*_spriteNode, *hero);
    light(std::size_t(hero->getAttr() - 1));
}

void TheFiveElementsVIew::updateUI() {
    _draw_number->setText(std::to_string(player().getattrReset()));
    _change_number->setText(std::to_string(player().getattrChange()));
}

// ---- What the player asks for

void TheFiveElementsVIew::selectHero() {
    inHome<&HomeScene::openHeroChooser>(HeroChoice{.mode = EselectType::evolveAtOnce, .maximum = 0});
}

void TheFiveElementsVIew::thefiveChange() {
    Alert::ask("请选中你希望切换的五行属性", {this, [this] {
                                                  _isDrawing = false;
                                                  for (const auto& icon : _icons) icon->setEnabled(true);
                                              }});
}

void TheFiveElementsVIew::thefiveDraw() {
    Alert::ask("五行切换需要消耗1重置丹", {this, [this] {
                                               _isDrawing = true;
                                               sendresetArr(0);
                                           }});
}

void TheFiveElementsVIew::selectTheFive(Node* icon) {
    const std::size_t chosen = placeOf(_icons, static_cast<MenuItem*>(icon));
    for (const auto& each : _icons) each->setEnabled(false);
    if (!_hero || chosen >= elements) return;
    sendresetArr(int(chosen) + 1);
    addEffect(*this, burstPlaces[chosen], burst, int(chosen) + 1);
}

void TheFiveElementsVIew::sendresetArr(int element) {
    if (!_hero) return;
    control::TheFiveControl::shareTheFiveControl().send(
        "hero.resetAttr", {{"cardId", std::to_string(_hero->getCardID())}, {"attr", element}});
}

// ---- The light

void TheFiveElementsVIew::drawMoment(const gameobject::UserHero& card) {
    constexpr int mostRounds = 5, leastSteps = 20;
    constexpr float quick = 0.05f;
    if (&card != _hero.get()) return;
    if (!_isDrawing) return light(std::size_t(card.getAttr() - 1));
    _counter = card.getAttr();
    _target = util::Tool::randomBetweenInt(mostRounds, 0) * elements + card.getAttr() - 1 + leastSteps;
    schedule(&TheFiveElementsVIew::step, quick);
}

void TheFiveElementsVIew::step(float) {
    constexpr struct {
        int left;
        float seconds;
    } paces[] = {{20, 0.07f}, {12, 0.1f}, {7, 0.15f}, {3, 0.25f}};
    light(std::size_t(_counter % elements));
    if (_counter == _target) return unschedule(&TheFiveElementsVIew::step);
    for (const auto& pace : paces)
        if (_target - _counter == pace.left) schedule(&TheFiveElementsVIew::step, pace.seconds);
    ++_counter;
}

void TheFiveElementsVIew::light(std::size_t lit) {
    for (const auto& layer : {_roundLayer, _lightLayer}) layer->removeAll();
    for (const auto& icon : _icons) icon->unselect();
    if (lit >= _icons.size()) return;
    _icons[lit]->select();
    const Vec2 place = _icons[lit]->position();
    addEffect(*_roundLayer, place - Vec2{0, 25}, ring);
    addEffect(*_lightLayer, place - Vec2{10, 0}, lamp);
}
