#include "engine/scene/Pressable.h"

#include <algorithm>

#include "engine/scene/Stage.h"

namespace engine {

void Pressable::drawn() {
    const Stage& stage = Stage::get();
    if (_picture == 0 || _picture + 1 < stage.pictureNumber()) _since = stage.secondsSeen();
    _picture = stage.pictureNumber();
}

bool Pressable::isNew() const {
    const Stage& stage = Stage::get();
    if (stage.pictureNumber() == 0) return false;  // nobody looks
    return _picture != stage.pictureNumber() || stage.secondsSeen() - _since < Touch::unseenSeconds;
}

bool Pressable::hasJustCome(const Node& node, Vec2 location) {
    const auto finger = Stage::get().touches().lastPlace();
    if (!finger || !node.isVisible()) return false;
    const auto* button = dynamic_cast<const Pressable*>(&node);
    if (button && node.covers(location) && node.covers(*finger) && button->isNew()) return true;
    return std::any_of(node.children().begin(), node.children().end(),
                       [=](const auto& child) { return hasJustCome(*child, location); });
}

}  // namespace engine
