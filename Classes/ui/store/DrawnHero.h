#pragma once

#include "Classes/object/UserHero.h"
#include "Classes/widgets/Common.h"

// A new hero in the light of his quality, as layouts show him.
class HeroInLight {
public:
    void bind(Binder& layout);
    void show(const gameobject::UserHero& card);

private:
    Ref<Node> _spriteNode;
    Ref<Label> _name;
    std::vector<Ref<Sprite>> _light;
};

// One of several who are drawn at once. Each has the stage to himself before he takes his place.
class DrawnHero : public Node {
public:
    static Ref<DrawnHero> create() { return make<DrawnHero>(); }
    void bind(Binder& layout) override { _look.bind(layout); }
    void appear(const gameobject::UserHero& card);
    void stepBack();

private:
    HeroInLight _look;
    Vec2 _place;
};
