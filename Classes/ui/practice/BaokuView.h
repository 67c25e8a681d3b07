#pragma once

#include "Classes/control/DungeonControls.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/widgets/ClockWatch.h"

// The treasure house: four dungeons, each under its beast. One is fought at a time, from its first stage to its last.
class BaokuView : public HomePage, public Shows<control::TreasureHouseScreen> {
public:
    static Ref<BaokuView> create() { return createWithInit<BaokuView>(); }
    void bind(Binder& layout) override;
    void shown() override;
    void renewed() override;
    void showBottomBar(MainMenuLayer& bar) override;
    void timeUpdate(float) override;

    // ---- For the controller
    void reLoad() override;

private:
    static constexpr int dungeonCount = 4;
    template <int dungeon>
    void openView();
    void doResetOK();
    void doBuyOK();
    void sendResetOrBuy();
    void back();

    Ref<MenuItem> _buttons[dungeonCount];
    ClockWatch _clock;
};
