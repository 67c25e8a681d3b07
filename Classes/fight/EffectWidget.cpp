#include "Classes/fight/EffectWidget.h"

#include <cmath>

#include "Classes/fight/ParticleSystemQuad.h"

namespace {

// ---- Particles
constexpr float whileFlying = -1, flightSpeed = 900;  // points a second
constexpr int plainFlight = 2;                        // only without a parameter

constexpr struct Burst {
    int first, last;  // numbers
    const char* file;
    float y, life, answer;
} bursts[] = {
    {10, 10, "hurt.plist", 50, 0.329f, 0.329f},
    {1000, 1000, "flares.plist", 0, 3, 3},
    {6, 6, "addhp.plist", -50, 0.8f, 0.15f},
    {60, 69, "addhp.plist", -50, 0.8f, 0.15f},
    {20, 20, "fly_hurt.plist", 50, 0.25f, 0.25f},
    {40, 40, "explosion.plist", 50, 0.6f, 0.6f},
    {5, 5, "aoe.plist", 0, 0.8f, 0.8f},
    {plainFlight, plainFlight, "fly.plist", 0, whileFlying, whileFlying},
    {4, 4, "fireball.plist", 0, whileFlying, whileFlying},
};

float startBurst(EffectWidget& widget, const Burst& burst, Vec2 from, Vec2 to) {
    const bool flies = burst.life == whileFlying;
    const float life = flies ? (to - from).length() / flightSpeed : burst.life;
    if (const auto particles = ParticleSystemQuad::create(burst.file)) {
        particles->setPosition(0, burst.y);
        if (flies) particles->run(particles->motion(from, to, life));
        widget.add(particles);
    }
    widget.run(sequence({wait(life), call(&widget, &EffectWidget::endEffect)}));
    return flies ? life : burst.answer;
}

// ---- Animations
constexpr int chop = 30, elementFlash = 160;
constexpr float chopBelow = 60;

constexpr struct Animation {
    int type;
    const char *sheet, *frame;  // no frame: all of the sheet
    int count;
    float secondsEach;
    bool once;
    float answer;
} animations[] = {
    {chop, "tzan.plist", nullptr, 0, 0.08f, true, 0.08f},
    {150, "thefive_effect.plist", "thefive_round_", 8, 0.1f, false, 0.1f},
    {151, "thefive_effect.plist", "thefive_light_", 9, 0.1f, false, 0.1f},
    {152, "thefive_effect2.plist", "thefive_selectHero_", 20, 0.1f, false, 0},
    {elementFlash, "thefive_effect.plist", "thefive_nature_", 16, 0.05f, true, 0.05f},
    {170, "formation.plist", "fomation_shine_", 10, 0.15f, false, 0},
};

std::vector<Ref<SpriteFrame>> framesOf(const Animation& animation, int parameter) {
    if (!animation.frame) return FrameCache::framesOf(animation.sheet);
    FrameCache::holdSheet(animation.sheet);
    std::string name = animation.frame;
    if (animation.type == elementFlash) name += std::to_string(parameter) + "_";
    std::vector<Ref<SpriteFrame>> frames;
    for (int i = 1; i <= animation.count; ++i)
        if (auto frame = FrameCache::find(name + std::to_string(i) + ".png")) frames.push_back(std::move(frame));
    return frames;
}

float startAnimation(EffectWidget& widget, const Animation& animation, int parameter) {
    if (animation.type == chop) {  // this effect stands on the point below
        widget.setPosition(widget.position() - Vec2{0, chopBelow});
        widget.setAnchor({0.5f, 0});
    }
    PictureSequence pictures{framesOf(animation, parameter), animation.secondsEach};
    if (!pictures.frames.empty()) widget.setFrame(pictures.frames.front());
    const bool empty = pictures.frames.empty();
    const auto action = play(std::move(pictures));
    if (animation.once)
        widget.run(sequence({action, call(&widget, &EffectWidget::endEffect)}));
    else if (!empty)
        widget.run(repeatForever(action));
    return animation.answer;
}

}  // namespace

float EffectWidget::startEffect(Vec2 from, Vec2 to, int type, int parameter) {
    setPosition(from);
    for (const Burst& burst : bursts)
        if (type >= burst.first && type <= burst.last)
            return type == plainFlight && parameter != 0 ? 0 : startBurst(*this, burst, from, to);
    for (const Animation& animation : animations)
        if (type == animation.type) return startAnimation(*this, animation, parameter);
    return 0;
}
