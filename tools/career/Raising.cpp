// What a player makes of his rewards: the best five, fed, evolved, trained and dressed. Prices are the protocol's.
#include <algorithm>

#include "server/Battles.h"
#include "server/Destinies.h"
#include "server/Gear.h"
#include "server/Tables.h"
#include "server/Training.h"
#include "tools/career/Career.h"

using namespace server;

namespace career {

namespace {

// A formation's number carries its level above the last four digits: 9 becomes 10009, then 20009.
constexpr int levelStep = 10000;

// Looked up by hero_id each time, so a card that evolves has the new quality and cap at once.
const Json::Value& heroOf(const Card& card) {
    return row("heros", "hero_id", card.hero_id);
}
int qualityOf(const Card& card) {
    return valueOf(heroOf(card), "hero_quality");
}
// Above zero for cards that serve as food; chooseTeam() and feed() never pick these as fighters.
int foodIn(const Card& card) {
    return valueOf(heroOf(card), "refine_exp");
}
// One step of quality outweighs 24 levels: quality 4 at level 10 makes 110, quality 3 at level 34
// only 109.
double worthOf(const Card& card) {
    return qualityOf(card) * 25 + card.hero_level;
}

}  // namespace

// The order matters. Souls may bring a card for the team, the team must stand before feed() uses
// up the others, and evolve() needs the level caps that feeding reaches. Equipment comes after
// feeding, when few cards are left to share it. Gold is spent in this order too, so later steps
// get what remains.
void Career::raise() {
    assembleSouls();
    chooseTeam();
    feed();
    evolve();
    trainSkills();
    wearEquipment();
    learnFormation();
    studyDestinies();
    feedDragon();
}

void Career::assembleSouls() {
    for (HeroSoul& soul : _player.souls.user_herosoul) {
        const Json::Value& hero = row("heros", "hero_id", soul.heroId);
        const int needed = valueOf(hero, "hero_soul"), price = rules::goldToAssemble(valueOf(hero, "hero_quality"));
        // A hero without a soul count can't be assembled. One card at most comes from each stack
        // in a call: 45 souls at 30 needed leave 15 for the next time.
        if (needed <= 0 || soul.soulNum < needed || _player.gold < price) continue;
        soul.soulNum -= needed;
        _player.gold -= price;
        _player.addCard(soul.heroId);
    }
}

// A free draw for gold a day, and as many for crystals as he can pay.
void Career::drawCards() {
    // Through orders(), so a draw that is refused, such as a second one on the same day, leaves
    // the player as he was.
    orders(drawHeroes, R"({"drawType":1})");
    while (orders(drawHeroes, R"({"drawType":2})")) continue;
}

void Career::chooseTeam() {
    constexpr std::size_t most = 5;
    constexpr int healer = 4;
    std::vector<const Card*> cards;
    for (const Card& card : _player.cards)
        if (foodIn(card) == 0) cards.push_back(&card);
    // Stable, so cards of equal worth keep their order in the bag and the choice repeats itself.
    std::stable_sort(cards.begin(), cards.end(), [](auto* a, auto* b) { return worthOf(*a) > worthOf(*b); });
    std::vector<int> team;
    std::set<int> figures;  // nobody stands beside himself
    int leadership = _player.leaderships, healers = 0;
    for (const Card* card : cards) {
        const bool heals = valueOf(heroOf(*card), "hero_job") == healer;
        const int cost = valueOf(heroOf(*card), "hero_leaderships");
        // A card that doesn't fit is passed over, not the end of the search: with leadership 20
        // and costs 12, 10 and 8, the first and third are taken. The figure is entered last, so a
        // card refused for its cost doesn't block a cheaper one of the same figure.
        if (team.size() == most || cost > leadership || (heals && healers > 0) ||
            !figures.insert(valueOf(heroOf(*card), "picindex")).second)
            continue;
        leadership -= cost;
        healers += heals;
        team.push_back(card->card_id);
    }
    // The cards come in order of worth, so the best one leads.
    _player.hero_captain = team.front();
    _player.hero_team.assign(team.begin() + 1, team.end());
}

// Whoever isn't in the team is food for the lowest one who can still grow. Somebody better than a member is raised
// along with them until he takes that one's place.
void Career::feed() {
    std::vector<int> kept = _player.hero_team;
    kept.push_back(_player.hero_captain);
    // Holds kept by reference, so the novice added below counts as a member from then on and isn't
    // eaten.
    const auto isMember = [&](const Card& card) { return contains(kept, card.card_id); };
    int lowestQuality = 5;
    const Card* novice = nullptr;
    for (const Card& card : _player.cards) {
        if (isMember(card))
            lowestQuality = std::min(lowestQuality, qualityOf(card));
        else if (foodIn(card) == 0 && (!novice || qualityOf(card) > qualityOf(*novice)))
            novice = &card;
    }
    if (novice && qualityOf(*novice) > lowestQuality) kept.push_back(novice->card_id);
    // Backwards, because erasing moves only the cards behind, and those have been dealt with.
    for (std::size_t i = _player.cards.size(); i-- > 0;) {
        const Card food = _player.cards[i];
        if (isMember(food)) continue;
        // Searched again for each meal: the last one may have lifted its eater above another, and
        // erasing may have moved the cards.
        Card* lowest = nullptr;
        for (Card& card : _player.cards)
            if (isMember(card) && card.hero_level < rules::highestLevel(qualityOf(card)) &&
                (!lowest || card.hero_level < lowest->hero_level))
                lowest = &card;
        if (!lowest) {  // all are at their caps: the bag must not fill up
            _player.cards.erase(_player.cards.begin() + long(i));
            continue;
        }
        // Experience has two columns in the table, one for qualities below 3 and one for the rest.
        // The food's column and the eater's are chosen separately.
        const char* total = qualityOf(food) < 3 ? "hero_lowexptotal" : "hero_highexptotal";
        const int own = rules::expAsFood(valueOf(row("exp", "hero_level", food.hero_level), total), qualityOf(food));
        // Food cards give their fixed amount and count no units for the price; a hero gives what
        // his own level and quality are worth.
        const int exp = foodIn(food) > 0 ? foodIn(food) : own;
        const int units = foodIn(food) > 0 ? 0 : rules::feedingUnits(own, food.hero_level);
        // The gold stops at zero, and the meal takes place even when it doesn't cover the price.
        _player.gold = std::max(_player.gold - rules::goldToFeed(units, lowest->hero_level), 0);
        lowest->hero_exp += exp;
        const char* level = qualityOf(*lowest) < 3 ? "hero_lowexp" : "hero_highexp";
        // hero_exp holds only what is left over within the level: 250 with steps of 100 and 120
        // makes two levels and leaves 30. At the cap the rest stays on the card.
        while (lowest->hero_level < rules::highestLevel(qualityOf(*lowest))) {
            const int needed = valueOf(row("exp", "hero_level", lowest->hero_level), level);
            if (lowest->hero_exp < needed) break;
            lowest->hero_exp -= needed;
            ++lowest->hero_level;
        }
        _player.cards.erase(_player.cards.begin() + long(i));
    }
}

void Career::evolve() {
    for (Card& card : _player.cards) {
        const int next = valueOf(heroOf(card), "hero_upid"), quality = qualityOf(card);
        const int price = rules::soulsToEvolve(quality);
        // No next form, a level below the cap or too few souls each rule it out. Level and
        // experience are kept, only the hero changes.
        if (next == 0 || card.hero_level < rules::highestLevel(quality) || _player.souls.user_upgradesoul < price)
            continue;
        _player.souls.user_upgradesoul -= price;
        card.hero_id = next;
    }
}

void Career::trainSkills() {
    for (Card& card : _player.cards)
        for (const SkillPlace& skill : {activeSkill, talentSkill}) {
            const SkillLevel next = nextSkillLevel(card, skill);
            // Nothing that costs crystals, and at most a third of the gold for one step: a price
            // of 1,000 needs 3,000. Each skill rises one level at most in a call.
            if (next.crystals == 0 && _player.gold >= 3 * next.gold) raiseSkill(_player, card, skill);
        }
}

// Merges fragments, hands the best pieces to the team and raises them to the player's level.
void Career::wearEquipment() {
    // The kinds are collected first, because assembling uses up the very stacks this loop walks
    // over.
    std::vector<int> kinds;
    for (const Fragments& stack : _player.debris)
        kinds.push_back(valueOf(row("equipdebrislist", "debris_id", stack.debris_id), "equip_id"));
    for (const int kind : kinds)
        if (valueOf(row("equiplist", "equip_id", kind), "limit_level") <= _player.level)
            while (assembleEquipment(_player, kind) == 0) continue;

    // Pointers into _player.equips, so they are taken only after the merging above, which may add
    // pieces and move the others.
    std::map<int, std::vector<Equipment*>> byType;
    for (Equipment& piece : _player.equips) byType[valueOf(kindOf(piece), "type")].push_back(&piece);
    const auto worthOf = [](const Equipment* piece) {
        // One step of quality weighs as much as ten levels: quality 3 for level 20 ties with
        // quality 2 for level 30.
        return valueOf(kindOf(*piece), "quality") * 10 + valueOf(kindOf(*piece), "limit_level");
    };
    // All is taken off and handed out anew, so a better piece replaces a worn one without a
    // special case.
    for (Card& card : _player.cards) card.equips.clear();
    for (auto& [type, pieces] : byType) {
        std::stable_sort(pieces.begin(), pieces.end(),
                         [&](const Equipment* a, const Equipment* b) { return worthOf(a) > worthOf(b); });
        // For each type, the best piece goes to the first card in the bag, the next to the second,
        // and so on.
        for (std::size_t i = 0; i < std::min(pieces.size(), _player.cards.size()); ++i) {
            Equipment& piece = *pieces[i];
            if (putOn(_player, _player.cards[i], piece) != 0) continue;
            // At most half of the gold goes into one step; the loop also ends when raising is
            // refused.
            while (_player.gold >= 2 * raisingPrice(piece).gold && raiseEquipment(_player, piece, _world.random) == 0)
                continue;
        }
    }
}

// Half of the gold goes into drawing. The team wears the best ones, and what grows slowest of these eats the rest.
void Career::studyDestinies() {
    const int kept = _player.gold / 2;
    while (_player.gold > kept && drawDestiny(_player, _world.random) == 0) continue;

    const auto qualityOf = [](const Destiny& destiny) { return valueOf(kindOf(destiny), "quality"); };
    // A copy, so that sorting leaves the player's own list in its order.
    std::vector<Destiny> best = _player.grids;
    std::stable_sort(best.begin(), best.end(), [&](const Destiny& a, const Destiny& b) {
        return std::pair(qualityOf(a), a.level) > std::pair(qualityOf(b), b.level);
    });
    std::vector<int> team = _player.hero_team;
    team.push_back(_player.hero_captain);
    for (Card& card : _player.cards) card.grids.clear();
    Destiny* slowest = nullptr;
    // Best first, each goes to the first member who can take it; the captain is asked last. A
    // result other than 0 is a refusal, and the next member is tried.
    for (const Destiny& destiny : best)
        for (const int member : team) {
            if (putOn(_player, *find(_player.cards, &Card::card_id, member), destiny) != 0) continue;
            // Points into the player's list, not into the sorted copy, since this one is to grow.
            if (!slowest || destiny.level < slowest->level) slowest = find(_player.grids, &Destiny::id, destiny.id);
            break;
        }
    if (!slowest) return;
    std::vector<int> food;
    // Worn ones and those of higher quality than the eater are spared.
    for (const Destiny& destiny : _player.grids)
        if (!wearerOf(_player, destiny) && qualityOf(destiny) <= qualityOf(*slowest)) food.push_back(destiny.id);
    // The server's name is spelled out because the class has a feed() of its own that would hide
    // it.
    server::feed(_player, *slowest, food);
}

// Upgrade souls that no hero waits for.
void Career::feedDragon() {
    constexpr int kept = 12030;
    while (_player.souls.user_upgradesoul >= kept && server::feedDragon(_player, DragonMeal::one) == 0) continue;
}

void Career::learnFormation() {
    constexpr int allCells = 9;
    auto& learned = _player.extras.user_tactics;
    // Somebody who has learned nothing starts from the bare number 9, so his first formation is
    // 10009.
    const int now = learned.empty() ? allCells : learned.front();
    const Json::Value& next = row("tactics", "tactics_no", now + levelStep);
    const Json::Value price = engine::json::nested(next["tactics_requirement"]);
    const int gold = valueOf(price, "gold");
    // Stops after the last level, where the table has no row, and at prices that include treasure.
    // The gold must be three times the price.
    if (next.isNull() || valueOf(price, "treasure") > 0 || valueOf(price, "level") > _player.level ||
        _player.gold < 3 * gold)
        return;
    _player.gold -= gold;
    // The new level replaces the old entry, so the list holds a single formation and front() is
    // the current one.
    learned = {now + levelStep};
}

}  // namespace career
