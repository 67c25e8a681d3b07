#pragma once

#include "Classes/object/Reward.h"
#include "Classes/widgets/RecordList.h"

// A day of the sign-in calendar.
class DailyItemCell : public RecordRow<const gameobject::Reward> {
public:
    static Ref<DailyItemCell> create() { return make<DailyItemCell>(); }
    void bind(Binder& layout) override;
    void onInit(const gameobject::Reward* day) override;
    int day() const { return index() + 1; }
    void select(bool chosen) { _spriteSelected->setVisible(chosen); }

private:
    Ref<Sprite> _spriteSelected, _spriteNormal, _spriteDisable, _getedSprite, _gift;
    Ref<Label> _lableDay, _number;
};
