#pragma once

#include "Classes/data/UserItems.h"
#include "Classes/widgets/ChoiceList.h"

// A destiny: its picture moves in a ring of its quality. Layouts embed "HeroCardDestinyIcon.ccbi"; lists have it as a
// row. What the player owns comes before what is only told about.
class HeroCardDestinyIcon : public ListRow, public ChoiceRow {
public:
    static Ref<HeroCardDestinyIcon> create() { return make<HeroCardDestinyIcon>(); }
    void bind(Binder& layout) override;

    // As a row, whatever it was hidden for before.
    void show(gameobject::UserDestiny* destiny);
    void show(const gameobject::Destiny* kind);
    void setStatus(SELECT_STATUS status) override { setSelect(status == SELECT_STATUS::selected); }

    void loadData();
    void setSelect(bool selected) { _seleted->setVisible(selected); }
    // 1 ring in front and name, 2 ring behind and name, 3 ring in front alone.
    void setVisibleType(int type);

    GAME_FIELD(Ref<gameobject::UserDestiny>, UserDestiny);
    GAME_FIELD(Ref<const gameobject::Destiny>, Destiny);

private:
    void showPicture(const std::string& sheet);

    std::string _sheet;
    Ref<Object> _held;  // the sheet, as long as it moves
    Ref<Sprite> _sprite, _showkuang, _showLV, _seleted;
    Ref<Label> _destinyName, _destinyLV;
};
