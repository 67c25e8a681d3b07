#include <utility>

#include "server/Commands.h"
#include "server/Rewards.h"
#include "server/Tables.h"
#include "server/Tasks.h"

namespace server {

namespace {

enum Refusal {
    blessingWaits = 60020,
    heroIsTooCommon = 60021,
    heroIsFood = 60022,
};

using namespace rules::item;

// Lights the mark of the message box.
void tellOfNews(Call& call) {
    constexpr int inTheBox = 1, newsWait = 4;
    Json::Value notice(Json::arrayValue), notices(Json::arrayValue);
    for (const Json::Value& part : {Json::Value(inTheBox), Json::Value(newsWait), Json::Value(call.player().user_id),
                                    Json::Value(""), Json::Value(int(engine::Clock::now()))})
        notice.append(part);
    notices.append(notice);
    call.reply("message", notices);
}

void replyBoxes(Call& call) {
    const Activities& activities = call.player().activities;
    call.reply("boxNum", activities.boxNum)("refreshTime", activities.refreshTime);
}

}  // namespace

void getHomeData(Call& call) {
    Player& player = call.player();
    call.reply("task", openTasks(call.world, player))("dailyTask", dailyTasks(player))("draw", player.store.draw);
    replyBoxes(call);
    call.reply("wish", player.activities.wish)("dialTimes", player.openServer.spins());
    call.replyUser({"UserLogin", "monthlyVip"});  // midnight may have brought another day
    player.openServer.open(call.world.random);
    call.reply("anchor", player.openServer.hosts)("luckUser", player.openServer.luckyPlayers);
    call.reply("oneRecharge", player.oneRecharge);
    if (player.lastMail > player.seenMail) tellOfNews(call);
}

// The centre's banners: nothing is running.
void getActivities(Call&) {}

// ---- Stamina, twice a day

void recoverStamina(Call& call) {
    const engine::LocalTime now = engine::Clock::local();
    Player& player = call.player();
    const int window = rules::staminaWindow(now.hour), claim = now.date * 10 + window;
    if (window == 0) call.refuse(notEarned);
    if (player.activities.recovered >= claim) call.refuse(alreadyClaimed);
    if (player.manual >= rules::fullStamina) call.refuse(staminaFull);
    player.activities.recovered = claim;
    player.manual = rules::fullStamina;
}

// ---- Wishes

void getWish(Call& call) {
    call.reply("wish", call.player().activities.wish);
}

void makeWish(Call& call) {
    constexpr int least = 1000, forEachLevel = 100;
    Player& player = call.player();
    Wish& wish = player.activities.wish;
    if (wish.complete) call.refuse(blessingWaits);
    if (wish.wish <= 0) call.refuse(nothingLeftToday);
    if (wish.cd.left() > 0) call.refuse(coolingDown);
    --wish.wish;
    if (wish.wish > 0) wish.cd.at = int(engine::Clock::now()) + Wish::coolDown;
    if (std::exchange(wish.day, player.day) != player.day && ++wish.continuous % Wish::daysForBlessing == 0)
        wish.complete = wish.continuous == Wish::daysForGreatOne ? 2 : 1;
    const int won = least + forEachLevel * player.level;
    gain(player.gold, won);
    countDaily(player, DailyWish);
    call.reply("gold", won)("wish", wish);
}

void claimBlessing(Call& call) {
    Player& player = call.player();
    Wish& wish = player.activities.wish;
    const int blessing = std::exchange(wish.complete, 0);
    if (blessing == 0) call.refuse(notEarned);
    if (blessing == 2) wish.continuous = 0;
    const Gifts gifts = blessing == 2 ? Gifts{{peach, 1}} : Gifts{{crystals, 20}, {upgradeSouls, 100}};
    call.reply("items", grant(call.world, player, gifts))("wish", wish);
}

// ---- A surplus hero for another one of his quality

void exchangeCard(Call& call) {
    Player& player = call.player();
    const Card* card = find(player.cards, &Card::card_id, call.number("cardId"));
    if (!card) call.refuse(noSuchCard);
    const int id = card->card_id;
    if (id == player.hero_captain || contains(player.hero_team, id) || contains(player.defend_team, id))
        call.refuse(cardFights);
    const Json::Value& given = row("heros", "hero_id", card->hero_id);
    if (valueOf(given, "hero_quality") < rules::leastExchanged) call.refuse(heroIsTooCommon);
    const auto isFood = [](const Json::Value& hero) { return valueOf(hero, "refine_exp") > 0; };
    if (isFood(given)) call.refuse(heroIsFood);  // the store sells it for much less than a hero is worth
    if (player.activities.exchanges <= 0) call.refuse(nothingLeftToday);

    std::vector<int> others;
    for (const Json::Value& hero : table("heros"))
        if (!isFood(hero) && valueOf(hero, "hero_rare") > 0 &&
            valueOf(hero, "hero_quality") == valueOf(given, "hero_quality") &&
            valueOf(hero, "picindex") != valueOf(given, "picindex"))
            others.push_back(valueOf(hero, "hero_id"));
    if (others.empty()) call.refuse(serverFault);
    --player.activities.exchanges;
    std::erase_if(player.cards, [id](const Card& one) { return one.card_id == id; });
    call.reply("items", grantHero(player, others[call.world.random() % others.size()]));
}

// ---- Boxes, one after the other

void openBox(Call& call) {
    static const Gifts boxes[] = {{{gold, 2000}},  {{goldSouls, 30}}, {{upgradeSouls, 30}},
                                  {{crystals, 5}}, {{ginseng, 1}},    {{heroCard, 1}}};
    Player& player = call.player();
    int& opened = player.activities.boxNum;
    const int box = call.number("boxNum");
    if (box <= opened) call.refuse(alreadyClaimed);
    if (box != opened + 1 || box > int(std::size(boxes))) call.refuse(notEarned);
    call.reply("items", grant(call.world, player, boxes[opened++]));
    replyBoxes(call);
}

void refreshBoxes(Call& call) {
    Player& player = call.player();
    if (player.activities.boxNum == 0) call.refuse(notEarned);
    call.spendCrystals(rules::newBoxes);
    player.activities.boxNum = 0;
    replyBoxes(call);
    call.reply("treasure", player.treasure);
}

}  // namespace server
