#pragma once

#include <set>

#include "Classes/widgets/Common.h"

class SpellEffectInfo;

namespace gameobject {
class Hero;
}

// What a battle will show, read ahead file by file, so that no strike has to wait for it. A battle takes over what the
// page before it has begun.
class BattlePictures : public Object {
public:
    BattlePictures();
    // The pictures that somebody keeps already, or fresh ones.
    static Ref<BattlePictures> current();
    // The same for the battle itself; the next one begins with fresh ones.
    static Ref<BattlePictures> take();

    // Files are read in the order of asking; again: no effect.
    void want(const std::string& file);  // a picture, a sheet, a layout or a sound
    void wantSpell(int skill);
    void wantFigure(const gameobject::Hero& hero);
    // One more file, once another thread has decoded it. False when all are there.
    bool readNext();

    // What a skill looks like; null without the table.
    static const SpellEffectInfo* looksOf(int skill);

private:
    std::set<std::string> _known;
    std::vector<std::string> _wanted;
    std::size_t _read = 0;  // of them
    std::vector<Ref<Object>> _held;
};
