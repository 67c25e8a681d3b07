#pragma once

#include "Classes/ui/main/WearPage.h"

// The player's pieces of one type, of which a hero may put on one.
class HeroEquipmentBagList : public WearPage {
public:
    static Ref<HeroEquipmentBagList> create() { return createWithInit<HeroEquipmentBagList>(); }
    HeroEquipmentBagList() : WearPage("装备", "请选择您所需要的装备!") {}
    // Lists all pieces of the type but the one that the hero wears.
    void setCheckArray(int type);
    void setSelectUserEquipment(const gameobject::UserEquipment* current) {
        _replaced = current ? current->getEquipmentCardID() : 0;
    }
    void back() override;

private:
    Ref<gameobject::UserHero> wearerOf(int id) const override;
    void putOn(int id) override;

    int _replaced = 0;
};
