/*
 * Registers the skill screens under their class names for GameSceneControl, and opens the upgrade
 * page in its home slot for a given hero.
 */
#include "Classes/ui/main/HomeScene.h"
#include "Classes/ui/skill/LevelUpEffectView.h"
#include "Classes/ui/skill/SkillReset.h"
#include "Classes/ui/skill/SkillUpdate.h"
#include "Classes/widgets/GameSceneControl.h"

void HomeScene::openSkillUpdate(gameobject::UserHero* hero) {
    openFor(HomeSlot::skillUpdate, hero);
}

void addSkillScreens() {
    GameSceneControl::screenClasses()
        .add<SkillUpdate>("SkillUpdate")
        .add<SkillReset>("SkillReset")
        .add<LevelUpEffectView>("LevelUpEffectView");
}
