#pragma once

#include "Classes/ui/activity/ActivityPage.h"

// Full stamina, once at noon and once in the evening.
class ActivityRecover : public ActivityPage {
public:
    static Ref<ActivityRecover> create() { return createWithInit<ActivityRecover>(); }
    void bind(Binder& layout) override;
    void refresh() override;
    void timeUpdate() override { refresh(); }

private:
    void doRecover();

    Ref<Node> _timeLayer;
    Ref<Label> _timeLabel;
    Ref<MenuItem> _doRecover;
};
