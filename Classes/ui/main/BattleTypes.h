#pragma once

#include <json/value.h>

#include <string>

// What a kind of battle is for its screens. A new one is a row in BattleTypes.cpp.
struct BattleType {
    int type;             // see fighttype
    const char* command;  // that asks the server for it; null: nobody asks
    // The request's own parameters. The id is what the screen behind it passed to openFightPreparedLayer.
    Json::Value (*parameters)(int id);
    int returnTo;  // see returnto
    // Shows the screen again that it was begun from, after the battle or without one.
    void (*reopen)();
    const char* sheet = nullptr;    // its largest one, worth reading before the battle's end; null: none is large
    int (*mostHeroes)() = nullptr;  // that may fight in it; null or 0: the whole team
};

// Null for none.
const BattleType* findBattleType(int type);
const BattleType* findBattleType(const std::string& command);
// The type that leads back to a screen of the home scene.
const BattleType* findBattleTypeBehind(int returnTo);
