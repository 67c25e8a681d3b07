#pragma once
// What every screen and widget starts from. Classes/widgets/Widgets.h adds the game's own widgets.
#include <span>

#include "Classes/util/Screens.h"
#include "Classes/util/Tool.h"
#include "engine/engine.h"

using namespace engine;

// The screen that the node stands in, or null: a row reaches its page with it.
//     if (auto* page = around<FriendListView>(this)) page->addFriendSend(record()->getUserID());
template <class T>
T* around(const Node* node) {
    for (Node* each = node->parent(); each; each = each->parent())
        if (auto* found = dynamic_cast<T*>(each)) return found;
    return nullptr;
}

// Shows for a moment what the player can't do.
inline void flash(Node& node) {
    constexpr float seconds = 2;
    node.setVisible(true);
    node.stopActions();
    node.run(fadeOut(seconds));
}

inline void showNumbers(const std::vector<Ref<Label>>& labels, std::span<const int> numbers) {
    for (std::size_t i = 0; i < std::min(labels.size(), numbers.size()); ++i)
        labels[i]->setText(std::to_string(numbers[i]));
}

// Which of the nodes it is, for the handler that they share; their number if none.
template <class T>
std::size_t placeOf(const std::vector<Ref<T>>& nodes, const Node* node) {
    const auto found = std::find_if(nodes.begin(), nodes.end(), [=](const auto& each) { return each.get() == node; });
    return std::size_t(found - nodes.begin());
}
