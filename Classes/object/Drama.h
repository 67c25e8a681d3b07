#pragma once

#include "Classes/util/GameObject.h"

namespace gameobject {

class DramaContent : public GameObject {
    GAME_RECORD(DramaContent);

    GAME_FIELD(std::string, Role);  // the speaker's picture
    GAME_FIELD(int, Pos);           // 0 left, else right and mirrored
    GAME_FIELD(std::string, Content);
};

// What is said when a map opens and after its last mission.
class DramaData : public GameObject {
    GAME_RECORD(DramaData);

    GAME_FIELD(int, MapIndex);
    GAME_FIELD(List<DramaContent>, BeginDrama);
    GAME_FIELD(List<DramaContent>, EndDrama);
};

}  // namespace gameobject
