#pragma once

#include "Classes/control/HeroCardControl.h"
#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/HeroLook.h"

// Where a fully grown hero becomes what he is next: as he is on the left, as he will be on the right.
class HerosEvolve : public HomePage, public AboutHero, public Shows<control::EvolveScreen> {
public:
    static Ref<HerosEvolve> create() { return createWithInit<HerosEvolve>(); }
    void bind(Binder& layout) override;
    void onLoaded() override { reLoadUI(); }

    void loaded(gameobject::UserHero* hero) override;
    void evolves(const gameobject::UserHero& card) override;

private:
    // A column of the page: one hero and his numbers.
    struct Column {
        StatLabels values;
        Ref<Label> level, fight, leader;
        Ref<Node> figure;
        void clear() const;
        void show(const gameobject::UserHero& hero) const;
    };
    void selectupGrade();
    void evolve();
    void reLoadUI();
    void jinhuaStoryComplete();

    Ref<gameobject::UserHero> _userHero;
    bool _isTelling = false;

    Ref<MenuItem> _main, _ok;
    Column _now, _next;
    Ref<Label> _namettf, _needGhostValue, _description, _evolveValue;
    Ref<Sprite> _occupation, _wuxing;
    Ref<Layer> _bodyBack, _costLayer;
    Ref<Node> _evolveBodyBack, _spriteNode3;
};
