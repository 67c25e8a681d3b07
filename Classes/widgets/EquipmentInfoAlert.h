#pragma once

#include "Classes/widgets/EquipmentDetail.h"
#include "Classes/widgets/PopUp.h"

// A piece of equipment to look at, wherever its icon is tapped.
class EquipmentInfoAlert : public PopUp {
public:
    static Ref<EquipmentInfoAlert> create() { return createWithInit<EquipmentInfoAlert>(); }
    void bind(Binder& layout) override {
        PopUp::bind(layout);
        layout.member("detail", _detail);
    }
    void load(const gameobject::UserEquipment* piece, const gameobject::UserHero* wearer) {
        _detail->load(*piece, wearer, EquipmentDetail::Bonuses::reached);
    }

private:
    Ref<EquipmentDetail> _detail;
};
