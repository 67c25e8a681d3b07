#pragma once

#include <cstdint>

#include "engine/base/Geometry.h"

namespace engine {

class Node;

// What every kind of button has in common: one that has just come under the finger takes no tap. Nobody has aimed at
// it, a double tap was meant for what stood there before. The same button twice stays two taps.
class Pressable {
public:
    // Whether such a button stands there, in the node's subtree or as the node itself.
    static bool hasJustCome(const Node& node, Vec2 location);

protected:
    ~Pressable() = default;
    void entered() { _picture = 0; }  // a list may use it for another record
    void drawn();

private:
    bool isNew() const;

    std::uint64_t _picture = 0;  // the last one that showed it
    double _since = 0;           // when it came
};

}  // namespace engine
