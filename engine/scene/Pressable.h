#pragma once

#include <cstdint>

#include "engine/scene/Touch.h"

namespace engine {

class Node;
class Renderer;

// What buttons and lists have in common: one that has just come under the finger takes no tap. Nobody has aimed at it,
// a double tap was meant for what stood there before. The same button twice stays two taps.
class Newcomer {
public:
    // Whether the node is such a one, or has one there in its subtree.
    static bool isUnder(const Node& node, Vec2 location);

protected:
    ~Newcomer() = default;
    void entered() { _picture = 0; }  // a list may use it for another record
    void drawn();
    bool hasJustCome(const Node& self, Vec2 location) const;

private:
    std::uint64_t _picture = 0;  // the last one that showed it
    double _since = 0;           // when it came
};

// The base of whatever takes taps: class ListView : public Pressable<ScrollView>. It asks hasJustCome() of each touch.
template <class Base>
class Pressable : public Base, public Newcomer {
public:
    bool hasJustCome(const Touch& touch) const { return Newcomer::hasJustCome(*this, touch.location); }
    void onEnter() override {
        entered();
        Base::onEnter();
    }
    void draw(Renderer& renderer, const Transform& toWorld) override {
        drawn();
        Base::draw(renderer, toWorld);
    }
};

}  // namespace engine
