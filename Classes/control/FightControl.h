#pragma once

#include "Classes/control/Control.h"
#include "Classes/data/MapFormat.h"

namespace control {

// A battle that the server has fought. The player is up to date already; now he may watch it.
struct Battle {
    std::string command;  // that asked for it
    std::string record;
    Ref<ReplyList> rewards;
    Ref<gameobject::Defender> defender;  // in the arena
    int defenderTactics = 0;             // level x 10000 + formation
    int finishedMap = 0;                 // whose story a victory leads to; 0: none
};

// Who shows the battle.
struct BattleGround : Screen {
    virtual void enterBattle(const Battle& battle) = 0;
};

// All battles: asks for them, and takes what they cost and bring.
//
// The rewards are a list for the victory screen: "gold", "treasure", "exp" and "point" as texts; "soul" (Soul), which
// may stand there several times; "card" (UserHero), "dropHeroDebris" (CardSoul), "dropEquip" (UserEquipment) and
// "dropDebris" (DebrisItem) as lists; "dropIntensive" and "bossLevel" as numbers.
class FightControl : public Controller {
public:
    static FightControl& shareFightControl();

    // Against the target that is set now; it may change before the answer comes. False when another request is under
    // way: then nothing has happened.
    bool fight(const std::string& command, const Json::Value& parameters);

private:
    FightControl();
    template <auto take>
    static void begin(const Answer& answer);

    Ref<MapFormat> _target;
    int _finishedMap = 0;
};

}  // namespace control
