#pragma once

#include "Classes/object/Dungeon.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/practice/Enemies.h"
#include "Classes/widgets/RecordList.h"

class BaokuItem;

// A dungeon of the treasure house: the stages that the player has cleared, and the next one on top.
class BaokuEctype : public HomePage {
public:
    static Ref<BaokuEctype> create() { return createWithInit<BaokuEctype>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;
    void renewed() override { send(); }
    void showBottomBar(MainMenuLayer& bar) override;

    // ---- For the rows
    const gameobject::EquipMission* getEquipMission() const { return _chosen.get(); }
    void fight(const gameobject::EquipMission& stage);

private:
    void choose(BaokuItem* row);
    void send();

    Ref<RecordList> _list;
    Ref<Label> _ectypeName, _ectypeIntro;
    Ref<Label> _bossIcon;
    Enemies _enemies;
    Ref<const gameobject::EquipMission> _chosen;  // whose enemies are shown
};

// A stage.
class BaokuItem : public RecordRow<const gameobject::EquipMission> {
public:
    static Ref<BaokuItem> create() { return make<BaokuItem>(); }
    void bind(Binder& layout) override;
    void onInit(const gameobject::EquipMission* stage) override;

private:
    void onFight();

    Ref<Label> _name, _tili, _barrierIdx;
    Ref<MenuItem> _fightBTN;
    Ref<Node> _unsel, _sel, _newSprite, _passSprite;
};
