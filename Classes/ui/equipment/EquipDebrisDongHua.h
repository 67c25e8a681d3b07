#pragma once

#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardIconItem.h"

// Reveals a piece of equipment that was made of fragments.
class EquipDebrisDongHua : public HomePopUp {
public:
    static Ref<EquipDebrisDongHua> create() { return createWithInit<EquipDebrisDongHua>(); }
    void bind(Binder& layout) override;
    void setUserEquipment(gameobject::UserEquipment* piece);

private:
    void doDetail();

    Ref<gameobject::UserEquipment> _piece;
    Ref<HeroCardIconItem> _equipIcon;
    Ref<Label> _equipName;
};
