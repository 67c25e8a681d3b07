// The player's hero cards: who fights, who grows, who goes.
#include <algorithm>

#include "server/Commands.h"
#include "server/Tables.h"
#include "server/Tasks.h"

namespace server {

namespace {

enum Refusal {
    tooFewSouls = 20005,
    tooFewLeaderships = 20008,
    cardIsFullyGrown = 30003,
    cardIsTooLow = 30004,
    noNextHero = 30005,
    tooFewHeroSouls = 30006,
    noMaterials = 30007,
    heroStandsTwice = 30010,
    nobodyChosen = 30012,
};

constexpr int qualities = 5;

const Json::Value& heroOf(const Card& card) {
    return row("heros", "hero_id", card.hero_id);
}

int qualityOf(const Card& card) {
    return std::clamp(valueOf(heroOf(card), "hero_quality"), 1, qualities);
}

const Json::Value& levelRow(int level) {
    return row("exp", "hero_level", level);
}

// Better heroes need more for a level.
int expOf(const Card& card, const char* low, const char* high) {
    return valueOf(levelRow(card.hero_level), qualityOf(card) <= 2 ? low : high);
}

Card& cardOf(Call& call, int id) {
    Card* card = find(call.player().cards, &Card::card_id, id);
    if (!card) call.refuse(noSuchCard);
    return *card;
}

// Checks that all of these cards can go, and that none is named twice.
void refuseThoseInUse(Call& call, const std::vector<int>& ids) {
    const Player& player = call.player();
    for (std::size_t i = 0; i < ids.size(); ++i) {
        cardOf(call, ids[i]);
        if (std::find(ids.begin(), ids.begin() + std::ptrdiff_t(i), ids[i]) != ids.begin() + std::ptrdiff_t(i))
            call.refuse(noSuchCard);
        if (ids[i] == player.hero_captain || contains(player.hero_team, ids[i]) || contains(player.defend_team, ids[i]))
            call.refuse(cardFights);
    }
}

void removeCards(Player& player, const std::vector<int>& ids) {
    std::erase_if(player.cards, [&](const Card& card) { return contains(ids, card.card_id); });
}

// A team as it may stand: owned cards, each once, within the player's leadership.
void refuseBadTeam(Call& call, std::vector<int> ids) {
    int cost = 0;
    for (const int id : ids) cost += valueOf(heroOf(cardOf(call, id)), "hero_leaderships");
    std::sort(ids.begin(), ids.end());
    if (std::adjacent_find(ids.begin(), ids.end()) != ids.end()) call.refuse(heroStandsTwice);
    if (cost > call.player().leaderships) call.refuse(tooFewLeaderships);
}

int salePrice(const Card& card) {
    const int fixed = valueOf(heroOf(card), "refine_exp");
    return fixed > 0 ? fixed : rules::cardSale(expOf(card, "hero_lowexptotal", "hero_highexptotal"));
}

}  // namespace

// ---- Teams

void setCaptain(Call& call) {
    Player& player = call.player();
    const int id = call.number("captainHero");
    std::vector<int> team = player.hero_team;
    std::erase(team, id);
    std::vector<int> all = team;
    all.push_back(id);
    refuseBadTeam(call, all);
    player.hero_captain = id;
    player.hero_team = team;
    call.reply("captainHero", id)("hero_team", team);
}

void setMembers(Call& call) {
    const std::vector<int> team = call.numbers("secondaryHero");
    std::vector<int> all = team;
    all.push_back(call.player().hero_captain);
    if (team.size() > rules::teamMembers) call.refuse(incomplete);
    refuseBadTeam(call, all);
    call.player().hero_team = team;
    call.reply("hero_team", team);
}

void setDefenders(Call& call) {
    const std::vector<int> team = battle::numbersIn(call.text("heroTeam"));
    if (team.empty()) call.refuse(nobodyChosen);
    if (team.size() > rules::defenders) call.refuse(incomplete);
    refuseBadTeam(call, team);
    call.player().defend_team = team;
    call.reply("defend_team", team);
}

// ---- Growing

// What a card gives is a part of all that its level took; the gold rises with both levels' roots.
void feedHero(Call& call) {
    Player& player = call.player();
    Card& eater = cardOf(call, call.number("mainHero"));
    const std::vector<int> food = call.numbers("secondaryHero");
    if (food.empty() || food.size() > rules::foodAtOnce || contains(food, eater.card_id)) call.refuse(noMaterials);
    refuseThoseInUse(call, food);
    const int top = rules::highestLevel(qualityOf(eater));
    if (eater.hero_level >= top) call.refuse(cardIsFullyGrown);

    int exp = eater.hero_exp, units = 0;
    for (const int id : food) {
        const Card& card = cardOf(call, id);
        const int fixed = valueOf(heroOf(card), "refine_exp");
        const int total = expOf(card, "hero_lowexptotal", "hero_highexptotal");
        const int gives = fixed > 0 ? fixed : rules::expAsFood(total, qualityOf(card));
        exp += gives;
        if (fixed <= 0) units += rules::feedingUnits(gives, card.hero_level);
    }
    const int gold = rules::goldToFeed(units, eater.hero_level);
    call.spendGold(gold);

    for (; eater.hero_level < top; ++eater.hero_level) {
        const int needed = expOf(eater, "hero_lowexp", "hero_highexp");
        if (exp < needed) break;
        exp -= needed;
    }
    eater.hero_exp = eater.hero_level < top ? exp : 0;
    call.reply("lv", std::to_string(eater.hero_level))("exp", std::to_string(eater.hero_exp));
    call.reply("aInt", food)("gold", gold);
    removeCards(player, food);
    countDaily(player, DailyFeeding);
}

void evolveHero(Call& call) {
    Player& player = call.player();
    Card& card = cardOf(call, call.number("cardId"));
    const int quality = qualityOf(card), next = valueOf(heroOf(card), "hero_upid");
    if (next == 0) call.refuse(noNextHero);
    if (card.hero_level < rules::highestLevel(quality)) call.refuse(cardIsTooLow);
    const int price = rules::soulsToEvolve(quality);
    if (player.souls.user_upgradesoul < price) call.refuse(tooFewSouls);
    player.souls.user_upgradesoul -= price;
    card.hero_id = next;
    call.reply("cardId", card.card_id)("heroId", next);
}

// ---- Gold for cards, cards for souls

void sellCards(Call& call) {
    Player& player = call.player();
    const std::vector<int> sold = call.numbers("cardId");
    refuseThoseInUse(call, sold);
    int gold = 0;
    for (const int id : sold) gain(gold, salePrice(cardOf(call, id)));
    gain(player.gold, gold);
    removeCards(player, sold);
    call.reply("gold", gold)("sellCardId", sold);
}

void assembleHero(Call& call) {
    Player& player = call.player();
    const int hero = call.number("heroId");
    const Json::Value& known = row("heros", "hero_id", hero);
    HeroSoul* stack = find(player.souls.user_herosoul, &HeroSoul::heroId, hero);
    if (!stack || known.isNull() || stack->soulNum < valueOf(known, "hero_soul")) call.refuse(tooFewHeroSouls);
    const int gold = rules::goldToAssemble(valueOf(known, "hero_quality"));
    call.spendGold(gold);
    stack->soulNum -= valueOf(known, "hero_soul");
    std::erase_if(player.souls.user_herosoul, [](const HeroSoul& souls) { return souls.soulNum <= 0; });
    call.reply("heroId", std::to_string(hero))("cardId", player.addCard(hero).card_id)("soul", player.souls);
}

// A character for each picture of the gallery: '0' for one that the player doesn't have, else 60 and a bit for each
// quality that he has it in.
void getHeroPictures(Call& call) {
    std::map<int, int> qualities;  // bits, by picture
    for (const Card& card : call.player().cards) qualities[valueOf(heroOf(card), "picindex")] |= 1 << qualityOf(card);
    std::string pictures;
    for (const auto& [picture, bits] : qualities) {
        if (picture <= 0) continue;
        pictures.resize(std::size_t(picture), '0');
        pictures.back() = char(60 + bits);
    }
    call.reply("cardId", pictures);
}

}  // namespace server
