#pragma once

#include "Classes/widgets/Common.h"

// An emitter whose source can travel, so that it leaves a trail. It stands where its parent puts it; the source starts
// there.
class ParticleSystemQuad : public Node {
public:
    // Null when the particle file can't be read.
    static Ref<ParticleSystemQuad> create(const std::string& file);

    // Turns the emission along the way. The answer takes the source along when any node runs it.
    Ref<Action> motion(Vec2 from, Vec2 to, float time);

private:
    class Travel;
    Ref<Particles> _particles;
};
