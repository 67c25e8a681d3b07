#include "engine/scene/Pressable.h"

#include <algorithm>

#include "engine/scene/Stage.h"

namespace engine {

void Newcomer::drawn() {
    const Stage& stage = Stage::get();
    if (_picture == 0 || _picture + 1 < stage.pictureNumber()) _since = stage.secondsSeen();
    _picture = stage.pictureNumber();
}

bool Newcomer::hasJustCome(const Node& self, Vec2 location) const {
    const Stage& stage = Stage::get();
    const auto finger = stage.touches().lastPlace();
    if (!finger || !self.covers(location) || !self.covers(*finger)) return false;
    const bool isShown = _picture == stage.pictureNumber();  // else it is only about to come
    return stage.isUnseen(isShown ? _since : stage.secondsSeen());
}

bool Newcomer::isUnder(const Node& node, Vec2 location) {
    if (!node.isVisible()) return false;
    const auto* newcomer = dynamic_cast<const Newcomer*>(&node);
    if (newcomer && newcomer->hasJustCome(node, location)) return true;
    return std::any_of(node.children().begin(), node.children().end(),
                       [=](const auto& child) { return isUnder(*child, location); });
}

}  // namespace engine
