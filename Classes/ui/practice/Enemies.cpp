#include "Classes/ui/practice/Enemies.h"

#include "Classes/util/ConfigDatabase.h"

void Enemies::show(const std::vector<int>& waves) const {
    constexpr std::size_t bossWave = 1, bossPlace = 7;
    const auto& tables = util::ConfigDatabase::shareConfigDatabase();
    const gameobject::Hero* leader = nullptr;
    std::size_t found = 0;
    for (std::size_t i = 0; i < waves.size(); ++i) {
        const Monsters* wave = tables.getMonsterByID(waves[i]);
        if (!wave) continue;
        if (i == bossWave) leader = tables.getHeroByID(wave->getPlaces()[bossPlace].heroID);
        for (const auto& place : wave->getPlaces())
            if (const auto* hero = tables.getHeroByID(place.heroID); hero && found < members.size())
                members[found++]->setGroupHero(hero);
    }
    for (std::size_t i = 0; i < members.size(); ++i) members[i]->setVisible(i < found);
    boss->setVisible(leader);
    if (!leader) return;
    boss->setGroupHero(leader);
    boss->setVisibleOccupationSprite(false);
}
