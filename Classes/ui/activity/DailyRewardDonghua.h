#pragma once

#include "Classes/object/Reward.h"
#include "Classes/ui/main/HomeScreen.h"

// Shows what a day of the sign-in brought.
class DailyRewardDonghua : public HomeScreen {
public:
    virtual void loadData(const Ref<gameobject::Reward>& reward) = 0;
};
