#pragma once

#include "Classes/ui/main/AboutHero.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/store/DrawnHero.h"

// Reveals a new card, drawn or made of souls.
class StoreHeroCardAnimationView : public HomePopUp, public AboutHero {
public:
    static Ref<StoreHeroCardAnimationView> create() { return createWithInit<StoreHeroCardAnimationView>(); }
    void bind(Binder& layout) override;
    void onEnter() override;
    void loaded(gameobject::UserHero* hero) override;

private:
    void playMusic(float);
    void doDetail();

    Ref<gameobject::UserHero> _hero;
    HeroInLight _look;
    std::vector<Ref<Sprite>> _stars;
    Ref<Menu> _menu;
    Ref<MenuItem> _ensureBtn;
};
