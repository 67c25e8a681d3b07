#pragma once

#include "Classes/control/PVPControl.h"
#include "Classes/ui/main/HomeScreen.h"
#include "Classes/ui/practice/PVPBoxes.h"
#include "Classes/widgets/ClockWatch.h"
#include "Classes/widgets/HeroCardIconItem.h"

// The arena: five opponents, the player's standing and his defence.
class PVPView : public HomePage, public Shows<control::ArenaScreen> {
public:
    static Ref<PVPView> create() { return createWithInit<PVPView>(); }
    void bind(Binder& layout) override;
    void shown() override;
    void showBottomBar(MainMenuLayer& bar) override;
    void renewed() override { loadDate(); }
    void timeUpdate(float) override;

    // ---- For the controller
    void onInit() override;
    void updateUI() override;

private:
    void loadDate();
    void showTimes();
    void showDefence();

    // ---- Fights
    void sendfight(Node* button);
    void selectEnemy(Node* button);
    void reflashOpponents();
    void buyFightTimes();
    void buyFightTimesOK();
    void coolOpponents();
    void coolOpponentsOK();
    void changeTeamer();

    // ---- Awards and lists
    void getReward0() { control::PVPControl::sharePVPControl().claimAward(false); }
    void getReward1() { control::PVPControl::sharePVPControl().claimAward(true); }
    void openRewardBox();
    void openRuleBox();
    void openRank();

    Ref<Label> _rankLabel, _winCount, _fightTimes, _pointLabel, _fightLabel, _resetTime, _againFight, _buyValue;
    Ref<Node> _buyNode;
    Ref<MenuItem> _buyFightTimes, _reflashOpponents, _coolOpponents;
    Ref<Sprite> _newDailySprite, _newWeekSprite;
    std::vector<Ref<HeroCardIconItem>> _teamer, _headIcon;
    // One for each opponent.
    std::vector<Ref<Node>> _enemy;
    std::vector<Ref<MenuItem>> _fightBTN, _enemyBTN;
    std::vector<Ref<Label>> _nameLabel, _enemyrank, _xdValue;
    std::vector<Ref<Sprite>> _winSeal;
    Weak<PVPAwardView> _chests;
    ClockWatch _clock;
};
