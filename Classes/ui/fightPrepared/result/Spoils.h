#pragma once

#include "Classes/util/ReplyList.h"
#include "Classes/widgets/HeroCardIconItem.h"

// What a battle has brought, out of the list that control::FightControl describes, for all screens that show it. What
// they don't know is passed over.
struct Spoils {
    enum class Kind { gold, crystals, exp, points, upgradeSouls, goldSouls, stones };
    struct Amount {
        Kind kind;
        std::string text;
    };

    explicit Spoils(const util::ReplyList& rewards);

    std::vector<Amount> amounts;
    // One for each card, soul, piece and fragment.
    std::vector<Ref<HeroCardIconItem>> icons;

private:
    void addSouls(const gameobject::Soul& souls);
    void addIcon(Object* thing);
};

// A boss of the palace of heaven is stronger from now on, once his defeat is shown.
void takeBossLevel(const util::ReplyList& rewards);

// Icons in a layer: up to six in rows of three, more in rows of four. The layer moves so that a few stand in its
// middle.
struct IconGrid {
    Vec2 three, four;  // the first one's lower left corner
    float threeStep, fourStep, rowStep;

    void fill(Node& layer, const std::vector<Ref<HeroCardIconItem>>& icons) const;
};
