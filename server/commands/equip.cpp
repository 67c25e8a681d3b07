#include "server/Commands.h"
#include "server/Gear.h"
#include "server/Tables.h"

namespace server {

namespace {

constexpr int noSuchPiece = 40001, pieceIsWorn = 40008;

Equipment& pieceOf(Call& call, int id) {
    Equipment* piece = find(call.player().equips, &Equipment::id, id);
    if (!piece) call.refuse(noSuchPiece);
    return *piece;
}

Card& cardOf(Call& call) {
    Card* card = find(call.player().cards, &Card::card_id, call.number("cardId"));
    if (!card) call.refuse(noSuchCard);
    return *card;
}

void replyWealth(Call& call) {
    call.reply("gold", call.player().gold)("intensive", call.player().extras.intensive);
}

}  // namespace

// The request names the piece that comes out.
void mergeFragments(Call& call) {
    Player& player = call.player();
    const int equipment = call.number("debrisId");
    const int id = valueOf(row("equipdebrislist", "equip_id", equipment), "debris_id");
    if (const int refusal = assembleEquipment(player, equipment)) call.refuse(refusal);
    const Fragments* left = find(player.debris, &Fragments::debris_id, id);
    call.reply("equipId", equipment)("userEquipId", player.equips.back().id)("debrisId", id);
    call.reply("residueNum", left ? left->num : 0)("gold", player.gold);
}

// The piece to be replaced ("replaceId") is what the card wears in its place, whatever the client believes.
void wearEquipment(Call& call) {
    Player& player = call.player();
    Card& card = cardOf(call);
    const Equipment& piece = pieceOf(call, call.number("equipId"));
    const Card* before = wearerOf(player, piece.id);
    if (const int refusal = putOn(player, card, piece)) call.refuse(refusal);
    if (before == &card) before = nullptr;
    call.reply("hero_equips", card.equips)("old_card", before ? before->card_id : 0);
    call.reply("old_card_equips", before ? before->equips : std::vector<int>());
}

void takeOffEquipment(Call& call) {
    Card& card = cardOf(call);
    if (std::erase(card.equips, call.number("equipId")) == 0) call.refuse(noSuchPiece);
    call.reply("equipIds", card.equips);
}

void upgradeEquipment(Call& call) {
    Equipment& piece = pieceOf(call, call.number("equipId"));
    if (const int refusal = raiseEquipment(call.player(), piece, call.world.random)) call.refuse(refusal);
    call.reply("upgradeLv", piece.level);
    replyWealth(call);
}

void sellEquipment(Call& call) {
    Player& player = call.player();
    const std::vector<int> sold = battle::numbersIn(call.text("equipIds"));
    if (sold.empty()) call.refuse(incomplete);
    for (const int id : sold) {
        gain(player.gold, salePrice(pieceOf(call, id)));
        if (wearerOf(player, id)) call.refuse(pieceIsWorn);
        // Gone at once: who names it twice names what he no longer has.
        std::erase_if(player.equips, [id](const Equipment& piece) { return piece.id == id; });
    }
    replyWealth(call);
}

}  // namespace server
