#pragma once

#include "Classes/control/DungeonControls.h"
#include "Classes/object/Dungeon.h"
#include "Classes/ui/main/HomeScreen.h"

// The activity dungeons. Each is open on some days of the week.
class SeaView : public HomePage, public Shows<control::DungeonScreen> {
public:
    static Ref<SeaView> create() { return createWithInit<SeaView>(); }
    void bind(Binder& layout) override;
    void shown() override;
    void showBottomBar(MainMenuLayer& bar) override;
    void timeUpdate(float) override { showOpen(); }

    // ---- For the controller
    void fightsTold() override;

private:
    void showOpen();
    void openSelectView(Node* button);

    std::vector<Ref<MenuItem>> _selectBtn;
    std::vector<Ref<Label>> _openDays;
    Ref<const gameobject::ActivityEctypal> _chosen;
};
