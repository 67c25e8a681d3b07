#pragma once

#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/store/DrawnHero.h"

// Reveals ten drawn cards: each has the stage to himself, then all stand together. A touch brings the next one at once.
class StoreHeroCardAniTenView : public HomePopUp {
public:
    static Ref<StoreHeroCardAniTenView> create() { return createWithInit<StoreHeroCardAniTenView>(); }
    void bind(Binder& layout) override;
    void onEnter() override;
    bool touchBegan(const Touch& touch) override;
    void onInit(const gameobject::List<gameobject::UserHero>& heroes) { _heroes = heroes; }

private:
    void showNext(float);
    void showAll();
    void doDetail();

    gameobject::List<gameobject::UserHero> _heroes;
    std::size_t _shown = 0;
    std::vector<Ref<DrawnHero>> _spriteNode;
    Ref<DrawnHero> _stage;
    Ref<Menu> _menu;
    Ref<MenuItem> _ensureBtn;
};
