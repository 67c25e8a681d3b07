#pragma once

#include "Classes/data/UserHero.h"
#include "Classes/widgets/PopUp.h"

// The layer that fills a whole scene: home, world map, battle. The scene switcher knows them as this.
class SceneLayer : public engine::Layer {
public:
    // Closes the open screens.
    virtual void visibleAll() {}
    // Where the battle preparation stands; null: this scene doesn't show it.
    virtual engine::Node* fightPreparedParent() { return nullptr; }
    // Takes away what tells of a battle's end.
    virtual void leaveFight() {}
    // Opens in the next scene of this kind what is open here; null: its first page will do.
    virtual std::function<void()> wayBack() { return nullptr; }
    // Shows what can't be opened again: the scene keeps its size meanwhile.
    virtual bool showsResults() const { return false; }
};

// The screens that the switcher opens for others, as it knows them. Their classes register in
// GameSceneControl::screenClasses().
class FightPreparation : public engine::Layer {
public:
    virtual void setfightType(int type) = 0;
    virtual void setfightId(int id) = 0;
    // The buttons of the bottom bar, which it turns to itself.
    virtual void enterFight() = 0;
    virtual void back() = 0;
    virtual void showBottomBar() {}
    // Whether the player has moved a hero.
    virtual bool getIsSetFightPrepared() const { return false; }
};

class CardInfo : public PopUp {
public:
    virtual void loadUserHero(gameobject::UserHero* hero) = 0;
    virtual void loadUserHeros(const gameobject::List<gameobject::UserHero>& heros) = 0;
};
