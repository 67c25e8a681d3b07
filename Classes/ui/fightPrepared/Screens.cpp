#include "Classes/control/FightControl.h"
#include "Classes/fight/FightScene.h"
#include "Classes/ui/fightPrepared/FightPreparedLayer.h"
#include "Classes/ui/fightPrepared/result/FailedResultView.h"
#include "Classes/ui/fightPrepared/result/FightResultLayer.h"
#include "Classes/ui/fightPrepared/result/LevelUpResultLayer.h"
#include "Classes/ui/fightPrepared/result/SweepView.h"
#include "Classes/ui/fightPrepared/result/WinResultView.h"
#include "Classes/ui/main/BattleTypes.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

// From an answer into the battle, wherever the player is by then.
class Battles : public Shows<control::BattleGround> {
    void enterBattle(const control::Battle& battle) override {
        const BattleType* type = findBattleType(battle.command);
        if (!type) return;
        GameSceneControl::getInstance().fromFight = true;  // from now on the scene stays as it is
        FightScene::prepare(type->type, battle.defender.get())->whenFirstIsThere([battle, type] {
            enter(battle, *type);
        });
    }

    static void enter(const control::Battle& battle, const BattleType& type) {
        auto& scenes = GameSceneControl::getInstance();
        scenes.setIsPVP(type.returnTo);
        scenes.dramaMissionId = battle.finishedMap;
        if (type.type == fighttype::mission) scenes.setGuideFight(true);
        scenes.visibleAll();
        FightScene::start(battle.record, type.type, battle.rewards.get(), battle.defender.get(),
                          battle.defenderTactics);
    }
};

}  // namespace

void addFightScreens() {
    GameSceneControl::screenClasses()
        .add<FightPreparedLayer>("FightPreparedLayer")
        .add<WinResultView>("WinResultView")
        .add<WinResultLayer>("WinResultLayer")
        .add<FailedResultView>("FailedResultView")
        .add<FightResultLayer>("FightResultLayer")
        .add<LevelUpResultLayer>("LevelUpResultLayer")
        .add<SweepView>("SweepView")
        .add<SweepItem>("SweepItem");
    static Battles battles;
}
