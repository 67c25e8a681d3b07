#pragma once

#include "Classes/widgets/ChoiceList.h"
#include "Classes/widgets/HeroCardIconItem.h"

// One of the player's cards in the chooser.
class HeroCardItemCell : public RecordRow<gameobject::UserHero>, public ChoiceRow {
public:
    static Ref<HeroCardItemCell> create() { return make<HeroCardItemCell>(); }
    void bind(Binder& layout) override;
    void onInit(gameobject::UserHero* hero) override;

    void setStatus(SELECT_STATUS status) override;
    void setBattleStatus(bool fights) { _select_battle->setVisible(fights); }

private:
    Ref<HeroCardIconItem> _icon;
    Ref<Label> _namelabel, _hplabel, _attacklabel, _leader;
    Ref<Sprite> _select_sel, _select_battle, _select_noend, _nature, _back;
    Ref<Layer> _select_layer;
};
