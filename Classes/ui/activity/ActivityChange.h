#pragma once

#include "Classes/ui/activity/ActivityPage.h"
#include "Classes/widgets/HeroCardIconItem.h"

// A surplus hero for another one of his quality.
class ActivityChange : public ActivityPage {
public:
    static Ref<ActivityChange> create() { return createWithInit<ActivityChange>(); }
    void bind(Binder& layout) override;
    void refresh() override;

private:
    gameobject::UserHero* chosen() const;
    void openCard();
    void getChangeAward();

    Ref<HeroCardIconItem> _card;
    Ref<Label> _name;
    Ref<MenuItem> _changBtn;
};
