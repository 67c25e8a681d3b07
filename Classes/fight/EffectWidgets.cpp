#include "Classes/fight/EffectWidgets.h"

#include <cmath>

#include "Classes/fight/ParticleSystemQuad.h"
#include "Classes/fight/RoleWidget1.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

constexpr float frameSeconds = 0.07f;
constexpr float trailSpeed = 800;  // points a second
constexpr int trailLayer = 1;
constexpr Vec2 usualAnchor{0.5f, 0.35f}, landingAnchor{0.5f, 0.63f};

// Clockwise from pointing up; half a turn is a little more than 180.
float headingOf(const SceneManager& manager, const Flight& flight) {
    const Vec2 way = manager.getShowPoint(flight.toX, flight.toY) - manager.getShowPoint(flight.fromX, flight.fromY);
    return std::atan2(way.x, way.y) / 6.28f * 360;
}

}  // namespace

void BattleEffect::live(float delay, Ref<Action> life) {
    setVisible(false);
    run(sequence(
        {wait(delay), call(this, &BattleEffect::beginEffect), std::move(life), call(this, &BattleEffect::endEffect)}));
}

void BattleEffect::beginEffect() {
    setVisible(true);
    if (!_sound.empty()) GameSceneControl::getInstance().playEffect(_sound);
}

Ref<EffectWidget1> EffectWidget1::create(SceneManager& manager, const std::string& sheet, const std::string& sound,
                                         int unitX, int unitY, float delay, int layerIndex) {
    const auto& frames = manager.framesOf(sheet);
    if (frames.empty()) return nullptr;
    auto effect = make<EffectWidget1>(layerIndex, sound);
    const auto sprite = Sprite::fromFrame(frames.front());
    sprite->setAnchor({0, 0});
    sprite->run(sequence({wait(delay), play({frames, frameSeconds})}));
    effect->add(sprite);
    effect->setContentSize(sprite->contentSize());
    effect->setAnchor(usualAnchor);
    effect->setPosition(manager.getShowPoint(unitX, unitY));
    effect->live(delay, wait(float(frames.size()) * frameSeconds));
    return effect;
}

void addLanding(SceneManager& manager, int unitX, int unitY, float delay) {
    const auto dust = EffectWidget1::create(manager, "enter_action.plist", "", unitX, unitY, delay, 0);
    if (!dust) return;
    dust->setAnchor(landingAnchor);
    manager.addSceneWidget(dust);
}

Ref<EffectParticleWidget> EffectParticleWidget::create(SceneManager& manager, const std::string& file, Flight flight,
                                                       float delay) {
    const auto particle = ParticleSystemQuad::create(file);
    if (!particle) return nullptr;
    auto effect = make<EffectParticleWidget>(trailLayer, "");
    effect->setZ(RoleWidget1::foremost + 1);  // or the crowd that it flies over would hide it
    const Vec2 from = manager.getShowPoint(flight.fromX, flight.fromY),
               to = manager.getShowPoint(flight.toX, flight.toY);
    effect->_delayTime = (to - from).length() / trailSpeed;
    particle->setPosition(from);
    effect->add(particle);
    effect->live(delay, particle->motion(from, to, effect->_delayTime));
    return effect;
}

Ref<FlyEffectWidget> FlyEffectWidget::create(SceneManager& manager, const std::string& image, const std::string& sound,
                                             Flight flight, float delay, int layerIndex) {
    const auto sprite = Sprite::fromFile(image);
    if (!sprite) return nullptr;
    auto effect = make<FlyEffectWidget>(layerIndex, sound);
    effect->add(sprite);
    effect->setRotation(headingOf(manager, flight) - 90);
    effect->setPosition(manager.getShowPoint(flight.fromX, flight.fromY));
    effect->live(delay, moveTo(flightSeconds, manager.getShowPoint(flight.toX, flight.toY)));
    return effect;
}

// Heard even by a player who has switched effects off.
void FlyEffectWidget::beginEffect() {
    setVisible(true);
    Sound::playEffect(sound());
}

Ref<FlySpriteWidget> FlySpriteWidget::create(SceneManager& manager, const std::string& sheet, const std::string& sound,
                                             Flight flight, float delay, int layerIndex) {
    const auto& frames = manager.framesOf(sheet);
    if (frames.empty()) return nullptr;
    auto effect = make<FlySpriteWidget>(layerIndex, sound);
    const auto sprite = Sprite::fromFrame(frames.front());
    sprite->run(sequence({wait(delay), repeatForever(play({frames, frameSeconds}))}));
    effect->add(sprite);
    effect->setRotation(headingOf(manager, flight));
    effect->setPosition(manager.getShowPoint(flight.fromX, flight.fromY));
    effect->live(delay, moveTo(flightSeconds, manager.getShowPoint(flight.toX, flight.toY)));
    return effect;
}
