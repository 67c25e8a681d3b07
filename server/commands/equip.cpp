#include "server/Commands.h"
#include "server/Tables.h"

namespace server {

// Named by the piece that comes out.
void mergeFragments(Call& call) {
    constexpr int tooFewFragments = 40003;
    Player& player = call.player();
    const int equipment = call.number("debrisId");
    const Json::Value& kind = row("equipdebrislist", "equip_id", equipment);
    const int id = valueOf(kind, "debris_id"), needed = valueOf(kind, "collect_num"),
              gold = valueOf(kind, "consume_glod");
    Fragments* stack = find(player.debris, &Fragments::debris_id, id);
    if (kind.isNull() || !stack || stack->num < needed) call.refuse(tooFewFragments);
    call.spendGold(gold);
    stack->num -= needed;
    const int left = stack->num;
    if (left == 0) std::erase_if(player.debris, [id](const Fragments& each) { return each.debris_id == id; });
    Equipment& piece = player.equips.emplace_back();
    piece.id = player.newOwnId();
    piece.equip_id = equipment;
    call.reply("equipId", equipment)("userEquipId", piece.id)("debrisId", id);
    call.reply("residueNum", left)("gold", player.gold);
}

}  // namespace server
