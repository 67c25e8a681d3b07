#pragma once

#include "Classes/ui/Common.h"

// An emitter whose source can travel, so that it leaves a trail. It stands where its parent puts it; the source starts
// there.
class ParticleSystemQuad : public Node {
public:
    // None when the particle file can't be read.
    static Ref<ParticleSystemQuad> create(const std::string& file);

    // Where to, and how long it takes; turns the emission along the way. It travels once the motion is switched on.
    void motion(Vec2 from, Vec2 to, float time);
    void setMotion(bool on);
    bool getMotion() const { return _moving; }
    Vec2 getFromPos() const { return _from; }
    Vec2 getToPos() const { return _to; }

    void setMode(Particles::Mode mode) { _particles->setMode(mode); }

private:
    class Travel;
    Ref<Particles> _particles;
    Vec2 _from, _to;
    float _seconds = 0;
    bool _moving = false;
};
