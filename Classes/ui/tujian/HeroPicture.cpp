#include "Classes/ui/tujian/HeroPicture.h"

#include <set>

#include "Classes/data/ConfigDatabase.h"

gameobject::List<HeroPicture> HeroPicture::all(const std::string& owned) {
    constexpr char nothing = '0';
    constexpr int base = 60;
    const auto& heros = util::tables().getHeros();
    // Heroes whom players can't have share number 0, which has no place here.
    std::set<int> numbers{0};
    for (const auto& hero : heros) numbers.insert(hero->getHeroPicIndex());
    gameobject::List<HeroPicture> pictures;
    for (std::size_t i = 0; i + 1 < numbers.size(); ++i) {
        pictures.push_back(make<HeroPicture>());
        if (i < owned.size() && owned[i] != nothing) pictures.back()->_owned = (owned[i] - base) & ~1;
    }
    for (const auto& hero : heros) {
        const int number = hero->getHeroPicIndex();
        if (number < 1 || number > int(pictures.size())) continue;
        HeroPicture& picture = *pictures[std::size_t(number) - 1];
        if (!picture._first) picture._first = hero.get();
        if (isQuality(hero->getHeroQuality())) {
            auto& place = picture._heros[std::size_t(hero->getHeroQuality())];
            if (!place) place = hero.get();
        }
    }
    return pictures;
}
