#include "server/Battles.h"
#include "server/Commands.h"
#include "server/Destinies.h"
#include "server/Tasks.h"

namespace server {

namespace {

Destiny& destinyOf(Call& call, int id) {
    Destiny* destiny = find(call.player().grids, &Destiny::id, id);
    if (!destiny) call.refuse(noSuchDestiny);
    return *destiny;
}

}  // namespace

void getPenetrateLevel(Call& call) {
    call.reply("penetrate_level", call.player().penetrate);
}

// Ten draws are as many of them as the player can pay.
void drawDestinies(Call& call) {
    enum { one = 1, stage, ten };
    constexpr int most = 10;
    Player& player = call.player();
    const int type = call.number("type");
    std::map<int, int> drawn;  // kinds by their own ids
    int refusal = type == stage ? reachStage(player) : incomplete;
    for (int i = 0; i < (type == one ? 1 : type == ten ? most : 0); ++i) {
        refusal = drawDestiny(player, call.world.random);
        if (refusal != 0) break;
        drawn[player.grids.back().id] = player.grids.back().grid_id;
    }
    if (refusal != 0 && drawn.empty()) call.refuse(refusal);
    countDaily(player, DailyDestiny, int(drawn.size()));
    call.reply("gold", player.gold)("treasure", player.treasure)("penetrate_level", player.penetrate)("grids", drawn);
}

void wearDestiny(Call& call) {
    Player& player = call.player();
    Card* card = find(player.cards, &Card::card_id, call.number("card_id"));
    if (!card) call.refuse(noSuchCard);
    const Destiny& destiny = destinyOf(call, call.number("grid_id"));
    const Card* before = wearerOf(player, destiny);
    if (const int refusal = putOn(player, *card, destiny, call.number("replace_id"))) call.refuse(refusal);
    if (before == card) before = nullptr;
    call.reply("hero_grids", card->grids)("old_card", before ? before->card_id : 0);
    call.reply("old_card_grids", before ? before->grids : std::vector<int>());
}

void feedDestiny(Call& call) {
    const int id = call.number("devourid");
    const std::vector<int> food = call.numbers("by_devourids");
    if (const int refusal = feed(call.player(), destinyOf(call, id), food)) call.refuse(refusal);
    call.reply("devourid", destinyOf(call, id))("devoured_grids", food);
}

}  // namespace server
