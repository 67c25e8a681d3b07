#pragma once

#include "Classes/widgets/ChoiceList.h"
#include "Classes/widgets/HeroCardIconItem.h"

// One of the player's pieces of equipment.
class HeroEquipmentBagCell : public RecordRow<gameobject::UserEquipment>, public ChoiceRow {
public:
    static Ref<HeroEquipmentBagCell> create() { return make<HeroEquipmentBagCell>(); }
    void bind(Binder& layout) override;
    void onInit(gameobject::UserEquipment* piece) override;
    void setStatus(SELECT_STATUS status) override { _cellNotSelect->setVisible(status != SELECT_STATUS::selected); }

private:
    Ref<Sprite> _cellNotSelect;
    Ref<HeroCardIconItem> _eqIcon;
    Ref<Label> _eqName, _heroName, _eqAttrFirst, _eqAttrSecond;
};
