// The store: goods for gold, crystals and points, and heroes who are drawn.
#include <utility>

#include "server/Commands.h"
#include "server/Rewards.h"
#include "server/Tables.h"
#include "server/Tasks.h"

namespace server {

namespace {

enum Refusal {
    soldOut = 60004,
};

// ---- Goods

enum Pay { gold, crystals, points };

struct Goods {
    int id, item, price;
    Pay pay;
    int aDay;  // 0: as many as he likes
};

constexpr Goods goods[] = {
    // 蟠桃宴
    {rules::feast, 60, rules::feastPrice, crystals, 0},
    {1, 38, 40, crystals, 5},    // 仙丹
    {2, 39, 180, crystals, 2},   // 蟠桃
    {3, 2001, 15, crystals, 3},  // 上仙卡
    {4, 13, 500, crystals, 1},   // 统御令
    {5, 40, 300, gold, 3},       // 人参果
    {6, 53, 60, gold, 200},      // 真元
    {7, 54, 60, gold, 200},      // 元神
    {21, 40, 5, points, 5},      // 人参果
    {22, 38, 300, points, 2},    // 仙丹
    {23, 39, 1200, points, 1},   // 蟠桃
    {24, 3106, 80, points, 5},   // 哪吒之魂
    {25, 3109, 80, points, 5},   // 杨戬之魂
    {26, 3208, 80, points, 5},   // 嫦娥之魂
    {27, 6111, 150, points, 3},  // 昆仑剑碎片
};

// ---- Draws

enum Kind { forGold = 1, forCrystals, tenAtOnce };

// Chances out of a hundred, from white to orange.
using Odds = int[5];
constexpr Odds goldOdds{40, 50, 10, 0, 0}, crystalOdds{0, 0, 80, 17, 3}, lastOfTen{0, 0, 0, 85, 15}, blue{0, 0, 100};

int drawnHero(std::mt19937& random, const Odds& odds) {
    int luck = int(random() % 100), quality = 1;
    for (; luck >= odds[quality - 1]; ++quality) luck -= odds[quality - 1];
    std::vector<int> heroes;
    for (const Json::Value& hero : table("heros"))
        if (valueOf(hero, "hero_rare") > 0 && valueOf(hero, "refine_exp") == 0 &&
            valueOf(hero, "hero_quality") == quality)
            heroes.push_back(valueOf(hero, "hero_id"));
    return heroes.at(random() % heroes.size());
}

void reveal(Call& call, Json::Value& cards, const Odds& odds) {
    const Card& card = call.player().addCard(drawnHero(call.world.random, odds));
    Json::Value pair;
    pair.append(card.card_id);
    pair.append(card.hero_id);
    cards.append(std::move(pair));
}

// ---- What they cost

void pay(Call& call, Pay with, int price) {
    const Player& player = call.player();
    switch (with) {
        case gold:
            call.spendGold(price);
            return void(call.reply("gold", player.gold));
        case crystals:
            call.spendCrystals(price);
            return void(call.reply("treasure", player.treasure));
        case points:
            call.spendPoints(price);
            return void(call.reply("point", player.point));
    }
}

void payInGold(Call& call, Draw& draw) {
    if (draw.special.left() > 0) return pay(call, gold, rules::goldForDraw);
    const int now = int(engine::Clock::now()), midnight = now - engine::Clock::local().secondOfDay() + 24 * 3600;
    const bool another = ++draw.times < Draw::freeADay;
    draw.special.at = another ? now + Draw::coolDown : midnight;
    if (another) call.reply("times", draw.times);  // the client then reminds the player when it has cooled down
}

void payInCrystals(Call& call, Draw& draw) {
    if (draw.drawTimes >= rules::drawsADay) call.refuse(nothingLeftToday);
    if (draw.ultimate.left() > 0)
        pay(call, crystals, rules::draw);
    else
        draw.ultimate.at = int(engine::Clock::now()) + Draw::crystalCoolDown;
    ++draw.drawTimes;
}

void payForTen(Call& call, Draw& draw) {
    if (draw.tenDrawTimes >= rules::tenDrawsADay) call.refuse(nothingLeftToday);
    pay(call, crystals, rules::tenDraws);
    ++draw.tenDrawTimes;
}

}  // namespace

void getGoods(Call& call) {
    Store& store = call.player().store;
    Json::Value list(Json::arrayValue);
    for (const Goods& each : goods) {
        Json::Value row;
        row["mallId"] = each.id;
        row["itemId"] = each.item;
        row["price"] = each.price;
        row["type"] = each.pay;
        if (each.aDay > 0) row["residueNum"] = each.aDay - store.bought[each.id];
        list.append(std::move(row));
    }
    call.reply("mall", list)("draw", store.draw);
}

void buyItem(Call& call) {
    Player& player = call.player();
    const int id = call.number("itemId"), count = call.has("buyNum") ? call.number("buyNum") : 1;
    const auto* wanted = std::find_if(goods, std::end(goods), [id](const Goods& each) { return each.id == id; });
    if (wanted == std::end(goods)) call.refuse(soldOut);
    if (count < 1) call.refuse(incomplete);

    call.reply("itemId", id);
    if (wanted->aDay > 0) {
        int& bought = player.store.bought[id];
        if (count > wanted->aDay - bought) call.refuse(soldOut);
        bought += count;
        call.reply("residueNum", wanted->aDay - bought);
    }
    // One feast fills everybody up: more of them cost nothing.
    const bool isFeast = id == rules::feast;
    if (isFeast && player.manual >= rules::fullStamina) call.refuse(staminaFull);
    pay(call, wanted->pay, wanted->price * (isFeast ? 1 : count));
    call.reply("items", grant(call.world, player, {{wanted->item, isFeast ? rules::fullStamina : count}}));
}

void drawHeroes(Call& call) {
    constexpr int many = 10;
    Player& player = call.player();
    Draw& draw = player.store.draw;
    const int kind = call.number("drawType");
    Json::Value cards(Json::arrayValue);
    switch (kind) {
        case forGold:
            payInGold(call, draw);
            reveal(call, cards, goldOdds);
            call.reply("left", draw.special);
            break;
        case forCrystals:
            payInCrystals(call, draw);
            reveal(call, cards, std::exchange(draw.welcomed, true) ? crystalOdds : blue);
            call.reply("left", draw.ultimate);
            break;
        case tenAtOnce:
            payForTen(call, draw);
            for (int i = 1; i < many; ++i) reveal(call, cards, crystalOdds);
            reveal(call, cards, lastOfTen);
            break;
        default:
            call.refuse(incomplete);
    }
    countDaily(player, DailyDraw, int(cards.size()));
    call.reply("type", kind)("cards", cards)("drawTimes", draw.drawTimes)("tenDrawTimes", draw.tenDrawTimes);
}

}  // namespace server
