#pragma once

#include "Classes/data/DataManager.h"

// Where the player is in the treasure house. The server tells it as one number: dungeon x 1000 + stages cleared.
namespace treasurehouse {

constexpr int step = 1000;

inline int status() {
    return std::max(player().getBaokuStatus(), 0);
}
inline int dungeon() {
    return status() / step;  // 0: none
}
inline int cleared() {
    return status() % step;
}

}  // namespace treasurehouse
