#pragma once

#include "Classes/object/Dungeon.h"
#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/RecordList.h"

// A floor of the tower. Only the next one can be fought.
class TowerItemCell : public RecordRow<const gameobject::Tower> {
public:
    static Ref<TowerItemCell> create() { return make<TowerItemCell>(); }
    void bind(Binder& layout) override;
    void onInit(const gameobject::Tower* floor) override;

    GAME_FIELD(bool, IsOpen);

private:
    void showBoss(const gameobject::Tower& floor);

    Ref<Label> _idxLabel, _desLabel, _pointLabel;
    Ref<HeroCardIconItem> _icon;
    Ref<Sprite> _itemSprite;
};
