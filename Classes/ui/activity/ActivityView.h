#pragma once

#include "Classes/control/ActivityControl.h"
#include "Classes/ui/activity/ActivityPage.h"
#include "Classes/ui/activity/ActivityViewCell.h"
#include "Classes/ui/main/HomeScreen.h"

// The activity centre: a page for each tab, and marks on the tabs where something waits.
class ActivityView : public HomePage, public Shows<control::ActivityScreen> {
public:
    static Ref<ActivityView> create() { return createWithInit<ActivityView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;
    void renewed() override;
    void timeUpdate(float seconds) override;

    // A tab that is open already asks for its data again.
    void openPage(ActivityTab tab);
    // Where a card is exchanged for another one; the player chose this.
    void openChangeShow(gameobject::UserHero* card);
    // Null when none is chosen, and once it has been exchanged.
    gameobject::UserHero* getUserHero() const { return player().getUserHeroByID(_cardID); }
    void refreshPrompt() override;

private:
    void chooseTab(ActivityViewCell* row);
    void openActivityShow() { openPage(ActivityTab::activityShow); }
    void showTabs();

    Ref<RecordList> _list;
    gameobject::List<ActivityTabLook> _looks;
    int _cardID = 0;
    ActivityTab _tab = ActivityTab::dailyTask;
};
