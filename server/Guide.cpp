#include "server/Guide.h"

#include "server/Rewards.h"
#include "server/Tables.h"

namespace server {

Json::Value finishStep(Call& call, int step) {
    Player& player = call.player();
    player.newbie = step;
    const Gifts gifts = giftsOf(engine::json::member(row("guide1", "guideid", step), "gift"));
    if (gifts.empty() || contains(player.guideGifts, step)) return {};
    player.guideGifts.push_back(step);
    return grant(call.world, player, gifts);
}

}  // namespace server
