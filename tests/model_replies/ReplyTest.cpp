#include "Replies.h"
#include "engine/base/Log.h"

using namespace gameobject;

namespace {

struct ReplyTest : Replies {
    static std::string slots() {
        std::string text;
        for (const int id : user().getFighterMemberscardID()) text += std::to_string(id) + " ";
        return text;
    }
    template <class T, class F>
    static std::vector<int> each(const List<T>& records, F get) {
        std::vector<int> values;
        for (const auto& record : records) values.push_back(((*record).*get)());
        return values;
    }
    using Ints = std::vector<int>;
};

TEST_F(ReplyTest, HandsPlainValuesToTheController) {
    const std::pair<const char*, const char*> cases[] = {
        // What is no reply at all
        {"{}", "refused: "},
        {"0", "refused: "},
        {"[1]", "refused: "},
        {"\"e\"", "refused: "},
        // By the bytes of the names
        {R"({"m":"user.login","e":0})", "e:0 m:'user.login'"},
        {R"({"e":null,"m":"a"})", "m:'a'"},
        {R"({"e":-3})", "e:-3"},
        {R"({"e":"0"})", "e:0"},
        // Numbers as texts, and texts as numbers
        {R"({"t":42,"isNew":"1"})", "isNew:'1' t:'42'"},
        {R"({"gold":"12","treasure":7})", "gold:12 treasure:7"},
        {R"({"gold":null,"vip":null})", "vip:0"},
        {R"({"gold":{},"vip":[3]})", "gold:0 vip:0"},
        {R"({"aInt":["5",6,null],"aStr":["a",6]})", "aInt:[5,6,0] aStr:['a','6']"},
        {R"({"aInt":"5","hero_equips":{"a":1}})", ""},
        // Keys of their own form
        {R"({"monthlyVip":{"time":3600,"award":"1"}})", "time:3600 award:1"},
        {R"({"monthlyVip":null})", "time:0 award:0"},
        {R"({"mission_log":{"1002":3,"1001":"1"}})", "mission_log:[1001,1,1002,3]"},
        {R"({"mission_log":{},"dropEquip":{},"dropDebris":{"301":2}})", "dropDebris:[301,2] mission_log:[]"},
        // Whatever else there is
        {R"({"x":[1,"a",2.5,{}],"y":1.5,"z":{"a":1},"w":true,"v":"~"})", "v:'~' x:[1,'a']"},
    };
    for (const auto& [reply, expected] : cases) EXPECT_EQ(read(reply), expected) << reply;
    EXPECT_TRUE(errors.empty());
}

TEST_F(ReplyTest, LogsOnceWhatNobodyReads) {
    std::string logged;
    engine::setLogHook([&](const std::string& line) { logged += line.substr(0, line.find(" holds")) + "\n"; });
    for (int reply = 0; reply < 2; ++reply)
        EXPECT_EQ(read(R"({"lanterns":[{"id":1},{"id":2}],"lamp":{"id":1},"oil":[1,null],"wick":null})"),
                  "lanterns:[] oil:[1]");
    engine::setLogHook(nullptr);
    EXPECT_EQ(logged, "Reply: \"lamp\"\nReply: \"lanterns\"\n");
}

TEST_F(ReplyTest, StopsAtAnErrorAndTellsThePlayer) {
    EXPECT_EQ(read(R"({"e":10001,"m":"hero.refine"})"), "refused: ");
    EXPECT_EQ(read(R"({"User":{"gold":77},"e":"99999","gold":5,"hero_team":[]})"), "refused: User:*");
    EXPECT_EQ(read(R"({"e":5})"), "refused: ");
    EXPECT_EQ(errors, (std::vector<std::string>{"请求的内容不完整", "未知错误(99999)", "%s%n"}));
    errors.clear();
    for (const char* code : {"99998", "10014", "10001.0", "1e4", "true", "[1]", "3000000000", "\"?\""})
        EXPECT_EQ(read(engine::format(R"({"e":%s})", code)), "refused: ") << code;
    EXPECT_EQ(errors, (std::vector<std::string>{"login: 登录已过期", "login: 未知错误(10014)", "请求的内容不完整",
                                                "未知错误(10000)", "稍后再试", "稍后再试", "稍后再试", "稍后再试"}));
    EXPECT_EQ(user().getGold(), 77);
    EXPECT_EQ(slots(), "502 503 0 0 0 0 0 0 0 ");
}

TEST_F(ReplyTest, KeepsTheTeamsTogether) {
    // The new captain leaves his place, and the others close up.
    read(R"({"captainHero":"502"})");
    EXPECT_EQ(slots(), "503 0 0 0 0 0 0 0 0 ");
    EXPECT_EQ(user().getCaptainObj()->getCardID(), 502);
    EXPECT_EQ(each(user().getFighterMembers(), &UserHero::getCardID), Ints{503});

    read(R"({"captainHero":501,"hero_team":[503,"502"]})");
    EXPECT_EQ(slots(), "503 502 0 0 0 0 0 0 0 ");
    EXPECT_EQ(each(user().getFighterMembers(), &UserHero::getCardID), (Ints{503, 502}));
    read(R"({"hero_team":[1,2,3,4,5,6,7,8,9,10]})");
    EXPECT_EQ(slots(), "1 2 3 4 5 6 7 8 9 ");
    read(R"({"hero_team":null})");
    EXPECT_TRUE(user().getFighterMembers().empty());

    read(R"({"defend_team":[503,501]})");
    EXPECT_EQ(each(user().getDefendMembers(), &UserHero::getCardID), (Ints{503, 501}));
    read(R"({"defend_team":"503"})");  // no list: nothing changes
    EXPECT_EQ(each(user().getDefendMembers(), &UserHero::getCardID), (Ints{503, 501}));

    // The formation's bonus counts at once: level 3 of formation 2 adds to hit points, formation 1 doesn't.
    const int with = user().getCaptainObj()->getHpFinal();
    read(R"({"tacticsId":30001})");
    EXPECT_EQ(user().getActiveTactics(), 1);
    EXPECT_LT(user().getCaptainObj()->getHpFinal(), with);
}

TEST_F(ReplyTest, SetsThePlayersValues) {
    EXPECT_EQ(read(R"({"fightMissionStatus":{"fightStatus":"2003"},"changeinfo":{"sprite_id":3,"level":"4","reiki":5},
        "anchor":["7",8],"luckUser":[1,2],"oneRecharge":1,"reward":{"gold":100,"treasure":5}})"),
              "");
    EXPECT_EQ(user().getBaokuStatus(), 2003);
    EXPECT_EQ(user().getDragonID() * 100 + user().getDragonLevel() * 10 + user().getDragonExp(), 345);
    EXPECT_EQ(user().getRechargeFlag(), 1);
    EXPECT_EQ(user().getGold(), 1600);
    EXPECT_EQ(user().getTreasure(), 5);
    EXPECT_EQ(refreshed, 1);
    read(R"({"anchor":null,"luckUser":null,"fightMissionStatus":{"residueNum":2}})");
    EXPECT_EQ(user().getZhuboID(), (Ints{7, 8}));
    EXPECT_TRUE(user().getLuckUser().empty());
    EXPECT_EQ(user().getBaokuStatus(), 2003);
    EXPECT_EQ(user().getResidueNum(), 2);
}

TEST_F(ReplyTest, ListsTasksAndWishes) {
    const auto ids = [] { return each(user().getCurrentTasks(), &Task::getTaskID); };
    const auto done = [] { return each(user().getCurrentTasks(), &Task::getIsComplete); };
    read(R"({"task":{"normal":["11",10,404],"special":{"9":7}}})");
    EXPECT_EQ(ids(), (Ints{11, 10, 9}));
    EXPECT_EQ(done(), (Ints{0, 1, 1}));
    // The tables' rows serve every player: the next one's task isn't done because this one's was.
    read(R"({"task":{"normal":[9]}})");
    EXPECT_EQ(done(), Ints{0});

    // By type; type 2 isn't in the table, and below 0 hides one.
    read(R"({"dailyTask":[3,-1,5,"0"]})");
    EXPECT_EQ(each(user().getDailyTasks(), &DailyTask::getDailyTaskType), (Ints{0, 3}));
    EXPECT_EQ(each(user().getDailyTasks(), &DailyTask::getCompleteNum), (Ints{3, 0}));
    read(R"({"doneNumlist":null})");
    EXPECT_TRUE(user().getDailyTasks().empty());

    read(R"({"wish":{"cd":600,"wish":2}})");
    EXPECT_TRUE(reminders.empty());
    read(R"({"wish":{"cd":600,"wish":2}})");
    read(R"({"wish":{"cd":0}})");
    EXPECT_EQ(reminders, std::vector<std::string>{"Hi，许愿时间到了哦！ 1 600"});
}

TEST_F(ReplyTest, AddsWhatWasWonToThePlayer) {
    const auto cards = [] { return each(user().getUserHeros(), &UserHero::getCardID); };
    EXPECT_EQ(read(R"({"cards":[[601,1],[602,404],"x"]})"), "cards:[*]");  // there is no hero 404
    EXPECT_EQ(read(R"({"item":{"gold":50,"exp":"7","card":[{"heroId":3,"heroLv":"2","cardId":77}],
                       "soul":{"user_goldsoul":4,"user_herosoul":[{"heroId":1,"soulNum":2}]}}})"),
              "item:{gold:'50' exp:'7' card:[*] soul:*}");
    EXPECT_EQ(read(R"({"probeItem":[{"gold":1},null,{"card":[{"heroId":404,"cardId":78}]}]})"),
              "probeItem:[{gold:'1'},{card:[]}]");
    EXPECT_EQ(read(R"({"probeItem":[]})"), "");
    EXPECT_EQ(cards(), (Ints{501, 502, 503, 601, 77}));
    EXPECT_EQ(user().getUserHeros().back()->getHeroLevel(), 2);
    EXPECT_EQ(user().getSoul()->getUserGoldSoul(), 4);
    EXPECT_EQ(user().getGold(), 1500);  // only shown; the total comes with "User"

    EXPECT_EQ(read(R"({"grids":{"71":31,"72":404,"8":33}})"), "grids:[*,*]");
    EXPECT_EQ(list->records<UserDestiny>("grids").front()->getUserDestinyId(), 71);
    EXPECT_NE(user().getUserDestinyById(8), nullptr);
    EXPECT_EQ(user().getUserDestinyById(72), nullptr);

    EXPECT_EQ(read(R"({"soul":{"user_goldsoul":9}})"), "soul:*");
    EXPECT_EQ(list->record<Soul>("soul"), user().getSoul());
    EXPECT_EQ(user().getSoul()->getUserGoldSoul(), 9);
}

TEST_F(ReplyTest, ReplacesThePlayersLists) {
    EXPECT_EQ(read(R"({"Friends":[{"id":1,"user_id":8,"invite":1},{"id":2,"user_id":"9"}]})"), "");
    EXPECT_EQ(each(user().getFriends(), &Friend::getUserID), Ints{9});
    EXPECT_EQ(each(user().getFriendsInvate(), &Friend::getUserID), Ints{8});

    read(R"({"FightFriends":[{"card_id":1,"hero_id":1,"hero_level":3},{"card_id":2,"hero_id":404}]})");
    EXPECT_EQ(each(user().getPartners(), &UserHero::getCardID), Ints{1});
    EXPECT_TRUE(user().getPartnerHasLoaded());

    read(R"({"mall":[{"mallId":1,"itemId":52,"type":2},{"mallId":2,"itemId":52},{"mallId":3,"itemId":404}],
             "draw":{"times":3,"special":60}})");
    EXPECT_EQ(each(user().getStoreData()->buyItems, &StoreItem::getMallItemID), Ints{2});
    EXPECT_EQ(each(user().getStoreData()->exchangeItems, &StoreItem::getMallItemID), Ints{1});
    EXPECT_EQ(user().getStoreData()->drawData->special, now + 60);
    read(R"({"mall":null})");
    EXPECT_TRUE(user().getStoreData()->buyItems.empty());
}

TEST_F(ReplyTest, BuildsRecordsForTheController) {
    read(
        R"({"user":{"user_id":"5"},"list":{"1001":{"nickname":"a"},"205":{}},"opponents":{"x":null,"y":{"uid":4},"z":{}},
             "rank":[{"n":"a","p":1},{"p":2}],"tower_rank":[{"n":"b"}],"mails":[{"id":3,"award":"{\"52\":1}"}],
             "items":[{"52":500},{"38":[[812,1],[813,2]]}],"devourid":{"id":41,"level":2},"basic":{"fight":3},
             "dropHeroDebris":{"3":5,"1":4},"dropEquipDeris":{"999":1}})");
    EXPECT_EQ(list->record<Friend>("f")->getUserID(), 5);
    EXPECT_EQ(each(list->records<Friend>("friends"), &Friend::getUserID), (Ints{1001, 205}));
    EXPECT_EQ(each(list->records<Friend>("friends"), &Friend::getInvite), (Ints{2, 2}));
    EXPECT_EQ(each(list->records<PVPOpponent>("opponents"), &PVPOpponent::getUid), Ints{4});
    EXPECT_EQ(list->records<PVPRank>("rank").size(), 1u);
    EXPECT_EQ(list->records<TowerRank>("tower_rank").size(), 1u);
    EXPECT_EQ(list->records<Mail>("mails").front()->getAward().size(), 1u);
    EXPECT_EQ(each(list->records<RewardItem>("items"), &RewardItem::getCardId), (Ints{0, 812, 813}));
    EXPECT_EQ(list->record<UserDestiny>("devourid")->getLevel(), 2);
    EXPECT_EQ(list->record<PVPBasic>("basic")->getAvailableFight(), 3);
    EXPECT_EQ(list->record<CardSoul>("dropHeroDebris")->getCard()->getHeroID(), 1);
    EXPECT_EQ(list->record<CardSoul>("dropHeroDebris")->getCount(), 4);
    EXPECT_EQ(list->record<DebrisItem>("dropEquipDeris")->getDebris(), nullptr);
    EXPECT_EQ(read(R"({"opponents":false})"), "opponents:[]");

    read(R"({"defender":[{"heroId":1,"cardLv":"5","pos":4,"grid":[[31,2],[31,0]],"equip":[[2001,3],[404,1]]}]})");
    const auto defender = list->record<Defender>("defender")->getDefenderHeros().at(0);
    EXPECT_EQ(defender->getPOS(), 4);
    EXPECT_EQ(defender->getPlayerHero()->getHeroGrid().size(), 1u);
    EXPECT_EQ(defender->getPlayerHero()->getHeroEquipses().size(), 1u);
    EXPECT_GT(defender->getPlayerHero()->getHpFinal(), 1000);
}

// A controller asks for a key in the kind that it needs, whatever the server sent.
TEST_F(ReplyTest, AnswersTheControllerInEitherKind) {
    read(R"({"lv":"8x","exp":40,"ids":["3",4],"soul":{}})");
    EXPECT_EQ(list->integer("lv"), 8);
    EXPECT_EQ(list->text("exp"), "40");
    EXPECT_EQ(list->integers("ids"), (Ints{3, 4}));
    EXPECT_FALSE(list->integer("none"));
    EXPECT_EQ(list->integer("soul", 7), 7);
    EXPECT_EQ(list->integer("ids", 7), 7);
    EXPECT_EQ(list->text("soul"), "");
    EXPECT_EQ(list->record<Friend>("soul"), nullptr);
    EXPECT_EQ(list->record<Friend>("ids"), nullptr);
    EXPECT_TRUE(list->records<Friend>("ids").empty());
    read(R"({"residueNum":1,"monthlyVip":{"time":5},"time":9})");
    EXPECT_EQ(list->integer("time"), 9);  // the later one counts
}

}  // namespace
