#pragma once

#include "engine/engine.h"

// What the game shows while it has no login screen.
class WelcomeScreen : public engine::Layer {
public:
    static engine::Ref<WelcomeScreen> create() { return engine::createWithInit<WelcomeScreen>(); }
    static engine::Ref<engine::Scene> scene();

    void bind(engine::Binder& layout) override;
    void onLoaded() override;

private:
    void onGreet();
    void onSequenceEnd();

    engine::Ref<engine::Label> _greeting;
    int _greetings = 0;
};
