#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

#include "server/Battles.h"
#include "server/Commands.h"
#include "server/Tables.h"

using namespace server;

namespace {

// Plays as somebody would who never saw a table: fights the next mission, puts his best cards into the team, feeds it
// with the rest, and goes back to the mission before when he lost or his level is too low.
struct Newcomer {
    World world;
    Player& player;
    int firstTries = 0, firstVictories = 0, stamina = 0;

    explicit Newcomer(unsigned seed) : player(world.playerOf("1")) {
        world.random.seed(seed);
        command(userReg, R"({"nickname":"新人"})");
    }

    void command(Command function, const std::string& parameters) {
        const Json::Value p = *engine::json::parse(parameters);
        Call call(world, std::to_string(player.user_id), p, "", 0);
        function(call);
    }

    static int qualityOf(const Card& card) { return roster().hero(card.hero_id)->quality; }
    static int costOf(const Card& card) { return valueOf(row("heros", "hero_id", card.hero_id), "hero_leaderships"); }
    static bool isFood(const Card& card) { return valueOf(row("heros", "hero_id", card.hero_id), "refine_exp") > 0; }

    void raiseTeam() {
        auto& cards = player.cards;
        std::stable_sort(cards.begin(), cards.end(), [](const Card& a, const Card& b) {
            const auto worth = [](const Card& card) { return qualityOf(card) * 100 + card.hero_level; };
            return isFood(a) != isFood(b) ? isFood(b) : worth(a) > worth(b);
        });
        std::vector<int> team;
        int left = player.leaderships;
        int healers = 0;
        for (const Card& card : cards) {
            constexpr int healer = 4;
            const bool heals = roster().hero(card.hero_id)->job == healer;
            if (isFood(card) || team.size() == 5 || left < costOf(card) || (heals && healers > 0)) continue;
            left -= costOf(card);
            healers += heals;
            team.push_back(card.card_id);
        }
        player.hero_captain = team.front();
        player.hero_team.assign(team.begin() + 1, team.end());
        // Everybody else is food for the lowest one.
        for (std::size_t i = cards.size(); i-- > 0;) {
            const Card food = cards[i];
            if (std::count(team.begin(), team.end(), food.card_id)) continue;
            cards.erase(cards.begin() + long(i));
            const int own = valueOf(row("heros", "hero_id", food.hero_id), "refine_exp");
            const int total = valueOf(row("exp", "hero_level", food.hero_level), "hero_lowexptotal");
            int exp = own > 0 ? own : int(0.8 * total);
            Card* lowest = nullptr;
            for (Card& card : cards)
                if (std::count(team.begin(), team.end(), card.card_id) && (!lowest || card.hero_level < lowest->hero_level))
                    lowest = &card;
            player.gold -= int(0.6 * exp * std::sqrt(double(lowest->hero_level) / food.hero_level));
            exp += lowest->hero_exp;
            constexpr int caps[] = {0, 25, 40, 60, 90, 99};
            while (lowest->hero_level < caps[qualityOf(*lowest)]) {
                const int needed = valueOf(row("exp", "hero_level", lowest->hero_level),
                                           qualityOf(*lowest) < 3 ? "hero_lowexp" : "hero_highexp");
                if (exp < needed) break;
                exp -= needed;
                ++lowest->hero_level;
            }
            lowest->hero_exp = exp;
        }
    }

    bool fights(const Json::Value& mission) {
        constexpr int cells[6][5] = {{2, 1, 3, 5, 4}, {1, 3, 2, 5, 4}, {5, 4, 6, 7, 9}, {6, 4, 5, 9, 7}, {8, 7, 9, 5, 4}, {4, 6, 5, 7, 9}};
        raiseTeam();
        std::vector<int> team{player.hero_captain};
        team.insert(team.end(), player.hero_team.begin(), player.hero_team.end());
        std::string heroes;
        std::set<int> taken;
        for (const int id : team)
            for (const int cell : cells[roster().hero(find(player.cards, &Card::card_id, id)->hero_id)->job])
                if (taken.insert(cell).second) {
                    heroes += (heroes.empty() ? "\"" : ",\"") + std::to_string(id) + "|" + std::to_string(cell) + "\"";
                    break;
                }
        const int before = player.exp, level = player.level;
        player.manual = Player::maxManual;
        command(fightMission, "{\"tacticsId\":9,\"herosId\":[" + heroes + "],\"missionMain\":" +
                                  std::to_string(valueOf(mission, "mission_main")) +
                                  ",\"missionSecondary\":" + std::to_string(valueOf(mission, "mission_secondary")) + "}");
        stamina += Player::maxManual - player.manual;
        return player.exp != before || player.level != level;
    }

    void play(int maps) {
        const Json::Value* last = nullptr;
        for (const Json::Value& mission : table("missions")) {
            if (valueOf(mission, "mission_main") > maps) return;
            while (player.level < valueOf(mission, "mission_level")) fights(*last);
            ++firstTries;
            if (fights(mission)) {
                ++firstVictories;
            } else {
                int tries = 0;
                do {
                    if (last) fights(*last);
                    if (last) fights(*last);
                    if (++tries > 200) { printf("stuck at %d-%d\n", valueOf(mission,"mission_main"), valueOf(mission,"mission_secondary")); return; }
                } while (!fights(mission));
            }
            if (valueOf(mission, "mission_type")) {
            printf("%d-%d L%d first %d/%d days %.1f gold %d:", valueOf(mission,"mission_main"), valueOf(mission,"mission_secondary"), player.level, firstVictories, firstTries, stamina/400.0, player.gold);
            for (auto& c : player.cards) printf(" %s%d/%d", roster().hero(c.hero_id)->name.c_str(), qualityOf(c), c.hero_level);
            puts("");}
            last = &mission;
        }
    }
};

TEST(Pace, ANewcomerGetsOn) {
    for (unsigned seed = 1; seed < 4; ++seed) {
        Newcomer newcomer(seed);
        newcomer.play(6);
        printf("%d of %d, stamina %d\n", newcomer.firstVictories, newcomer.firstTries, newcomer.stamina);
    }
}

}  // namespace
