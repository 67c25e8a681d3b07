#pragma once

#include "Classes/widgets/HeroCardIconItem.h"
#include "Classes/widgets/PopUp.h"
#include "Classes/widgets/RecordList.h"
#include "Classes/widgets/Tabs.h"

// The arena's pop-ups but for its reward table.

// The best players, and the player's own place.
class PVPRankView : public PopUp {
public:
    static Ref<PVPRankView> create() { return createWithInit<PVPRankView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;

private:
    Ref<RecordList> _rankList;
    Ref<Label> _idxLabel, _nameLabel, _pointLabel;
};

// The chests of day and week. The one that the player has earned can be opened.
class PVPAwardView : public PopUp {
public:
    static Ref<PVPAwardView> create() { return createWithInit<PVPAwardView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void showEarned();

private:
    struct Chests {
        std::vector<Ref<Sprite>> backs;
        std::vector<Ref<MenuItem>> buttons;
        void show(const std::string& pictures, int earned) const;
    };
    void openDay() { _tabs.choose(_openDay); }
    void openWeek() { _tabs.choose(_openWeek); }
    void getDayAward();
    void getWeekAward();

    Ref<MenuItem> _openDay, _openWeek;
    Ref<Layer> _dayLayer, _weekLayer;
    Chests _day, _week;
    Tabs _tabs;
};

// Whom an opponent sends into the fight.
class PVPInfoOpponent : public PopUp {
public:
    static Ref<PVPInfoOpponent> create() { return createWithInit<PVPInfoOpponent>(); }
    void bind(Binder& layout) override;
    void loadUIdata(const gameobject::PVPOpponent& opponent);

private:
    Ref<Label> _nameLabel, _rankLabel, _pointLabel, _fightLabel;
    std::vector<Ref<HeroCardIconItem>> _teamer;
};
