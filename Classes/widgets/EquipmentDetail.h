#pragma once

#include "Classes/widgets/HeroCardIconItem.h"

// What a piece gives: what its type is worn for, and what else. A piece of an unknown type shows neither.
void showStats(const gameobject::Equipment& piece, Label& main, Label& other);

// All about a piece of equipment: what it gives, who may wear it, and its set with what a hero wears of it. Layouts
// embed "equipmentDetail.ccbi".
class EquipmentDetail : public Layer {
public:
    static Ref<EquipmentDetail> create() { return createWithInit<EquipmentDetail>(); }
    void bind(Binder& layout) override;

    // Which of the set's bonuses are lit: the one that counts, or every one that the hero has reached.
    enum class Bonuses { counting, reached };
    void load(const gameobject::UserEquipment& piece, const gameobject::UserHero* hero, Bonuses lit);

    Ref<Label> _nameLabel;

private:
    void showSet(const gameobject::Equipset& set, const gameobject::UserHero* hero, Bonuses lit);

    Ref<Label> _describe, _attrLabelF, _attrLabelS, _suitname, _limitLevel;
    Ref<Node> _nodeSuit1, _nodeSuit2, _nodeSuit3;
    Ref<HeroCardIconItem> _eqCurrentIcon;
    std::vector<Ref<Label>> _iconname;  // of the set, by type of equipment
    std::vector<Ref<HeroCardIconItem>> _eqSuitIcon;
};
