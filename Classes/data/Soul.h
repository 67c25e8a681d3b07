#pragma once

#include "Classes/object/Hero.h"

namespace gameobject {

// Souls of one hero: enough of them make a card.
class CardSoul : public GameObject {
    GAME_RECORD(CardSoul);

    GAME_FIELD(Ref<const Hero>, Card);
    GAME_FIELD(int, Count);
};

// Souls of all kinds, as a stock or as a gain.
class Soul : public GameObject {
    GAME_RECORD(Soul);

public:
    void addSoul(const Soul& gain);

    GAME_FIELD(int, ID);
    GAME_FIELD(int, UserID);
    GAME_FIELD(int, UserUpgradeSoul);
    GAME_FIELD(int, UserGoldSoul);
    GAME_FIELD(int, UserWoodSoul);
    GAME_FIELD(int, UserWaterSoul);
    GAME_FIELD(int, UserFireSoul);
    GAME_FIELD(int, UserEarthSoul);
    GAME_OPEN_FIELD(List<CardSoul>, CardSouls);
};

}  // namespace gameobject
