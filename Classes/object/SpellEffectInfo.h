#pragma once

#include "Classes/util/GameObject.h"

// How a skill looks in battle: cut-in, charge at the attacker ("xufa"), flight, effects at the target ("outcome").
class SpellEffectInfo : public gameobject::GameObject {
    GAME_RECORD(SpellEffectInfo);

    GAME_FIELD(int, SpellID);
    GAME_FIELD(bool, HasFeature);
    GAME_FIELD(int, Feature);  // id of the special skill whose cut-in plays
    GAME_FIELD(bool, HasFly);
    GAME_FIELD(std::string, FlyParticle);
    GAME_FIELD(std::string, FlySprite);
    GAME_FIELD(std::string, FlyAnimationSprite);
    GAME_FIELD(int, FlyType);  // bits: 1 particles, 2 effect, 4 sprite, 8 once across the field
    GAME_FIELD(bool, HasOutCome);
    GAME_FIELD(int, OutComeType);
    GAME_FIELD(bool, HasXufa);
    GAME_FIELD(std::string, Xufa);
    GAME_FIELD(std::string, XufaAPoint);  // "{0.5,0.2}"
    GAME_FIELD(std::string, OutComeSound);
    GAME_FIELD(std::vector<std::string>, OutCome);
    GAME_FIELD(std::vector<std::string>, OutComeAPoint);  // one for each effect
};
