#pragma once

#include <array>

#include "Classes/control/DungeonControls.h"
#include "Classes/object/Dungeon.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/practice/Enemies.h"
#include "Classes/widgets/ClockWatch.h"

// An activity dungeon with its three difficulties.
class EctypeView : public HomePage, public Shows<control::DungeonScreen> {
public:
    static Ref<EctypeView> create() { return createWithInit<EctypeView>(); }
    void bind(Binder& layout) override;
    void shown() override;
    void renewed() override;
    void fightsTold() override { shown(); }
    void showBottomBar(MainMenuLayer& bar) override;
    void timeUpdate(float) override;
    void setActivityEctypal(const gameobject::ActivityEctypal* ectypal) { _ectypal = ectypal; }

private:
    struct Difficulty {
        Ref<MenuItem> button;
        Ref<Label> lock, manual, message;
        Ref<Sprite> padlock;
    };
    void showDifficulty(std::size_t difficulty);
    template <int difficulty>
    void fight();

    Ref<const gameobject::ActivityEctypal> _ectypal;
    Ref<Label> _ectypeName, _ectypeIntro;
    Enemies _enemies;
    std::array<Difficulty, 3> _difficulties;
    ClockWatch _clock;
};
