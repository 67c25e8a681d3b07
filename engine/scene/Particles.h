#pragma once

#include "engine/render/Texture.h"
#include "engine/scene/Node.h"

namespace engine {

class Plist;

// Many small pictures that fly. Runs while it is on the stage, also when hidden.
class Particles : public Node {
public:
    // Null when the file can't be read.
    static Ref<Particles> create(const std::string& file);
    static Ref<Particles> create(const Plist& values);

    // Free particles stay where they were born, so a moving source leaves a trail; grouped ones move with the parent.
    enum class Mode { free, grouped };
    void setMode(Mode mode) { _mode = mode; }
    void setSource(Vec2 point) { _source = point; }
    void setAngle(float degrees);  // 0 left, 90 up, 180 right
    std::size_t liveCount() const;

    void onEnter() override;
    void onExit() override;
    void draw(Renderer& renderer, const Transform& toWorld) override;

    Particles();
    ~Particles() override;

protected:
    virtual void tick(float seconds);

private:
    struct State;
    std::unique_ptr<State> _state;
    Mode _mode = Mode::free;
    Vec2 _source;
};

}  // namespace engine
