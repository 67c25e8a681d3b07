#include "Classes/ui/main/HomeScreen.h"

void HomeScreen::opened() {
    SequencePlayer::of(this)->onEnd(nullptr);
    begun();
}

void HomeScreen::leave(bool playing) {
    _isClosing = true;
    closing();
    SequencePlayer* player = SequencePlayer::of(this);
    if (!player || !playing) return close();
    player->onEnd({this, &HomeScreen::left});
    player->run("close");
}

void HomeScreen::left() {
    SequencePlayer::of(this)->onEnd(nullptr);
    close();
}
