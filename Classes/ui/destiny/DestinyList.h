#pragma once

#include "Classes/ui/main/WearPage.h"

// The player's destinies that a hero may wear, on an empty place or in the place of another one.
class DestinyList : public WearPage {
public:
    static Ref<DestinyList> create() { return createWithInit<DestinyList>(); }
    DestinyList() : WearPage("命格", "请选择您所需要装备的命格!") {}
    void setSelectDestiny(gameobject::UserDestiny* replaced);
    void back() override;

private:
    bool fits(const gameobject::Destiny& kind) const;
    Ref<gameobject::UserHero> wearerOf(int id) const override;
    void putOn(int id) override;

    Ref<gameobject::UserDestiny> _replaced;
};
