#pragma once

#include "Classes/widgets/Common.h"

// Buttons of which one is chosen, each with what it shows.
//     _tabs = {{_storeHero, {_listHero}}, {_addFriend, {_listFindFriend, _listFindFriendBtn}}};
//     _tabs.choose(_storeHero);
class Tabs {
public:
    struct Tab {
        Ref<MenuItem> button;
        std::vector<Ref<Node>> content;
    };
    Tabs() = default;
    Tabs(std::initializer_list<Tab> tabs) : _tabs(tabs) {}

    // The chosen button looks pressed and takes no more taps.
    void choose(const Ref<MenuItem>& button);

private:
    std::vector<Tab> _tabs;
};
