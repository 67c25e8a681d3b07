#pragma once

#include "Classes/object/Tactics.h"
#include "Classes/widgets/RecordList.h"

// A formation in the list.
class FormationItem : public RecordRow<gameobject::Tactics> {
public:
    static Ref<FormationItem> create() { return make<FormationItem>(); }
    void bind(Binder& layout) override;
    void onInit(gameobject::Tactics* formation) override;
    void select();
    void unselect();

private:
    void playflash();
    void flashed();

    std::vector<Ref<Sprite>> _cellUpSprite;
    Ref<Sprite> _elementItem, _cellSprite, _cellSpriteNo, _cellglow, _celldiSprite, _cellSelect, _element;
    Ref<Label> _nameLabel;
};
