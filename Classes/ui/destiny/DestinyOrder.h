#pragma once

#include "Classes/data/UserItems.h"

// By quality, then by level.
inline bool bestFirst(const Ref<gameobject::UserDestiny>& a, const Ref<gameobject::UserDestiny>& b) {
    const auto rank = [](const gameobject::UserDestiny& one) {
        return std::pair(one.getDestiny()->getQuality(), one.getLevel());
    };
    return rank(*a) > rank(*b);
}
