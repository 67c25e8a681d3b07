#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

// The features that open at some level.
enum LockMenuType {
    lm_None = 0,
    lm_ShengJi = 1,
    lm_JinHua = 2,
    lm_JiNeng = 3,
    lm_CanWu = 4,
    lm_MingGe = 5,
    lm_ZhenFa = 6,
    lm_Dragon = 7,
    lm_ZhuangBei = 8,
    lm_SuiPian = 9,
    lm_BeiBao = 10,
    lm_Sea = 11,
    lm_DouFa = 12,
    lm_PaTa = 13,
    lm_BaoKu = 14,
    lm_Welkin = 15,
    lm_General = 21,
    lm_Hard = 22,
    lm_Harder = 23,
};

class LockInfo : public GameObject {
public:
    // What the player reads while the feature is closed: each "%d" of the description is the level.
    std::string getText() const;

    GAME_RECORD(LockInfo);

    GAME_FIELD(LockMenuType, Type);
    GAME_FIELD(int, Level);
    GAME_FIELD(std::string, Description);
};

}  // namespace gameobject
