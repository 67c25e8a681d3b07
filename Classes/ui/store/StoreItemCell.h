#pragma once

#include "Classes/data/Store.h"
#include "Classes/widgets/ChoiceList.h"

// Goods with their price, and how many the player can still have today.
class StoreItemCell : public RecordRow<gameobject::StoreItem>, public ChoiceRow {
public:
    static Ref<StoreItemCell> create() { return make<StoreItemCell>(); }
    void bind(Binder& layout) override;
    void onInit(gameobject::StoreItem* goods) override;
    void setStatus(SELECT_STATUS status) override;

private:
    Ref<Label> _namelabel, _desclabel, _pricelabel, _remainlabel;
    Ref<Sprite> _remainSprite, _gold, _ingot, _jifen, _icon, _discountSprite, _timeLimitSprite;
    Ref<Sprite> _selectedBack, _selectedLabel, _unselectedBack;
};
