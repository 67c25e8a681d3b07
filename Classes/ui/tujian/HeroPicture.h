#pragma once

#include <array>

#include "Classes/object/Hero.h"

// A picture of the gallery: one figure in all the qualities that the game has it in.
class HeroPicture : public Object {
public:
    static constexpr int qualities = 5;

    // The pictures from number 1 on; a number that no hero has stays empty. What is owned is a character for each
    // picture: '0' for nothing, else 60 and a bit for each quality.
    static gameobject::List<HeroPicture> all(const std::string& owned);

    const gameobject::Hero* hero(int quality) const {
        return isQuality(quality) ? _heros[std::size_t(quality)] : nullptr;
    }
    const gameobject::Hero* first() const { return _first; }  // of the table; null: empty
    bool isOwned(int quality) const { return isQuality(quality) && _owned >> quality & 1; }
    bool isOwned() const { return _owned != 0; }

private:
    static bool isQuality(int quality) { return quality >= 1 && quality <= qualities; }

    std::array<const gameobject::Hero*, qualities + 1> _heros{};
    const gameobject::Hero* _first = nullptr;
    int _owned = 0;  // bits
};
