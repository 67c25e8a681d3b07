#include "Classes/fight/ParticleSystemQuad.h"

#include <cmath>

// Moves the source by the time that has passed, so the way is the same at any frame rate and speed.
class ParticleSystemQuad::Travel : public Action {
public:
    Travel(float seconds, Ref<Particles> particles, Vec2 way)
        : Action(seconds), _particles(std::move(particles)), _way(way) {}
    void update(float progress) override { _particles->setSource(_way * progress); }
    Ref<Action> copy() const override { return make<Travel>(duration(), _particles, _way); }

private:
    const Ref<Particles> _particles;
    const Vec2 _way;
};

Ref<ParticleSystemQuad> ParticleSystemQuad::create(const std::string& file) {
    auto particles = Particles::create(file);
    if (!particles) return nullptr;
    auto made = make<ParticleSystemQuad>();
    made->_particles = particles;
    made->add(particles);
    return made;
}

Ref<Action> ParticleSystemQuad::motion(Vec2 from, Vec2 to, float time) {
    const Vec2 way = to - from;
    // Ways in opposite directions have one angle. One without length has none.
    constexpr float degrees = 57.29578f;
    if (way != Vec2{}) _particles->setAngle(180 - std::atan(way.y / way.x) * degrees);
    return make<Travel>(time, _particles, way);
}
