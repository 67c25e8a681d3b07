#include "Classes/widgets/LineUp.h"

#include "Classes/data/DataManager.h"
#include "Classes/widgets/Common.h"

namespace lineup {

namespace {

std::string keyOf(int hero) {
    return format("%dpos%d", player().getUserID(), hero);
}

}  // namespace

gameobject::List<gameobject::UserHero> heroes() {
    gameobject::List<gameobject::UserHero> all = player().getFighterMembers();
    if (const auto& captain = player().getCaptainObj()) all.insert(all.begin(), captain);
    return all;
}

int lastCell(int hero) {
    return Settings::integer(keyOf(hero));
}

void remember(int hero, int cell) {
    Settings::set(keyOf(hero), cell);
}

std::string entry(const gameobject::UserHero& hero, int cell) {
    return format("%d|%d", hero.getCardID(), cell);
}

}  // namespace lineup
