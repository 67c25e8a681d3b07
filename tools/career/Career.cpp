/*
 * Plays one invented player through the maps by calling the server's command functions directly,
 * without a network. Time is not measured but follows from stamina: each battle adds its cost to
 * _spent, and day() is derived from that. playMap() walks the mission table and calls tries(),
 * which first lets the days that are due begin and then fights. Every battle goes through
 * fights(), which improves the team, builds the line-up and hands the command to orders(). The
 * seed feeds the world's random numbers.
 */
#include "tools/career/Career.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Clock.h"
#include "server/Battles.h"
#include "server/Tables.h"

using namespace server;

namespace career {

namespace {

// In seconds since 1970, and ten o'clock by a clock eight hours ahead of UTC.
constexpr double firstMonday = 1735524000;  // ten in the morning
constexpr int daySeconds = 24 * 3600;
// Cells of each class from the best on: guards and warriors in front, healers in the rear.
constexpr int cells[][5] = {{2, 1, 3, 5, 4}, {1, 3, 2, 5, 4}, {5, 4, 6, 7, 9},
                            {6, 4, 5, 9, 7}, {8, 7, 9, 5, 4}, {4, 6, 5, 7, 9}};

bool isOpen(const Player& player, const char* feature) {
    return player.level >= levelOpening(feature);
}

}  // namespace

// _player refers into _world, so _world must stay declared before it. The clock is held before
// registering, so that the account begins on the first day. Awards in the mails are granted at
// once.
Career::Career(unsigned seed) : _player(_world.playerOf("1")) {
    engine::Clock::hold(firstMonday);
    _world.random.seed(seed);
    const Json::Value name = *engine::json::parse(R"({"nickname":"新人"})");
    Call call(_world, std::to_string(_player.user_id), name, "", 0);
    userReg(call);
    for (const Mail& mail : _player.mails) grant(_world, _player, mail.award);
}

// Works on a copy-and-restore basis: when the command refuses, the player gets back the state from
// before the call, as it may have changed him already. Only the player is restored, not the rest
// of the world.
std::optional<Json::Value> Career::orders(Command function, const std::string& parameters) {
    const Json::Value p = *engine::json::parse(parameters);
    Call call(_world, std::to_string(_player.user_id), p, "", 0);
    const Player before = _player;
    try {
        function(call);
    } catch (const Call::Refused& refused) {
        // A refused mission would spend no stamina, so day() would stand still and the loops of
        // playMap() would never reach their last day.
        if (function == fightMission) throw std::runtime_error("refused: " + std::to_string(refused.code));
        _player = before;
        return std::nullopt;
    }
    return call.reply.json;
}

// Improves the team first, so that everything gained since the last battle counts.
bool Career::fights(Command function, const std::string& parameters) {
    raise();
    std::string heroes;
    std::set<int> taken;
    // Each card takes the first free cell of its class. With five cells in each row and at most
    // five in the team, one is always left. Two cards 17 and 18 of job 0 become "17|2","18|1".
    for (const Card* card : teamOf(_player, _player.tactics).cards)
        for (const int cell : cells[roster().hero(card->hero_id)->job])
            if (taken.insert(cell).second) {
                heroes +=
                    (heroes.empty() ? "\"" : ",\"") + std::to_string(card->card_id) + "|" + std::to_string(cell) + "\"";
                break;
            }
    // Filled up before each battle, so the difference afterwards is exactly its cost. A battle for
    // 10 moves day() on by 10 / 400 = 0.025. Refused ones return before that and cost no time.
    _player.manual = rules::fullStamina;
    const auto reply = orders(function, "{" + parameters + ",\"tacticsId\":9,\"herosId\":[" + heroes + "]}");
    if (!reply) return false;
    _spent += rules::fullStamina - _player.manual;
    return engine::json::text((*reply)["fightData"]).ends_with(";s:1");
}

bool Career::tries(const Json::Value& mission) {
    passDays();
    const bool won =
        fights(fightMission, "\"missionMain\":" + std::to_string(valueOf(mission, "mission_main")) +
                                 ",\"missionSecondary\":" + std::to_string(valueOf(mission, "mission_secondary")));
    if (won) claimTasks();
    return won;
}

// Each day once: sign-in, daily tasks, and the practice modes that are open, as far as he gets.
void Career::passDays() {
    // Day 0 begins once any stamina is spent; at 850 spent, day() is 2.125 and days 0, 1 and 2
    // have begun. The practice battles below spend stamina too, so the condition is evaluated
    // afresh. They call fights(), not tries(), which would enter this method again.
    for (; _today < day(); ++_today) {
        // The clock has to move before catchUp(), which is to see the new day.
        engine::Clock::hold(firstMonday + double(_today) * daySeconds);
        _player.catchUp();
        // Months of 30 days that alternate between 1 and 2: _today 35 is day 6 of month 2.
        const int inMonth = _today % 30 + 1, month = _today / 30 % 2 + 1;
        for (const Json::Value& gift : table("loginitems"))
            if (gift["type"] == month && gift["day"] == inMonth) grant(_world, _player, giftsOf(gift["detail"]));
        // Missions, the store, wishes and friends are there from the first day on.
        const char* features[] = {"",       "",         "lm_PaTa", "lm_DouFa", "", "",          "lm_Welkin",
                                  "lm_Sea", "lm_BaoKu", "",        "",         "", "lm_Dragon", "lm_CanWu"};
        // The tasks are taken as done. Their type is the index into features, so it must lie
        // between 0 and 13.
        for (const Json::Value& task : table("dailytask")) {
            const char* feature = features[valueOf(task, "type")];
            if (*feature == 0 || isOpen(_player, feature)) grant(_world, _player, giftsOf(task["award"]));
        }
        if (isOpen(_player, "lm_PaTa"))
            while (fights(fightTower, "\"floor\":" + std::to_string(_player.practice.tower.floor + 1))) continue;
        if (isOpen(_player, "lm_Sea"))
            for (const Json::Value& mission : table("ectypalguanka"))
                if (valueOf(mission, "mission_level") <= _player.level)
                    for (int i = 0; i < 2; ++i)
                        fights(fightDungeon, "\"ectypalId\":" + std::to_string(valueOf(mission, "ectypal_id")) +
                                                 ",\"missionId\":" + std::to_string(valueOf(mission, "mission_id")));
        // A different one of four each day: _today 5 gives dungeon 2. The stage climbs until a
        // battle is lost or refused.
        if (isOpen(_player, "lm_BaoKu"))
            for (int dungeon = 1 + _today % 4, stage = 1;
                 fights(fightTreasury, "\"missionMain\":" + std::to_string(dungeon) +
                                           ",\"missionSecondary\":" + std::to_string(stage));)
                ++stage;
        drawCards();
    }
}

void Career::claimTasks() {
    for (const Json::Value& task : table("tasks")) {
        // A requirement of 0 means none; a task with neither level nor mission is left alone, and
        // one with both needs both.
        const Json::Value aim = engine::json::nested(task["task_requirement"]);
        const int id = valueOf(task, "task_id"), level = valueOf(aim, "level"), mission = valueOf(aim, "mission");
        if ((level == 0 && mission == 0) || level > _player.level || mission > _player.mission) continue;
        if (contains(_claimed, id)) continue;
        // Remembered by id, since the whole table is gone through after every victory.
        _claimed.push_back(id);
        grant(_world, _player, giftsOf(task["task_reward"]));
    }
}

Career::Map Career::playMap(double lastDay) {
    Map result;
    int map = 0;
    for (const Json::Value& mission : table("missions")) {
        // Main and secondary number in one, as in _player.mission: mission 7 of map 3 is 3007.
        // Whatever is not above the player's own number is behind him.
        const int number = valueOf(mission, "mission_main") * 1000 + valueOf(mission, "mission_secondary");
        if (number <= _player.mission) continue;
        // The first mission still ahead fixes the map, and the first one of another map ends it,
        // so the table must be in playing order.
        if (map != 0 && valueOf(mission, "mission_main") != map) break;
        map = valueOf(mission, "mission_main");
        while (_player.level < valueOf(mission, "mission_level") && day() < lastDay) tries(*_last);
        if (day() >= lastDay) break;
        // Only the first attempt at a mission is counted; the repeats below don't enter the
        // result.
        const bool boss = valueOf(mission, "mission_type") != 0, won = tries(mission);
        ++(boss ? result.bossTries : result.firstTries);
        (boss ? result.bossVictories : result.firstVictories) += won;
        // Who has lost goes back to raise his team.
        if (!won) do
                for (int i = 0; i < 5 && _last; ++i) tries(*_last);
            while (day() < lastDay && !tries(mission));
        if (day() >= lastDay) break;
        // Points into the table itself, which must therefore stay loaded and unmoved from one call
        // to the next.
        _last = &mission;
    }
    result.day = day();
    return result;
}

}  // namespace career
