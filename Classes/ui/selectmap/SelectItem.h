/*
 * Pairs a mission with its newest and chosen flags for one row of the mission list. The flags are
 * fixed at creation, so a change of either needs new records, which SelectMapLayer::showChosen
 * makes.
 */
#pragma once

#include "Classes/object/Missions.h"
#include "Classes/widgets/RecordList.h"

struct ListedMission : Object {
    ListedMission(Ref<const Missions> mission, bool isNewest, bool isChosen)
        : mission(std::move(mission)), isNewest(isNewest), isChosen(isChosen) {}
    const Ref<const Missions> mission;
    const bool isNewest, isChosen;
};

// A mission of the map.
class SelectItem : public RecordRow<ListedMission> {
public:
    static Ref<SelectItem> create() { return make<SelectItem>(); }
    void bind(Binder& layout) override;
    void onInit(ListedMission* entry) override;

private:
    void onFight();

    Ref<MenuItem> _fightBTN;
    Ref<Label> _name, _tili, _barrierIdx;
    Ref<Sprite> _unsel, _sel, _newSprite, _passSprite, _bossSprite;
};
