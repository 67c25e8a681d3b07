#pragma once

#include "Classes/ui/card/HeroCardIconItem.h"

// Whom a dungeon's battle is against: the first few of its waves, and the boss.
struct Enemies {
    std::vector<Ref<HeroCardIconItem>> members;
    Ref<HeroCardIconItem> boss;

    void bind(Binder& layout) { layout.member("_member_card", members).member("_boss_card", boss); }
    // Ids of monsters.json. What the tables lack is passed over.
    void show(const std::vector<int>& waves) const;
};
