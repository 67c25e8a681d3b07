#pragma once

#include "Classes/util/GameObject.h"

// One step of a battle record: a hero acts, the next wave enters, or the battle ends. Teams are 1 (the player) and 2,
// places 0 to 8; item i of each list belongs to the hero at place i of BeHurtRoleCardIndex.
class WarSteps : public Object {
public:
    static Ref<WarSteps> create() { return make<WarSteps>(); }

    GAME_FIELD(int, Round) = 0;
    GAME_FIELD(int, Success) = 0;          // 1: victory
    GAME_FIELD(int, AttackTeamIndex) = 0;  // 0: nobody acts, the next wave enters
    GAME_FIELD(int, AttackRoleCardIndex) = 0;
    GAME_FIELD(int, BeHurtTeamIndex) = 0;
    GAME_FIELD(int, SkillID) = 0;
    GAME_FIELD(std::vector<int>, BeHurtRoleCardIndex);
    GAME_FIELD(std::vector<int>, Attack);  // damage or healing
    GAME_FIELD(std::vector<int>, Dead);
    GAME_FIELD(std::vector<int>, BountyType);
    GAME_FIELD(std::vector<int>, Crit);
    GAME_FIELD(int, BeDefeated) = 0;  // 1: defeat
};
