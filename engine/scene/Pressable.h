#pragma once

#include <cstdint>

#include "engine/base/Geometry.h"

namespace engine {

class Node;

// What buttons and lists have in common: one that has just come under the finger takes no tap. Nobody has aimed at it,
// a double tap was meant for what stood there before. The same button twice stays two taps.
class Pressable {
public:
    // Whether the node is such a one, or has one there in its subtree.
    static bool hasNewcomer(const Node& node, Vec2 location);

protected:
    ~Pressable() = default;
    void entered() { _picture = 0; }  // a list may use it for another record
    void drawn();
    bool hasJustCome(const Node& self, Vec2 location) const;

private:
    std::uint64_t _picture = 0;  // the last one that showed it
    double _since = 0;           // when it came
};

}  // namespace engine
