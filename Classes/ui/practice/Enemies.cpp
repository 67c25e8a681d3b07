#include "Classes/ui/practice/Enemies.h"

#include "Classes/data/ConfigDatabase.h"

using util::tables;

void showEnemies(const std::vector<Ref<HeroCardIconItem>>& icons, const std::vector<int>& waves) {
    std::size_t found = 0;
    for (const int id : waves)
        if (const Monsters* wave = tables().getMonsterByID(id))
            for (const auto& place : wave->getPlaces())
                if (const auto* hero = tables().getHeroByID(place.heroID); hero && found < icons.size())
                    icons[found++]->setGroupHero(hero);
    for (std::size_t i = 0; i < icons.size(); ++i) icons[i]->setVisible(i < found);
}

void Enemies::show(const std::vector<int>& waves) const {
    constexpr std::size_t bossWave = 1, bossPlace = 7;
    showEnemies(members, waves);
    const Monsters* wave = waves.size() > bossWave ? tables().getMonsterByID(waves[bossWave]) : nullptr;
    const auto* leader = wave ? tables().getHeroByID(wave->getPlaces()[bossPlace].heroID) : nullptr;
    boss->setVisible(leader);
    if (!leader) return;
    boss->setGroupHero(leader);
    boss->setVisibleOccupationSprite(false);
}
