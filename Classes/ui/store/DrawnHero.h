#pragma once

#include "Classes/data/UserHero.h"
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

// One of several who are drawn at once, from a layout of his own.
class DrawnHero : public Node {
public:
    static Ref<DrawnHero> create() { return make<DrawnHero>(); }
    void bind(Binder& layout) override { _look.bind(layout); }
    void show(const gameobject::UserHero& card) {
        _look.show(card);
        setVisible(true);
    }

private:
    HeroInLight _look;
};
