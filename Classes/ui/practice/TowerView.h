#pragma once

#include "Classes/control/TowerControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/ClockWatch.h"
#include "Classes/widgets/RecordList.h"

class TowerItemCell;

// The tower of demons: the floors that the player has cleared since the last reset, and the next one on top.
class TowerView : public HomePage, public Shows<control::TowerScreen> {
public:
    static Ref<TowerView> create() { return createWithInit<TowerView>(); }
    void bind(Binder& layout) override;
    void onLoaded() override;
    void shown() override;
    void showBottomBar(MainMenuLayer& bar) override;
    void renewed() override { loadDate(); }
    void timeUpdate(float) override;
    void closing() override { control::TowerControl::settle(); }

    // ---- For the controller
    void updateUI() override;
    void onOnekey() override;

private:
    void loadDate();
    void openRank();
    void reset();
    void onReset();
    void climb();
    void onFight(TowerItemCell* row);

    Ref<Label> _topScore, _curScore;
    Ref<MenuItem> _reset, _onekey;
    Ref<RecordList> _towerList;
    ClockWatch _clock;
};
