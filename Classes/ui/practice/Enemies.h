#pragma once

#include "Classes/widgets/HeroCardIconItem.h"

// The first few whom a battle is against. The waves are ids of monsters.json; what the tables lack is passed over.
void showEnemies(const std::vector<Ref<HeroCardIconItem>>& icons, const std::vector<int>& waves);

// The same for a dungeon, with its boss.
struct Enemies {
    std::vector<Ref<HeroCardIconItem>> members;
    Ref<HeroCardIconItem> boss;

    void bind(Binder& layout) { layout.member("_member_card", members).member("_boss_card", boss); }
    void show(const std::vector<int>& waves) const;
};
