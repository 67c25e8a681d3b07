#pragma once

#include "Classes/object/UserItems.h"
#include "Classes/widgets/Common.h"

// A destiny: its picture moves in a ring of its quality. Layouts embed "HeroCardDestinyIcon.ccbi"; lists may use it as
// a row. What the player owns comes before what is only told about.
class HeroCardDestinyIcon : public ListRow {
public:
    static Ref<HeroCardDestinyIcon> create() { return make<HeroCardDestinyIcon>(); }
    void bind(Binder& layout) override;

    ~HeroCardDestinyIcon() override { FrameCache::removeSheet(_sheet); }

    void loadData();
    void setSelect(bool selected) { _seleted->setVisible(selected); }
    // 1 ring in front and name, 2 ring behind and name, 3 ring in front alone.
    void setVisibleType(int type);

    GAME_FIELD(Ref<gameobject::UserDestiny>, UserDestiny);
    GAME_FIELD(Ref<const gameobject::Destiny>, Destiny);

private:
    void showPicture(const std::string& sheet);

    std::string _sheet;  // given back when the icon goes
    Ref<Sprite> _sprite, _showkuang, _showLV, _seleted;
    Ref<Label> _destinyName, _destinyLV;
};
