#include "Classes/util/Tool.h"
#include "Player.h"

using namespace gameobject;

namespace {

template <class T>
std::vector<int> ids(const List<T>& records, const int& (T::*id)() const) {
    std::vector<int> all;
    for (const auto& record : records) all.push_back((*record.*id)());
    return all;
}
std::vector<int> cardIds(const List<UserHero>& cards) {
    return ids(cards, &UserHero::getCardID);
}
using Ids = std::vector<int>;

TEST_F(Player, ALoginFillsThePlayerAndASecondOneDoublesNothing) {
    EXPECT_EQ(util::Tool::getGuideKey(), "guide_id_");
    for (int round = 0; round < 2; ++round) {
        SCOPED_TRACE(round);
        ASSERT_TRUE(login(threeCards));
        EXPECT_EQ(user().getNickname(), "abc");
        EXPECT_EQ(user().getGold(), 1500);
        EXPECT_EQ(user().getCurrentLevelBagCapacity(), 80);
        EXPECT_EQ(cardIds(user().getUserHeros()), (Ids{501, 502, 503}));
        EXPECT_EQ(user().getCaptainObj(), user().getUserHeroByID(501));
        EXPECT_EQ(cardIds(user().getFighterMembers()), (Ids{502, 503}));
        EXPECT_EQ(cardIds(user().getDefendMembers()), (Ids{501, 502, 503}));
        EXPECT_EQ(ids(user().getUserEquipments(), &UserEquipment::getEquipmentCardID), (Ids{61, 62, 63, 64, 65, 66}));
        EXPECT_EQ(ids(user().getUserDestinys(), &UserDestiny::getUserDestinyId), (Ids{41, 42, 43, 44, 45}));
        ASSERT_EQ(user().getUserEquipDebrises().size(), 2u);
        EXPECT_EQ(user().getUserEquipDebrises()[1]->getCount(), 3);
        EXPECT_EQ(ids(user().getFriends(), &Friend::getUserID), Ids{77});
        EXPECT_EQ(ids(user().getFriendsInvate(), &Friend::getUserID), Ids{78});
        for (const auto& piece : user().getUserEquipments()) {
            EXPECT_EQ(piece->getUserHero(), user().getUserHeroByID(501));
        }
    }
    EXPECT_EQ(util::Tool::getGuideKey(), "guide_id_10086");

    // A team ends at its first gap; a stranger in it leaves the cards as they were.
    EXPECT_TRUE(login(R"({"hero_team":[503,0,502]})"));
    EXPECT_EQ(cardIds(user().getFighterMembers()), Ids{503});
    EXPECT_EQ(cardIds(user().getDefendMembers()), (Ids{501, 503}));
    EXPECT_FALSE(login(R"({"hero_team":[99]})"));
    EXPECT_TRUE(login(R"({"hero_team":[502,503]})"));

    // A part changes what it names. The old piece isn't worn any more, the answered friend changed over.
    ASSERT_TRUE(login(R"({"gold":7,"UserHero":[{"card_id":501,"hero_id":1,"hero_level":12,"hero_equips":"[61]"},
        {"card_id":504,"hero_id":2},{"card_id":505,"hero_id":99},5],"Friends":[{"id":10,"user_id":78,"invite":0}]})"));
    EXPECT_EQ(user().getGold(), 7);
    EXPECT_EQ(user().getLevel(), 20);
    EXPECT_EQ(cardIds(user().getUserHeros()), (Ids{501, 502, 503, 504}));
    EXPECT_EQ(user().getCaptainObj()->getHeroLevel(), 12);
    EXPECT_EQ(user().getUserEquipmentByID(61)->getUserHero(), user().getCaptainObj().get());
    EXPECT_EQ(user().getUserEquipmentByID(62)->getUserHero(), nullptr);
    EXPECT_EQ(user().getUserDestinyById(41)->getCardId(), 0);
    EXPECT_EQ(ids(user().getFriends(), &Friend::getUserID), (Ids{77, 78}));
    EXPECT_TRUE(user().getFriendsInvate().empty());
}

TEST_F(Player, ACardThatGoesLeavesNothingBehind) {
    ASSERT_TRUE(login(threeCards));
    ASSERT_TRUE(login(R"({"hero_captain":502,"hero_team":[501,503],"defend_team":[501,503]})"));
    user().formatHeros[4] = user().getUserHeroByID(501);
    const Ref<UserHero> shown = user().getUserHeroByID(501);  // by a screen that is still open

    user().removeUserCardByID(501);
    EXPECT_EQ(cardIds(user().getUserHeros()), (Ids{502, 503}));
    EXPECT_EQ(cardIds(user().getFighterMembers()), Ids{503});
    EXPECT_EQ(cardIds(user().getDefendMembers()), Ids{503});
    EXPECT_EQ(user().formatHeros[4], nullptr);
    EXPECT_TRUE(shown->getHeroEquipses().empty());
    shown->loadHeroEquipment(user());
    for (const auto& piece : user().getUserEquipments()) EXPECT_EQ(piece->getUserHero(), nullptr);
    for (const auto& item : user().getUserDestinys()) {
        EXPECT_EQ(item->getCardId(), 0);
        EXPECT_TRUE(item->loadObject());
        EXPECT_EQ(item->getUserHero(), nullptr);
    }
    // The teams have no gap and name nobody who is gone.
    EXPECT_TRUE(user().loadObjects());
    EXPECT_EQ(cardIds(user().getFighterMembers()), Ids{503});
    EXPECT_EQ(user().getUserHeroByID(501), nullptr);
    EXPECT_EQ(user().getUserHeroByID(503)->getCardID(), 503);
}

// The reply names what each card wears now; items that came off or moved over don't go back by themselves.
TEST_F(Player, ItemsBelongToOneCard) {
    ASSERT_TRUE(login(threeCards));
    UserHero &from = *user().getUserHeroByID(501), &to = *user().getUserHeroByID(502);
    from.setHeroGridIds({42, 43});
    from.setHeroEquipsIds({62});
    to.setHeroGridIds({41, 1234});
    to.setHeroEquipsIds({61});
    for (UserHero* card : {&to, &from}) {
        card->loadHeroGrid(user());
        card->loadHeroEquipment(user());
    }
    EXPECT_EQ(to.getHeroGrid().size(), 1u);
    for (const auto& [id, card] : {std::pair<int, UserHero*>(41, &to), {42, &from}, {44, nullptr}}) {
        UserDestiny& item = *user().getUserDestinyById(id);
        EXPECT_TRUE(item.loadObject());
        EXPECT_EQ(item.getUserHero(), card) << id;
        EXPECT_EQ(item.getCardId(), card ? card->getCardID() : 0) << id;
    }
    EXPECT_EQ(user().getUserEquipmentByID(61)->getUserHero(), &to);
    EXPECT_EQ(user().getUserEquipmentByID(63)->getUserHero(), nullptr);
}

// Sold or devoured while somebody wears it.
TEST_F(Player, WhatIsGoneCountsForNobody) {
    ASSERT_TRUE(login(threeCards));
    const UserHero& wearer = *user().getUserHeroByID(501);
    const Ref<UserHero> bare = UserHero::create();
    bare->setCardID(501);
    bare->setHeroID(1);
    bare->setHeroLevel(11);
    ASSERT_TRUE(bare->loadObjects());
    EXPECT_GT(wearer.getHpFinal(), bare->getHpFinal());
    EXPECT_GT(wearer.getAttackFinal(), bare->getAttackFinal());

    for (const int id : {61, 62, 63, 64, 65, 66}) user().removeUserEquipmentById(id);
    for (const int id : {41, 42, 43, 44, 99}) user().removeDestinyById(id);
    EXPECT_TRUE(wearer.getHeroEquipsIds().empty() && wearer.getHeroGridIds().empty());
    EXPECT_EQ(wearer.getHpFinal(), bare->getHpFinal());
    EXPECT_EQ(wearer.getAttackFinal(), bare->getAttackFinal());
}

TEST_F(Player, WhatFollowsFromAReply) {
    struct Case {
        const char* reply;
        int (*value)(const User&);
        int expected;
    };
    const auto nextMission = [](const User& user) { return user.getNextMission(); };
    const auto guide = [](const User& user) { return user.getGuideID(); };
    const auto gold = [](const User& user) { return user.getGold(); };
    const auto claimed = [](const User& user) { return user.getMonthawardTimes(); };
    const auto secondSlot = [](const User& user) { return user.getFighterMemberscardID()[1]; };
    const auto vipTime = [](const User& user) { return int(user.getMonthVipTime()); };
    for (const auto& [reply, value, expected] : {
             Case{R"({"mission":0})", nextMission, 1001},
             {R"({"mission":3004})", nextMission, 3005},
             {R"({"mission":3005})", nextMission, 4001},
             {R"({"mission":7001})", nextMission, 8001},
             {R"({"newbie":12,"level":14})", guide, 13},
             {R"({"newbie":12,"level":15})", guide, 10},
             {R"({"newbie":13})", guide, 14},
             {R"({"newbie":-5})", guide, 1},
             {R"({"gold":"1200"})", gold, 1200},
             {R"({"gold":true})", gold, 1200},
             {R"({"UserLogin":{"monthaward":1048581}})", claimed, 2},  // the days 1 and 3; the 21st doesn't count
             {R"({"UserLogin":5})", claimed, 2},
             {R"({"hero_team":[5,7]})", secondSlot, 7},
             {R"({"hero_team":"none"})", secondSlot, 7},
             {R"({"hero_team":[]})", secondSlot, 0},
             {R"({"monthlyVip":{"time":600}})", vipTime, now + 600},
             {R"({"monthlyVip":{"time":-9}})", vipTime, now},
         }) {
        user().readJson(json(reply));
        EXPECT_EQ(value(user()), expected) << reply;
    }
    EXPECT_EQ(user().getMonthaward(), (Ids{1, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
    EXPECT_EQ(user().writeJson({}, true, "User"), json(R"({"User":{"level":15,"gold":1200}})"));
}

// Whatever stands in the place of a value: the player stays whole, and a later reply finds him as he was.
TEST_F(Player, WrongKindsBreakNothing) {
    ASSERT_TRUE(login(threeCards));
    const char* const odd[] = {"null",
                               "true",
                               "-3",
                               "4294967295",
                               "1.5e300",
                               "\"x\"",
                               "\"[1,{}]\"",
                               "[]",
                               "{}",
                               "[[[]],null,\"7\",{\"card_id\":{}}]",
                               R"({"a":{"b":[]},"7":"7"})"};
    const Json::Value good = json(threeCards);
    std::vector<std::string> keys = good.getMemberNames();
    keys.insert(keys.end(), {"newbie", "mission", "missionStar", "lefttime", "defend_team", "UserLogin", "UserSoul",
                             "monthlyVip", "markMsg", "exp", "vip"});
    for (const std::string& key : keys) {
        for (const char* value : odd) {
            Json::Value reply(Json::objectValue);
            reply[key] = json(value);
            user().readJson(reply);
            user().loadObjects();
            for (const char* list : {"UserHero", "UserGrid", "UserEquips", "Friends", "UserEquipDebris"}) {
                Json::Value element(Json::objectValue);
                for (const char* inner : {"card_id", "id", "hero_grids", "hero_equips", "level", "equip_id"}) {
                    element[inner] = json(value);
                }
                element["hero_id"] = element["grid_id"] = 31;
                reply.clear();
                reply[list].append(element);
                user().readJson(reply);
            }
        }
    }
    for (const char* value : odd) user().readJson(json(value));
    user().calculateExtProperty();
    EXPECT_GE(user().getUserHeros().size(), 3u);
    ASSERT_TRUE(login(threeCards));
    EXPECT_EQ(user().getUserHeroByID(501)->getHpFinal(), 3220);
}

TEST_F(Player, FormationsAreLearned) {
    user().readJson(json(R"({"UserExt":{"user_tactics":[30002]}})"));
    const auto learned = [] {
        std::vector<std::pair<int, bool>> all;
        for (const auto& row : user().getLearnedTacticses()) all.emplace_back(row->getNomber(), row->getLearn());
        return all;
    };
    using All = std::vector<std::pair<int, bool>>;
    EXPECT_EQ(learned(), (All{{10001, false}, {30002, true}}));
    user().setOrAddTactics(10001);
    user().setOrAddTactics(110002);  // no such level
    user().loadLearnedTacticses();
    EXPECT_EQ(learned(), (All{{10001, true}, {10002, false}}));
    EXPECT_FALSE(util::tables().getTacticsByNumber(30002)->getLearn());

    // The next account on this device knows none of it.
    DataManager::clearData();
    user().loadLearnedTacticses();
    EXPECT_EQ(learned(), (All{{10001, false}, {10002, false}}));
}

// A battle's enemies count by rules of their own: elements must fit, and each partner of a name stands for one.
TEST_F(Player, EnemiesTogether) {
    ASSERT_TRUE(login(threeCards));
    const auto line = [](const Ids& heroes) {
        List<UserHero> cards;
        for (const int hero : heroes) {
            cards.push_back(UserHero::create());
            cards.back()->setCardID(900 + int(cards.size()));
            cards.back()->setHeroID(hero);
            cards.back()->loadObjects();
            cards.back()->clearPercents();
        }
        user().calGroupProperty(cards);
        return cards;
    };
    EXPECT_EQ(line({1, 2, 3})[0]->getHpAddPercent(), 15);
    EXPECT_EQ(line({1, 2, 3})[1]->getHpAddPercent(), 0);
    EXPECT_EQ(line({1, 2, 2, 3})[0]->getHpAddPercent(), 5);
    EXPECT_EQ(line({1, 1})[0]->getHpAddPercent(), 5);
    user().calGroupProperty({});
}

TEST_F(Player, TasksTellWhatCanBeClaimed) {
    ASSERT_TRUE(login(threeCards));
    engine::Clock::hold(now + 5 * 3600);  // half past three: no stamina to claim
    struct Case {
        int type;
        std::function<void(Task&)> needs;
        const char* progress;
        int complete;
    };
    user().setMission(3005);
    for (const auto& [type, needs, progress, complete] : {
             Case{1, [](Task& task) { task.setRequirementLevel(21); }, "20/21", 0},
             {1, [](Task& task) { task.setRequirementLevel(20); }, "20/20", 1},
             {2, [](Task& task) { task.setRequirementMission(4001); }, "3-5/4-1", 0},
             {2, [](Task& task) { task.setRequirementMission(3005); }, "3-5/3-5", 1},
             {3, [](Task& task) { task.setRequirementTactics(2), task.setRequirementTacticsLev(5); }, "0/5", 0},
             {3, [](Task& task) { task.setRequirementTactics(2), task.setRequirementTacticsLev(3); }, "3/3", 1},
             {3, [](Task& task) { task.setRequirementTactics(1), task.setRequirementTacticsLev(1); }, "0/1", 0},
             {3, [](Task& task) { task.setRequirementTactics(8); }, "0/0", 0},
             {4, [](Task& task) { task.setRequirementHero(2), task.setRequirementHeroCount(2); }, "2/2", 1},
             {0, [](Task& task) { task.setIsComplete(1); }, "", 1},
         }) {
        const auto task = Task::create();
        task->setTaskType(type);
        needs(*task);
        user().setCurrentTasks({task});
        user().resetTaskComplete();
        EXPECT_EQ(task->getTaskProgress(), progress);
        EXPECT_EQ(task->getIsComplete(), complete) << progress;
        EXPECT_EQ(user().getIsCompleteMission(), complete != 0) << progress;
    }
    user().setCurrentTasks({});

    const auto claim = [] {
        user().resetTaskComplete();
        return user().getIsCompleteMission();
    };
    const auto daily = DailyTask::create();
    daily->setNeedNum(3);
    user().setDailyTasks({daily});
    EXPECT_FALSE(claim());
    daily->setCompleteNum(3);
    EXPECT_TRUE(claim());
    user().setDailyTasks({});

    for (const auto& [wish, can] : {std::pair(R"({"wish":1,"cd":0,"complete":0})", true),
                                    {R"({"wish":1,"cd":5,"complete":0})", false},
                                    {R"({"wish":0,"cd":5,"complete":1})", true}}) {
        user().setWishData(Wish::create());
        user().getWishData()->readJson(json(wish));
        EXPECT_EQ(claim(), can) << wish;
    }
    user().setWishData(nullptr);

    // Stamina waits from 10 to 14 and from 18 to 22 o'clock, once each.
    constexpr int midnight = now - 10 * 3600 - 1800;
    engine::Settings::set("activity_recover_data_10086", 202512251);
    for (const auto& [hour, waits] : {std::pair(9, false),
                                      {10, false},
                                      {17, false},
                                      {18, true},
                                      {21, true},
                                      {22, false},
                                      {24 + 10, true},
                                      {24 + 14, false}}) {
        engine::Clock::hold(midnight + hour * 3600);
        EXPECT_EQ(claim(), waits) << hour;
    }
    for (const auto& [times, earned, done] : {std::tuple(20, 25, true), {5, 5, true}, {5, 6, false}}) {
        user().setMonthawardTimes(times);
        user().setMonthlogin(earned);
        EXPECT_EQ(user().notNeedSignIn(), done);
    }
}

}  // namespace
