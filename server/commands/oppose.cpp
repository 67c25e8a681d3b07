// Battles with other players' defence teams.
#include <algorithm>

#include "server/Battles.h"
#include "server/Commands.h"

namespace server {

namespace {

// Guards and warriors stand in front, healers in the rear, as anybody would place them.
std::vector<int> placesOf(const LineUp& defence) {
    constexpr int jobs = 6;
    constexpr int lines[jobs] = {0, 0, 1, 1, 2, 1};
    constexpr int middleFirst[] = {1, 0, 2};
    std::vector<int> places;
    for (const Card* card : defence.cards) {
        const int job = std::clamp(roster().hero(card->hero_id)->job, 0, jobs - 1);
        const auto taken = [&](int place) { return std::count(places.begin(), places.end(), place) > 0; };
        int found = -1;
        for (int line = lines[job]; found < 0; line = (line + 1) % 3)
            for (const int place : middleFirst)
                if (found < 0 && !taken(line * 3 + place)) found = line * 3 + place;
        places.push_back(found);
    }
    return places;
}

// [[kind, level], ...]
template <class List, class Kind>
Json::Value wornBy(const std::vector<int>& ids, const List& owned, Kind kind) {
    Json::Value pairs(Json::arrayValue);
    for (const int id : ids)
        if (const auto* thing = find(owned, &List::value_type::id, id)) {
            Json::Value pair(Json::arrayValue);
            pair.append(thing->*kind);
            pair.append(thing->level);
            pairs.append(pair);
        }
    return pairs;
}

Json::Value defenderRecord(const LineUp& defence, const std::vector<int>& places) {
    Json::Value defender(Json::arrayValue);
    for (std::size_t i = 0; i < places.size(); ++i) {
        const Card& card = *defence.cards[i];
        Json::Value record;
        record["heroId"] = card.hero_id;
        record["cardLv"] = card.hero_level;
        record["cardAt"] = card.hero_attr;
        record["pos"] = places[i];
        record["grid"] = wornBy(card.grids, defence.owner.grids, &Destiny::grid_id);
        record["equip"] = wornBy(card.equips, defence.owner.equips, &Equipment::equip_id);
        defender.append(record);
    }
    return defender;
}

}  // namespace

void fightOpponent(Call& call) {
    constexpr int coolDown = 300, settlingHour = 23, wonPoints = 20, lostPoints = 5;
    Player& player = call.player();
    Arena& arena = player.practice.arena;
    const Player* other = call.world.player(call.number("opposeId"));
    if (!other || !other->registered || other == &player) call.refuse(opponentGone);
    if (engine::Clock::local().hour == settlingHour) call.refuse(settling);
    if (arena.cd.left() > 0) call.refuse(coolingDown);
    if (arena.fight <= 0) call.refuse(nothingLeftToday);
    --arena.fight;
    arena.cd.at = int(engine::Clock::now()) + coolDown;
    countDaily(player, DailyArena);

    const LineUp defence = defenceOf(*other);
    const std::vector<int> places = placesOf(defence);
    battle::Team team;
    for (std::size_t i = 0; i < places.size(); ++i) team.push_back(fighterOf(defence, *defence.cards[i], places[i]));
    Haul haul(player);
    if (fightOut(call, {team}).won) {
        ++arena.victory;
        arena.point += wonPoints;
        arena.beaten.push_back(other->user_id);
        haul.gold(500 + 50 * player.level);
    } else {
        arena.point = std::max(arena.point - lostPoints, 0);
    }
    call.reply("defender", defenderRecord(defence, places))("tactics", defence.formation)("item", haul.json());
    call.reply("opposeimmortalSprite", other->dragon.sprite_id)("opposeimmortalLevel", other->dragon.level);
    call.replyUser({"gold"});
}

}  // namespace server
