#include "Classes/control/Screens.h"

#include "Classes/ui/activity/ActivityAwardItemCell.h"
#include "Classes/ui/activity/ActivityAwardList.h"
#include "Classes/ui/activity/ActivityBoxes.h"
#include "Classes/ui/activity/ActivityChange.h"
#include "Classes/ui/activity/ActivityRecover.h"
#include "Classes/ui/activity/ActivityShowList.h"
#include "Classes/ui/activity/ActivityView.h"
#include "Classes/ui/activity/ActivityViewCell.h"
#include "Classes/ui/activity/ActivityWish.h"
#include "Classes/ui/activity/DailyItemCell.h"
#include "Classes/ui/activity/DailyRewardDonghua.h"
#include "Classes/ui/activity/DailyRewardView.h"
#include "Classes/ui/activity/OpenServerActivityView.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openActivityView(gameobject::UserHero* toExchange) {
    if (!toExchange) return void(open(HomeSlot::activityView));
    openAs<ActivityView>(HomeSlot::activityView, [=](auto& view) { view.openChangeShow(toExchange); });
}

void HomeScene::openServerActivity() {
    open(HomeSlot::openServerActivityView);
}

void HomeScene::openDailyReward() {
    open(HomeSlot::dailyRewardView);
}

void HomeScene::openDailyView(const Ref<gameobject::Reward>& reward) {
    if (reward->getDetails().empty() && !screen<DailyRewardDonghua>()) return;
    openAs<DailyRewardDonghua>(HomeSlot::dailyRewardDonghua, [&](auto& view) { view.loadData(reward); });
}

namespace {

struct SignIn : Shows<control::SignInReward> {
    void openDailyView(const Ref<gameobject::Reward>& reward) override {
        if (HomeScene* home = HomeScene::getInstance()) home->openDailyView(reward);
    }
};

}  // namespace

void addActivityScreens() {
    static SignIn signIn;
    GameSceneControl::screenClasses()
        .add<ActivityView>("ActivityView")
        .add<ActivityViewCell>("ActivityViewCell")
        .add<ActivityAwardList>("ActivityAwardList")
        .add<ActivityAwardItemCell>("ActivityAwardItemCell")
        .add<DailyRewardView>("DailyRewardView")
        .add<DailyItemCell>("DailyItemCell")
        .add<DailyRewardDonghua>("DailyRewardDonghua")
        .add<OpenServerActivityView>("OpenServerActivityView")
        .add<ActivityLaohuji>("ActivityLaohuji")
        .add<LaohujiCell>("LaohujiCell")
        .add<ActivityChange>("ActivityChange")
        .add<ActivityBoxes>("ActivityBoxes")
        .add<ActivityWish>("ActivityWish")
        .add<ActivityRecover>("ActivityRecover")
        .add<ActivityShowList>("ActivityShowList")
        .add<ActivityShowItemCell>("ActivityShowItemCell");
}
