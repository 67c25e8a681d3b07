#include "Classes/GameApplication.h"

#include "Classes/WelcomeScreen.h"

bool GameApplication::started() {
    const auto scene = WelcomeScreen::scene();
    if (scene) engine::Stage::get().show(scene);
    return scene != nullptr;
}
