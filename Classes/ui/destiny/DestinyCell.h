#pragma once

#include "Classes/widgets/HeroCardDestinyIcon.h"

// A destiny in the list of those that a hero could wear.
class DestinyCell : public RecordRow<gameobject::UserDestiny>, public ChoiceRow {
public:
    static Ref<DestinyCell> create() { return make<DestinyCell>(); }
    void bind(Binder& layout) override;
    void onInit(gameobject::UserDestiny* destiny) override;
    void setStatus(SELECT_STATUS status) override { _cellNotSelect->setVisible(status != SELECT_STATUS::selected); }

private:
    Ref<Node> _cellNotSelect;
    Ref<HeroCardDestinyIcon> _destinyIcon;
    Ref<Label> _destinyName, _heroName, _destinyLV, _destinyAttr;
};
