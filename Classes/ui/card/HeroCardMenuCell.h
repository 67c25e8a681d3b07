#pragma once

#include "Classes/widgets/Common.h"

namespace gameobject {
class LockInfo;
}

// A button of the team page's menu of hero features.
class HeroCardMenuCell : public ListRow {
public:
    static constexpr int count = 10;

    static Ref<HeroCardMenuCell> create() { return make<HeroCardMenuCell>(); }
    void bind(Binder& layout) override;

    // Shows the feature of the number, locked when the player's level is too low.
    void onInit(int index);
    void setPressed(bool pressed);
    // Opens the feature, even a locked one: whoever calls looks at isLocked() first.
    void clickBtn();
    bool isLocked() const { return _LockBtn && _LockBtn->isVisible(); }
    // Why the feature is locked; null when the table doesn't have it.
    const gameobject::LockInfo* lockInfo() const;

private:
    Ref<Sprite> _sprite, _btnSprite, _LockBtn, _InfoSprite;
};
