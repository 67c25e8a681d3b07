#pragma once

#include "Classes/util/ReplyList.h"
#include "Classes/widgets/Common.h"

// What a battle's end opens, as the battle knows it. The classes register in GameSceneControl::screenClasses(), each
// under the name that stands behind it. Without one the player is led back at once. All of them leave the battle by
// GameSceneControl::leaveFromFight().

class BattleVictory : public Layer {  // "WinResultView", WinResult.ccbi: stands as laid out
public:
    // The rewards are what FightScene::setFightResultArr was given.
    virtual void fillData(const util::ReplyList& rewards, int success) = 0;
};

// "FailedResultView", failedResult.ccbi: any node; stands in the middle of the window.
