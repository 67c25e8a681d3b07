// Crystals and cards for money.
#include "server/Commands.h"
#include "server/Rewards.h"
#include "server/Tables.h"

namespace json = engine::json;

namespace server {

namespace {

constexpr int notPaid = 60007, othersOrder = 60010;

using rules::Product;

const Product& productOf(const Call& call, int pid) {
    for (const Product& product : rules::products)
        if (product.id == pid) return product;
    call.refuse(incomplete);
}

// Out of Player& or const Player&.
auto findOrder(auto& player, const std::string& mark) -> decltype(player.orders.data()) {
    const auto found =
        std::find_if(player.orders.begin(), player.orders.end(), [&](const Order& one) { return one.mark == mark; });
    return found == player.orders.end() ? nullptr : &*found;
}

bool waits(const Player& player, const std::string& mark) {
    return contains(player.markMsg, mark);
}

// One card at a time, also while a paid one hasn't begun yet.
bool hasCard(const Call& call, const Player& player) {
    return player.monthlyVip.time.left() > 0 ||
           std::any_of(player.orders.begin(), player.orders.end(), [&](const Order& order) {
               return waits(player, order.mark) && productOf(call, order.pid).cardDays > 0;
           });
}

// What the first payment and each new VIP level bring.
Gifts raiseVip(Player& player, int exp) {
    using namespace rules::item;
    Gifts gifts;
    if (player.vip == 0 && player.vipexp == 0)
        gifts = {{ginseng, 1}, {goldSouls, 1000}, {upgradeSouls, 500}, {4251, 1}, {gold, 30000}};
    gain(player.vipexp, exp);
    for (const Json::Value& level : table("vip")) {
        const int number = json::integer(level["vip_level"]);
        if (number <= player.vip || player.vipexp < json::integer(level["upgrade_exp"])) continue;
        player.vip = number;
        for (const auto& [item, count] : giftsOf(level["upgrade_award"])) gifts[item] += count;
    }
    return gifts;
}

}  // namespace

void orderProduct(Call& call) {
    constexpr int cardRuns = 60011;
    Player& player = call.player();
    const Product& product = productOf(call, call.number("pid"));
    if (product.cardDays > 0 && hasCard(call, player)) call.refuse(cardRuns);
    const std::string mark = std::to_string(player.user_id) + "-" + std::to_string(player.orders.size() + 1);
    player.orders.push_back({mark, product.id});
    call.reply("markMsg", mark);
}

// The channel tells of a payment until it gets an answer.
void takePayment(Call& call) {
    const std::string mark = call.text("markMsg");
    for (const auto& [id, known] : call.world.players()) {
        if (!findOrder(known, mark)) continue;
        Player& player = *call.world.change(id);
        Order* order = findOrder(player, mark);
        if (call.number("fen") != 100 * productOf(call, order->pid).yuan) call.refuse(notPaid);
        if (!order->paid) player.markMsg.push_back(mark);
        order->paid = true;
        return;
    }
    call.refuse(othersOrder);
}

void verifyPayment(Call& call) {
    Player& player = call.player();
    const std::string mark = call.text("markMsg");
    const Order* order = findOrder(player, mark);
    if (!order) call.refuse(othersOrder);
    if (!order->paid) call.refuse(notPaid);
    call.reply("markMsg", mark);
    // Credited already. The answer may have got lost: it tells what the player has now.
    if (!waits(player, mark))
        return call.replyUser({"gold", "treasure", "manual", "leaderships", "vip", "vipexp", "monthlyVip", "UserHero",
                               "UserEquips", "UserEquipDebris", "UserSoul", "UserExt"});
    std::erase(player.markMsg, mark);

    const Product& product = productOf(call, order->pid);
    if (product.crystals > 0) {
        gain(player.treasure, product.crystals);
        player.openServer.buyCrystals(product.crystals);
        call.reply("treasure", product.crystals);
    }
    if (product.cardDays > 0) {
        constexpr int day = 24 * 3600;
        player.monthlyVip.time.at = int(engine::Clock::now()) + player.monthlyVip.time.left() + product.cardDays * day;
        player.catchUp();
        Json::Value card;
        card["time"] = player.monthlyVip.time.at;
        card["award"] = player.monthlyVip.award;
        call.reply("monthlyVip", card);
    }
    call.reply("items", grant(call.world, player,
                              raiseVip(player, product.cardDays > 0 ? 10 * product.yuan : product.crystals)));
    call.reply("vip", player.vip)("vipexp", player.vipexp);
}

}  // namespace server
