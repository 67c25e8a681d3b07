#pragma once

#include "Classes/ui/activity/ActivityPage.h"

// Wishes for gold, some each day, and a blessing for whoever comes back day after day.
class ActivityWish : public ActivityPage {
public:
    static Ref<ActivityWish> create() { return createWithInit<ActivityWish>(); }
    void bind(Binder& layout) override;
    void shown(ActivityTab) override;
    void refresh() override;
    void timeUpdate() override { refresh(); }

private:
    void doWish();
    void doAward();

    Ref<Node> _timeWishLayer;
    Ref<Label> _timeWishLabel, _wishTimesLabel, _wishTimesLabel2;
    Ref<MenuItem> _doWish, _doAward;
};
