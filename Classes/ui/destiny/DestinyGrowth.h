#pragma once

#include "Classes/data/UserItems.h"

// How far a destiny has grown, and how food changes that. The server reckons the same.
class DestinyGrowth {
public:
    explicit DestinyGrowth(const gameobject::UserDestiny& destiny);
    // With the exp of this food, or without it again.
    void eat(const gameobject::UserDestiny& food) { add(getTotalExp(food)); }

    int level() const { return _level; }
    int exp() const { return _exp; }
    int needed() const;  // for the next level; 0 at the top, and where the tables know none
    bool isFull() const { return _level >= gameobject::Destiny::topLevel; }
    int percent() const;

    static int getTotalExp(const gameobject::UserDestiny& food);

private:
    void add(int exp);

    const gameobject::DestinyExp* _costs;
    int _level, _exp;
};
