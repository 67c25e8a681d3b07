#pragma once

#include "Classes/ui/activity/ActivityPage.h"
#include "Classes/widgets/RecordList.h"

class ActivityAwardItemCell;

// The tasks of the activity centre: those of the day, or the lasting ones. What is done stands first.
class ActivityAwardList : public ActivityPage {
public:
    static Ref<ActivityAwardList> create() { return createWithInit<ActivityAwardList>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown(ActivityTab tab) override;
    void refresh() override;

private:
    void touchRow(ActivityAwardItemCell* row);

    Ref<RecordList> _list;
    bool _daily = true;
};
