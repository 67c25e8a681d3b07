#include "server/Gear.h"

#include "server/Call.h"
#include "server/Tables.h"

namespace server {

namespace {

enum Refusal {
    noStones = 20007,
    pieceIsFullyRaised = 40002,
    tooFewFragments = 40003,
};

}  // namespace

const Json::Value& kindOf(const Equipment& piece) {
    return row("equiplist", "equip_id", piece.equip_id);
}

int assembleEquipment(Player& player, int equipment) {
    const Json::Value& kind = row("equipdebrislist", "equip_id", equipment);
    const int id = valueOf(kind, "debris_id"), needed = valueOf(kind, "collect_num"),
              gold = valueOf(kind, "consume_glod");
    Fragments* stack = find(player.debris, &Fragments::debris_id, id);
    if (kind.isNull() || !stack || stack->num < needed) return tooFewFragments;
    if (player.gold < gold) return noGold;
    player.gold -= gold;
    stack->num -= needed;
    if (stack->num == 0) std::erase_if(player.debris, [id](const Fragments& each) { return each.debris_id == id; });
    player.equips.push_back({player.newOwnId(), equipment});
    return 0;
}

Card* wearerOf(Player& player, int piece) {
    for (Card& card : player.cards)
        if (contains(card.equips, piece)) return &card;
    return nullptr;
}

int putOn(Player& player, Card& card, const Equipment& piece) {
    if (player.level < valueOf(kindOf(piece), "limit_level")) return levelTooLow;
    if (Card* wearer = wearerOf(player, piece.id)) std::erase(wearer->equips, piece.id);
    const int type = valueOf(kindOf(piece), "type");
    std::erase_if(card.equips, [&](int id) {
        const Equipment* worn = find(player.equips, &Equipment::id, id);
        return !worn || valueOf(kindOf(*worn), "type") == type;
    });
    card.equips.push_back(piece.id);
    return 0;
}

RaisingPrice raisingPrice(const Equipment& piece) {
    return {rules::goldToRaise(valueOf(kindOf(piece), "quality"), piece.level), rules::stonesToRaise(piece.level)};
}

int raiseEquipment(Player& player, Equipment& piece, std::mt19937& random) {
    constexpr unsigned threeLevels = 2, twoLevels = 10;  // of a hundred times
    const auto [gold, stones] = raisingPrice(piece);
    if (piece.level >= player.level) return pieceIsFullyRaised;
    if (player.gold < gold) return noGold;
    if (player.extras.intensive < stones) return noStones;
    player.gold -= gold;
    player.extras.intensive -= stones;
    const unsigned luck = random() % 100;
    const int levels = luck < threeLevels ? 3 : luck < threeLevels + twoLevels ? 2 : 1;
    piece.level = std::min(piece.level + levels, player.level);
    return 0;
}

int salePrice(const Equipment& piece) {
    return rules::pieceSale(valueOf(kindOf(piece), "quality"), piece.level, valueOf(kindOf(piece), "limit_level"));
}

}  // namespace server
