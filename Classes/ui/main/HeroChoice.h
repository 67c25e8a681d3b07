#pragma once

#include <string>
#include <vector>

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
    mainInfo = 15,
    exchange = 16,
    browseAll = 17,
};

// One opening of the chooser. The chosen hero, or the way back, leads to the page that the mode names.
//     home->openHeroChooser({.mode = EselectType::captain, .text = "设置队长", .chosen = {captain->getCardID()}});
struct HeroChoice {
    using Cards = std::vector<int>;  // card ids
    enum class Back { toCaller, toTeam };

    EselectType mode = EselectType::browse;
    std::string text = {};  // in the bottom bar until the player chooses
    int maximum = 1;
    Cards chosen = {};    // already
    Cards excluded = {};  // can't be chosen
    int context = 0;      // the card that the calling page is about
    Back back = Back::toCaller;
};
