#pragma once

#include "Classes/fight/SceneWidget.h"

// The short-lived pictures of a battle's steps. Each waits out its delay unseen, then shows itself, plays, and goes by
// itself: whoever makes one adds it to the map and forgets it. Places are units of the map. Without its files there is
// none.
class BattleEffect : public SceneWidget {
public:
    BattleEffect(int layerIndex, std::string sound) : _layerIndex(layerIndex), _sound(std::move(sound)) {}
    int getLayerIndex() const override { return _layerIndex; }

protected:
    void live(float delay, Ref<Action> life);
    virtual void beginEffect();
    void endEffect() { removeFromParent(); }
    const std::string& sound() const { return _sound; }

private:
    const int _layerIndex;
    const std::string _sound;
};

// From where to where something flies.
struct Flight {
    int fromX, fromY, toX, toY;
};

// An animation that plays once where it stands.
class EffectWidget1 : public BattleEffect {
public:
    static Ref<EffectWidget1> create(SceneManager& manager, const std::string& sheet, const std::string& sound,
                                     int unitX, int unitY, float delay, int layerIndex);
    using BattleEffect::BattleEffect;
};

// The dust where a figure comes down.
void addLanding(SceneManager& manager, int unitX, int unitY, float delay);

// A trail of particles.
class EffectParticleWidget : public BattleEffect {
public:
    static Ref<EffectParticleWidget> create(SceneManager& manager, const std::string& file, Flight flight, float delay);
    using BattleEffect::BattleEffect;
    float getDelayTime() const { return _delayTime; }  // how long it flies

private:
    float _delayTime = 0;
};

// A picture that flies, drawn flying to the right.
class FlyEffectWidget : public BattleEffect {
public:
    static Ref<FlyEffectWidget> create(SceneManager& manager, const std::string& image, const std::string& sound,
                                       Flight flight, float delay, int layerIndex);
    using BattleEffect::BattleEffect;

protected:
    void beginEffect() override;
};

// An animation that flies, drawn flying upwards.
class FlySpriteWidget : public BattleEffect {
public:
    static Ref<FlySpriteWidget> create(SceneManager& manager, const std::string& sheet, const std::string& sound,
                                       Flight flight, float delay, int layerIndex);
    using BattleEffect::BattleEffect;
};

// How long pictures and animations fly, however far.
constexpr float flightSeconds = 0.5f;
