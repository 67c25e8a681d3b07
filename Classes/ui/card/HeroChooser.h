#pragma once

#include <vector>

#include "Classes/ui/main/HomeScreen.h"

// What the player chooses hero cards for.
enum class EselectType {
    browse = 0,
    update = 1,
    updateMaterials = 2,
    captain = 3,
    members = 4,
    defenders = 5,
    sale = 6,
    evolve = 10,
    skill = 11,
    evolveAtOnce = 12,
    destiny = 13,
    equipment = 14,
};

// The list of hero cards to choose from, as the screens that open it know it.
class HeroChooser : public Layer {
public:
    virtual void ok() = 0;
    virtual void back() = 0;              // to the screen that it was opened from
    virtual void backMeun() = 0;          // to the team page
    virtual int leaderships() const = 0;  // of the chosen cards
};

// The page that holds it: "HerosFrame" among the home scene's screens.
class HeroFrame : public HomeScreen {
public:
    using Cards = std::vector<int>;  // card ids
    virtual HeroChooser* openHeroCardListView(EselectType mode, int maximum, const Cards& chosen, const Cards& excluded,
                                              int context) = 0;
    virtual void tagsVisible(bool visible) = 0;

    // Opens page and list for a choice, with its text in the bottom bar. None while the game doesn't have the page.
    enum class Back { toCaller, toTeam };
    static HeroChooser* choose(EselectType mode, const std::string& text, Back back, int maximum = 1,
                               const Cards& chosen = {}, const Cards& excluded = {});
    // The same to look at all cards.
    static void browse();
};
