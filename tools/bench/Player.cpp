/*
 * Makes up players of four sizes as JSON and measures what the game's own classes need to read
 * them and compute their stats. For each size a fresh read comes first, since the second read and
 * the stats work on the user it leaves behind. The tables must have heroes, equipment and
 * destinies, which is checked before the first player is made.
 */
#include "Player.h"

#include <cstdio>
#include <filesystem>

#include "Classes/data/ConfigDatabase.h"
#include "Classes/data/DataManager.h"
#include "Meter.h"
#include "engine/base/Files.h"

namespace {

// Two pieces of equipment and one destiny for each card, all of them worn.
Json::Value player(int cards) {
    const auto& database = util::tables();
    const auto& heroes = database.getHeros();
    const auto& equipments = database.getEquipments();
    const auto& destinies = database.getDestinys();
    Json::Value user(Json::objectValue);
    user["level"] = 50;
    user["hero_captain"] = 1;
    // The captain is card 1 and the team cards 2 to 5, so a player needs at least five cards.
    for (int id = 2; id <= 5; ++id) user["hero_team"].append(id);
    user["immortalDate"]["sprite_id"] = user["immortalDate"]["level"] = 5;
    for (int i = 0; i < cards; ++i) {
        // Gives every piece a number of its own: card 1 wears 1 and 2, card 2 wears 3 and 4.
        const int pieces[] = {2 * i + 1, 2 * i + 2};
        Json::Value card, destiny;
        card["card_id"] = i + 1;
        // Goes round the table when there are more cards than heroes; an empty table would mean a
        // division by zero.
        card["hero_id"] = heroes[std::size_t(i) % heroes.size()]->getHeroID();
        card["hero_level"] = 1 + i % 60;
        // The lists are text such as "[1,2]", not JSON arrays.
        card["hero_equips"] = "[" + std::to_string(pieces[0]) + "," + std::to_string(pieces[1]) + "]";
        card["hero_grids"] = "[" + std::to_string(i + 1) + "]";
        user["UserHero"].append(card);
        destiny["id"] = i + 1;
        destiny["grid_id"] = destinies[std::size_t(i) % destinies.size()]->getGridID();
        user["UserGrid"].append(destiny);
        for (const int id : pieces) {
            Json::Value piece;
            piece["id"] = id;
            piece["equip_id"] = equipments[std::size_t(id) % equipments.size()]->getEquipmentID();
            piece["level"] = 1 + id % 40;
            user["UserEquips"].append(piece);
        }
    }
    return user;
}

}  // namespace

void measurePlayers() {
    // Comes before the first use of the tables, so that they are looked for in this folder.
    engine::Files::setSearchFolders({std::filesystem::absolute("assets").string()});
    const auto& database = util::tables();
    if (database.getHeros().empty() || database.getEquipments().empty() || database.getDestinys().empty()) {
        std::printf("No tables in the folder \"assets\", so no players\n");
        return;
    }
    for (const int cards : {125, 250, 500, 1000}) {
        const Json::Value reply = player(cards);
        bool isWhole = true;
        const Cost reading = measure(30, [&] {
            // Each run starts without the player of the run before.
            DataManager::clearData();
            gameobject::User& user = *DataManager::shareDataManager().getUser();
            user.readJson(reply);
            // isWhole stands last so that loadObjects() runs every time, even after a failure; put
            // first, it would cut later runs short.
            isWhole = user.loadObjects() && user.getUserHeros().size() == std::size_t(cards) && isWhole;
        });
        const Cost again = measure(30, [&] { DataManager::shareDataManager().getUser()->readJson(reply); });
        const Cost stats = measure(30, [] { DataManager::shareDataManager().getUser()->calculateExtProperty(); });
        // Prints the work, not the clock. Milliseconds times 1000 over the cards gives
        // microseconds: 2.5 ms for 125 cards are 20 us each.
        std::printf(
            "Player with %4d cards, %4d pieces: reading %5.2f ms (%.1f us "
            "a card), again %5.2f ms, all stats "
            "%5.3f ms%s\n",
            cards, 2 * cards, reading.work, reading.work * 1000 / cards, again.work, stats.work,
            isWhole ? "" : ", but he isn't whole");
    }
    // The invented player mustn't remain for whatever runs next.
    DataManager::clearData();
}
