#pragma once

#include "Classes/control/ActivityControl.h"
#include "Classes/ui/activity/ActivityPage.h"
#include "Classes/ui/activity/ActivityViewCell.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/RecordList.h"

// The activity centre: a page for each tab, and marks on the tabs where something waits.
class ActivityView : public HomePage, public Shows<control::ActivityScreen> {
public:
    static Ref<ActivityView> create() { return createWithInit<ActivityView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;
    void timeUpdate(float seconds) override;

    // A tab that is open already asks for its data again.
    void openPage(ActivityTab tab);
    void refreshPrompt() override;

private:
    void chooseTab(ActivityViewCell* row);
    void openActivityShow() { openPage(ActivityTab::activityShow); }
    void showTabs();

    Ref<RecordList> _list;
    gameobject::List<ActivityTabLook> _looks;
    ActivityTab _tab = ActivityTab::dailyTask;
};
