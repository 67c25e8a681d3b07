#include "engine/scene/Pressable.h"

#include <algorithm>

#include "engine/scene/Stage.h"

namespace engine {

void Pressable::drawn() {
    const Stage& stage = Stage::get();
    if (_picture == 0 || _picture + 1 < stage.pictureNumber()) _since = stage.secondsSeen();
    _picture = stage.pictureNumber();
}

bool Pressable::hasJustCome(const Node& self, Vec2 location) const {
    const Stage& stage = Stage::get();
    const auto finger = stage.touches().lastPlace();
    if (stage.pictureNumber() == 0 || !finger) return false;  // nobody looks, or taps for the first time
    if (!self.covers(location) || !self.covers(*finger)) return false;
    return _picture != stage.pictureNumber() || stage.secondsSeen() - _since < Touch::unseenSeconds;
}

bool Pressable::hasNewcomer(const Node& node, Vec2 location) {
    if (!node.isVisible()) return false;
    const auto* pressable = dynamic_cast<const Pressable*>(&node);
    if (pressable && pressable->hasJustCome(node, location)) return true;
    return std::any_of(node.children().begin(), node.children().end(),
                       [=](const auto& child) { return hasNewcomer(*child, location); });
}

}  // namespace engine
