#include <algorithm>

#include "server/Battles.h"
#include "server/Commands.h"
#include "server/Tables.h"

namespace server {

// Learns a formation, or raises it by a level.
void upgradeFormation(Call& call) {
    constexpr int levelStep = 10000, highest = 30011;
    Player& player = call.player();
    const int id = call.number("tacticsId");
    if (row("tactics", "tactics_id", id).isNull()) call.refuse(incomplete);
    auto& learned = player.extras.user_tactics;
    auto known = std::find_if(learned.begin(), learned.end(), [&](int one) { return one % levelStep == id; });
    const int number = (known == learned.end() ? id : *known) + levelStep;
    const Json::Value& level = row("tactics", "tactics_no", number);
    if (level.isNull()) call.refuse(highest);

    const Json::Value price = engine::json::nested(level["tactics_requirement"]);
    const int gold = valueOf(price, "gold"), crystals = valueOf(price, "treasure");
    if (player.level < valueOf(price, "level")) call.refuse(levelTooLow);
    call.spendGold(gold);
    call.spendCrystals(crystals);
    if (known == learned.end())
        learned.push_back(number);
    else
        *known = number;
    call.reply("level", number)("gold", gold)("treasure", crystals);
}

}  // namespace server
