#pragma once

#include "Classes/util/GameObject.h"

// The tutorial overlay knows their values.
enum GUIDETYPE : int;
enum TOUCH_NODE : int;
enum GUIDE_DONE_FACTOR : int;
enum GUIDE_POINT_DIRECTION : int;

// One step of the tutorial.
class Guide : public gameobject::GameObject {
    GAME_RECORD(Guide);

    GAME_FIELD(int, GuideId);
    GAME_FIELD(int, NextGuideId);  // an id without a step ends the tutorial
    GAME_FIELD(GUIDETYPE, Type);
    GAME_FIELD(TOUCH_NODE, TouchType);
    GAME_FIELD(GUIDE_POINT_DIRECTION, Direction);
    GAME_FIELD(int, Index);
    GAME_FIELD(int, Level);
    GAME_FIELD(GUIDE_DONE_FACTOR, Factor);
    GAME_FIELD(int, FactorCout);
    GAME_FIELD(std::string, Str);
    GAME_FIELD(int, Commit);  // above 0 the step is reported, above 1 it also names the step to resume at
    GAME_FIELD(int, ReturnLevel);
};
