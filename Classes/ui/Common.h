#pragma once
// What every screen and widget starts from. Classes/ui/custom/Widgets.h adds the game's own widgets.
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
