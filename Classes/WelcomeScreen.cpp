#include "Classes/WelcomeScreen.h"

using namespace engine;

Ref<Scene> WelcomeScreen::scene() {
    return readLayoutScene("welcome.ccbi", LayoutClasses().add<WelcomeScreen>("WelcomeScreen"));
}

void WelcomeScreen::bind(Binder& layout) {
    layout.member("_greeting", _greeting).handler("greet:", &WelcomeScreen::onGreet);
}

void WelcomeScreen::onLoaded() {
    SequencePlayer::of(this)->onEnd({this, &WelcomeScreen::onSequenceEnd});
}

void WelcomeScreen::onGreet() {
    ++_greetings;
    _greeting->setText(format("道友有礼！\n这是第 %d 次问候。", _greetings));
    runSequence(this, "greet");
}

void WelcomeScreen::onSequenceEnd() {
    runSequence(this, "alive");
}
