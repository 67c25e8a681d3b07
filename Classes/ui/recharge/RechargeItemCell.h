#pragma once

#include "Classes/data/Store.h"
#include "Classes/widgets/ChoiceList.h"

// Something that money buys. Both cards tell how long the running one lasts, and look as if nobody had chosen them.
class RechargeItemCell : public RecordRow<const gameobject::MonthVipItem>, public ChoiceRow {
public:
    static Ref<RechargeItemCell> create() { return make<RechargeItemCell>(); }
    void bind(Binder& layout) override;
    void onInit(const gameobject::MonthVipItem* product) override;
    void setStatus(SELECT_STATUS status) override;
    void setSelected(bool selected);

private:
    Ref<Label> _namelabel, _pricelabel, _desclabel;
    Ref<Sprite> _itemIcon, _selectedBack, _unselectedBack;
};
