#pragma once

#include <array>

#include "Classes/util/GameObject.h"

// One enemy wave: up to nine heroes on the 3 x 3 grid, the line nearest to the opponent first.
class Monsters : public gameobject::GameObject {
public:
    struct Place {
        int heroID = 0;  // below 1: empty
        int level = 0;
    };
    const std::array<Place, 9>& getPlaces() const { return _places; }

#define GAME_PLACE(number)                   \
    int getHero##number##ID() const {        \
        return _places[number - 1].heroID;   \
    }                                        \
    int getHero##number##Level() const {     \
        return _places[number - 1].level;    \
    }                                        \
    void setHero##number##ID(int id) {       \
        _places[number - 1].heroID = id;     \
    }                                        \
    void setHero##number##Level(int level) { \
        _places[number - 1].level = level;   \
    }
    GAME_PLACE(1)
    GAME_PLACE(2)
    GAME_PLACE(3)
    GAME_PLACE(4)
    GAME_PLACE(5)
    GAME_PLACE(6)
    GAME_PLACE(7)
    GAME_PLACE(8)
    GAME_PLACE(9)
#undef GAME_PLACE

    GAME_RECORD(Monsters);

    GAME_FIELD(int, MonsterID);
    GAME_FIELD(int, Boss);

private:
    std::array<Place, 9> _places;
};

// The scripted first battle of a new account.
class GuideWar : public gameobject::GameObject {
    GAME_RECORD(GuideWar);

    GAME_FIELD(std::string, MapName);
    GAME_FIELD(int, MapId) = 1;
    GAME_FIELD(gameobject::List<Monsters>, Monsters);
    GAME_FIELD(std::string, FightData);

public:
    // The player's heroes for this battle, place by place. The database leaves only those that exist.
    const std::array<Monsters::Place, 9>& getCards() const { return _cards; }
    void clearCard(std::size_t place) { _cards.at(place) = {}; }

private:
    std::array<Monsters::Place, 9> _cards;
};
