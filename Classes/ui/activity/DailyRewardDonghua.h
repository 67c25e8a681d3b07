#pragma once

#include "Classes/object/Reward.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/HeroCardIconItem.h"

// Shows what a day of the sign-in brought, and goes. The next day's gifts take the place of those on show.
class DailyRewardDonghua : public HomeScreen {
public:
    static Ref<DailyRewardDonghua> create() { return createWithInit<DailyRewardDonghua>(); }
    void bind(Binder& layout) override;
    void loadData(const Ref<gameobject::Reward>& reward);

private:
    std::vector<Ref<HeroCardIconItem>> _icons;
};
