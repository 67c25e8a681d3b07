// Every curve and constant behind the regular tables, in one place. Change a number here, build the target "tables",
// and look at what `make_tables --pace` says about the new speed of the game.
#pragma once

#include <cmath>
#include <string_view>

namespace growth {

// Rounds to two digits, so that players read 1300 and not 1287.
inline int tidy(double value) {
    if (value < 20) return static_cast<int>(std::lround(value));
    const double step = std::pow(10, std::floor(std::log10(value)) - 1);
    return static_cast<int>(std::lround(value / step) * std::lround(step));
}

// --- Equipment ------------------------------------------------------------------------------------------------------

// What a level adds to a piece's main stat is a rule of the game itself: factor x (quality + player level / 10) x this.
constexpr double gearLevelShare = 0.6 / 199;
// A new piece is worth this many levels of its own growth: enough to be glad of it, little enough to raise it.
constexpr double gearStartLevels = 30;
constexpr double gearStart(int factor, int quality, int playerLevel) {
    return factor * (quality + playerLevel / 10.0) * gearLevelShare * gearStartLevels;
}
// From blue on a piece also has a second stat, in percent.
constexpr int gearSecond(int quality) {
    return quality < 3 ? 0 : quality - 1;
}
// Percent that a set gives for 2, 4 and 6 pieces: first and second stat of its theme. Orange in full gives 18 and 12.
constexpr int setFirst(int quality, int pieces) {
    return (quality + 1) * pieces / 2;
}
constexpr int setSecond(int quality, int pieces) {
    return pieces < 4 ? 0 : quality * pieces * 2 / 5;
}

// Fragments for a piece: about a week of treasure house for orange, an evening for green.
constexpr int fragmentsNeeded[] = {5, 10, 20, 40, 60};
constexpr int mergeGold(int quality, int playerLevel) {
    return quality * quality * (200 + 40 * playerLevel);
}

// --- Destinies ------------------------------------------------------------------------------------------------------

struct DestinyStat {
    std::string_view stat;
    double first;  // white, level 1
};
// One destiny of each kind counts for a hero, and there are eight places: rates are worth as much as points.
constexpr DestinyStat destinyStats[] = {
    {"vitality", 60},       {"aggressivity", 15},       {"physics", 10},       {"method", 10},
    {"strike_prob", 1},     {"tenacity_prob", 1},       {"hit_prob", 1},       {"elude_prob", 1},
    {"vitality_prob", 0.8}, {"aggressivity_prob", 0.8}, {"physics_prob", 0.8}, {"method_prob", 0.8},
};
// A quality doubles points and adds half to rates; ten levels make points four times and rates three times as large.
inline int destinyValue(double first, bool rate, int quality, int level) {
    const double value = first * std::pow(rate ? 1.5 : 2.0, quality - 1) * (1 + (level - 1) * (rate ? 0.22 : 0.34));
    return rate ? static_cast<int>(std::lround(value)) : tidy(value);
}
// Food: a destiny of the next quality is worth three of this one. Ten levels eat some fifty of the same quality.
constexpr int destinyFood(int quality) {
    constexpr int worth[] = {10, 30, 90, 270, 810};
    return worth[quality - 1];
}
constexpr int destinyExp(int quality, int level) {
    return destinyFood(quality) * (level - 1) * (level + 8) / 10;
}

// --- Dragon soul ----------------------------------------------------------------------------------------------------

// Price of a crystal summon: dearer with the stage, since a level then takes longer.
constexpr int dragonCrystals(int stage) {
    return 10 + 10 * stage;
}
// Points that one level of a stage gives. Rates always give 1 percent.
constexpr int dragonPoints(int first, int stage) {
    return first * (stage + 1) / 2;
}

}  // namespace growth
