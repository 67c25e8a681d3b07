#pragma once

#include "Classes/widgets/ReadAhead.h"

class SpellEffectInfo;

namespace gameobject {
class Hero;
}

// What a battle will show, read ahead, so that neither its beginning nor a strike has to wait for it. A battle takes
// over what the page before it has begun.
class BattlePictures : public ReadAhead {
public:
    BattlePictures();
    // The pictures that somebody keeps already, or fresh ones.
    static Ref<BattlePictures> current();
    // The same for the battle itself; the next one begins with fresh ones.
    static Ref<BattlePictures> take();

    // Who stands there from the beginning comes before all else.
    void wantFigure(const gameobject::Hero& hero);
    void wantSpell(int skill);
    // Runs this as soon as all that was wanted first is there, mostly at once. Until then the player can tap nothing.
    void whenFirstIsThere(const std::function<void()>& begin);

    // What a skill looks like; null without the table.
    static const SpellEffectInfo* looksOf(int skill);

    // For a battle that has no map of its own.
    const int anyMap;

private:
    void waitForFirst(const std::function<void()>& begin, const Ref<Node>& cover, const Weak<Object>& player);
    void read(const std::string& file) override;
};
