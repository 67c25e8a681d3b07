/*
 * Carries out the rules for drawing, wearing and feeding destinies on a player in memory. The
 * functions make their checks first and change the player after the last one, so a refusal leaves
 * him as he was. Quality and costs come from the tables by the destiny's kind. Who wears what is
 * stored in the cards alone, as lists of destiny ids.
 */
#include "server/Destinies.h"

#include "server/Call.h"
#include "server/Strength.h"
#include "server/Tables.h"

namespace server {

namespace {

enum Refusal {
    isFullyGrown = 40005,
    noPlaceLeft = 40006,
    isWorn = 40009,
    kindIsWorn = 40010,
    isReached = 40011,
};

constexpr int white = 1, green = 2, highestLevel = 10;

struct Stage {
    int rise;       // to the next stage, in percent; else the first stage is next
    int chance[5];  // of each quality, in percent
};
// The chances of each stage must add up to 100, or qualityAt could run past the last quality. The
// rise of 0 sends the last stage back to the first.
constexpr Stage stages[] = {
    {50, {90, 10}}, {45, {60, 40}}, {40, {35, 45, 20}}, {30, {0, 50, 40, 10}}, {0, {0, 30, 45, 20, 5}},
};
static_assert(std::size(stages) == rules::goldForDestiny.size());

int percent(std::mt19937& random) {
    return int(random() % 100);
}

// Takes off one chance after another until the luck falls within one. With 35, 45, 20 and a luck
// of 50, 15 are left after white, which is less than 45: green.
int qualityAt(const Stage& stage, int luck) {
    int quality = white;
    for (const int chance : stage.chance) {
        if (luck < chance) break;
        luck -= chance;
        ++quality;
    }
    return quality;
}

int qualityOf(const Destiny& destiny) {
    return valueOf(kindOf(destiny), "quality");
}

// From this level to the next; 0 at the top.
int neededAt(const Json::Value& costs, int level) {
    return level < highestLevel ? valueOf(costs, "exp_" + std::to_string(level + 1)) : 0;
}

// What was fed to the food counts again, but for white destinies.
int worthOf(const Destiny& food) {
    const int quality = qualityOf(food);
    const Json::Value& costs = row("gridexp", "color", quality);
    int worth = valueOf(costs, "devour_exp");
    if (quality == white) return worth;
    // A food of level 3 adds exp_2 and exp_3, what its own rise has cost, and then its unfinished
    // part.
    for (int level = 1; level < food.level; ++level) worth += neededAt(costs, level);
    return worth + food.cur_exp;
}

}  // namespace

const Json::Value& kindOf(const Destiny& destiny) {
    return row("grid", "id", destiny.grid_id);
}

int drawDestiny(Player& player, std::mt19937& random) {
    const std::size_t reached = std::size_t(std::clamp(player.penetrate, 1, int(std::size(stages))) - 1);
    const Stage& stage = stages[reached];
    const int price = rules::goldForDestiny[reached];
    if (player.level < levelOpening("lm_CanWu")) return levelTooLow;
    if (player.gold < price) return noGold;
    player.gold -= price;
    // The player's first destiny is one that can be worn.
    const int quality = player.grids.empty() ? green : qualityAt(stage, percent(random));
    // The table needs a kind for each quality that can be drawn: with an empty list the remainder
    // below would divide by zero.
    std::vector<int> kinds;
    for (const Json::Value& kind : table("grid"))
        if (valueOf(kind, "quality") == quality) kinds.push_back(valueOf(kind, "id"));
    player.grids.push_back({player.newOwnId(), kinds[random() % kinds.size()]});
    player.penetrate = percent(random) < stage.rise ? player.penetrate + 1 : 1;
    return 0;
}

int reachStage(Player& player) {
    // The first stage whose chance of white is 0.
    constexpr int stage = 4;
    if (player.penetrate >= stage) return isReached;
    if (player.treasure < rules::summon) return noCrystals;
    player.treasure -= rules::summon;
    player.penetrate = stage;
    return 0;
}

Card* wearerOf(Player& player, const Destiny& destiny) {
    for (Card& card : player.cards)
        if (contains(card.grids, destiny.id)) return &card;
    return nullptr;
}

int putOn(Player& player, Card& card, const Destiny& destiny, int replaced) {
    constexpr std::size_t places = 8;
    if (qualityOf(destiny) <= white) return incomplete;
    // Works on a copy, so that the refusals below leave the card untouched. The destiny's own id
    // goes first; moving it within a full card would otherwise find no place.
    std::vector<int> worn = card.grids;
    std::erase(worn, destiny.id);
    // The destiny to be replaced may have gone elsewhere by now.
    auto place = std::find(worn.begin(), worn.end(), replaced);
    // erase answers the position behind the gap, so the insertion fills the same place: 3 for 7
    // turns 5, 7, 9 into 5, 3, 9. When nothing is replaced, place is the end.
    if (place != worn.end()) place = worn.erase(place);
    if (worn.size() >= places) return noPlaceLeft;
    for (const int id : worn)
        if (const Destiny* other = find(player.grids, &Destiny::id, id); other && raiseTheSame(*other, destiny))
            return kindIsWorn;
    worn.insert(place, destiny.id);
    // The old wearer may be this very card; its list is overwritten next, so the order matters.
    if (Card* before = wearerOf(player, destiny)) std::erase(before->grids, destiny.id);
    card.grids = std::move(worn);
    return 0;
}

int feed(Player& player, Destiny& destiny, const std::vector<int>& food) {
    const int quality = qualityOf(destiny);
    if (food.empty() || quality <= white) return incomplete;
    if (destiny.level >= highestLevel) return isFullyGrown;
    int exp = destiny.cur_exp;
    // Starts with the eater's id: it can't eat itself, and no food counts twice.
    std::set<int> eaten{destiny.id};
    for (const int id : food) {
        const Destiny* each = find(player.grids, &Destiny::id, id);
        if (!each) return noSuchDestiny;
        if (!eaten.insert(id).second || qualityOf(*each) > quality) return incomplete;
        if (wearerOf(player, *each)) return isWorn;
        exp += worthOf(*each);
    }
    const Json::Value& costs = row("gridexp", "color", quality);
    // One meal can give several levels. If the next two cost 100 and 200, 250 gives one level and
    // leaves 150. At the top neededAt answers 0 and the surplus stays in cur_exp.
    for (int needed; (needed = neededAt(costs, destiny.level)) > 0 && exp >= needed; ++destiny.level) exp -= needed;
    destiny.cur_exp = exp;
    // Erasing may move the remaining destinies, and the reference may then mean another one. So
    // level and cur_exp are written before.
    std::erase_if(player.grids, [&](const Destiny& each) { return contains(food, each.id); });
    return 0;
}

}  // namespace server
