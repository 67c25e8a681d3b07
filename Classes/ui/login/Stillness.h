#pragma once

#include "Classes/widgets/Common.h"

// Lets the login stand still once nobody has touched it for a while: a picture that doesn't change isn't drawn again,
// which spares a phone's battery. Any touch wakes it.
class Stillness : public Layer {
public:
    static constexpr float after = 60;  // seconds

    static Ref<Stillness> create() { return createWithInit<Stillness>(); }
    bool init() override;
    void onEnter() override;
    void onExit() override;
    bool touchBegan(const Touch&) override;
    // Something else than a touch moves the login on.
    static void end();

private:
    void wake();
    void rest(float);
};
