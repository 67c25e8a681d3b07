// Stamina, sign-in and mails: client and server stay of one mind.
#include "Game.h"

using control::UserControl;

namespace {

// The constructor logs in and takes a name, so a test body starts with a registered player whose
// id the requests already carry.
struct AccountTest : Game {
    UserControl& control = UserControl::shareUserControl();

    AccountTest() { play("player", "悟空"); }

    // What the server would say at the next login.
    void expectSameAsServer() {
        // The numbers are copied before returntologin::all() drops the player. The new login then
        // fills him from the server, so a value changed on the client alone shows up as a
        // difference.
        const int gold = player().getGold(), crystals = player().getTreasure(), stamina = player().getManual();
        const auto cards = player().getUserHeros().size();
        const int souls = player().getSoul()->getUserUpgradeSoul(), days = player().getMonthawardTimes();
        returntologin::all();
        logIn("player");
        EXPECT_EQ(player().getGold(), gold);
        EXPECT_EQ(player().getTreasure(), crystals);
        EXPECT_EQ(player().getManual(), stamina);
        EXPECT_EQ(player().getUserHeros().size(), cards);
        EXPECT_EQ(player().getSoul()->getUserUpgradeSoul(), souls);
        EXPECT_EQ(player().getMonthawardTimes(), days);
    }

    // The callbacks append words to one string, so a test checks their order as well as their
    // number. openDailyView writes how many details the reward has.
    struct SignIn : Shows<control::SignInScreen>, Shows<control::SignInReward> {
        std::string seen;
        void getSuccess(int day) override { seen += "claimed " + std::to_string(day) + " "; }
        void initSelect() override { seen += "next "; }
        void refresh() override {}
        void openDailyView(const Ref<gameobject::Reward>& reward) override {
            seen += std::to_string(reward->getDetails().size()) + " ";
        }
    };
    struct Infos : Shows<control::InfosScreen> {
        std::string seen;
        void refresh() override { seen += "refresh "; }
        void clearAllInfos() override { seen += "clear "; }
    };
};

TEST_F(AccountTest, GrowsStaminaWithTime) {
    std::string problem;
    // The reply's lefttime counts seconds from now, while getUpdateManualTime is a point in time:
    // 240 left becomes now + 240.
    ASSERT_TRUE(server.game.load(R"({"players":[{"account":"tired","registered":1,"manual":100,"lefttime":240,
        "hero_captain":501,"UserHero":[{"card_id":501,"hero_id":1}]}]})",
                                 problem));
    logIn("tired");
    EXPECT_EQ(player().getManual(), 100);
    EXPECT_EQ(player().getUpdateManualTime(), int(now) + 240);

    // 1141 seconds pass. The first point comes after 240, three more after 300 each, the last at
    // 1140, so 100 becomes 104. The fifth is due at 240 + 4 * 300 = 1440 after the start.
    engine::Clock::advance(240 + 3 * 300 + 1);
    ask(control, "user.GetManual");
    EXPECT_EQ(player().getManual(), 104);
    EXPECT_EQ(player().getUpdateManualTime(), int(now) + 240 + 4 * 300);
    // 30000 seconds are enough for 100 more points, but growth stops at 120. The next time must
    // still lie ahead, even with full stamina.
    engine::Clock::advance(100 * 300);
    ask(control, "user.GetManual");
    EXPECT_EQ(player().getManual(), 120);
    EXPECT_GT(player().getUpdateManualTime(), engine::Clock::now());
}

TEST_F(AccountTest, ClaimsEarnedDaysOnce) {
    SignIn screen;
    const int gold = player().getGold();
    ask(control, "award.getLoginAward", R"({"day":1})");
    // Day 1 is claimed, a reward with one detail is shown, then the next day is selected.
    EXPECT_EQ(screen.seen, "claimed 1 1 next ");
    EXPECT_EQ(player().getMonthawardTimes(), 1);
    EXPECT_GT(player().getGold() + player().getSoul()->getUserUpgradeSoul(), gold);
    // Day 1 is refused as already claimed. Day 2 is not reached after one login, and 0 and 40,
    // which no month has, get the same answer as day 2. ask waits for the reply, so the errors
    // stand in the order of the requests.
    for (const char* day : {R"({"day":1})", R"({"day":2})", R"({"day":0})", R"({"day":40})"})
        ask(control, "award.getLoginAward", day);
    EXPECT_EQ(errors, (std::vector<std::string>{"奖励已经领取过了", "还没有达到领取条件", "还没有达到领取条件",
                                                "还没有达到领取条件"}));
    EXPECT_EQ(player().getMonthawardTimes(), 1);
    expectSameAsServer();

    // A login on the next day, 26 December, raises the count to 2, which makes day 2 claimable.
    engine::Clock::advance(24 * 3600);
    logIn("player");
    EXPECT_EQ(player().getMonthlogin(), 2);
    ask(control, "award.getLoginAward", R"({"day":2})");
    EXPECT_EQ(player().getMonthawardTimes(), 2);
    expectSameAsServer();
    // Ten days later it is 5 January. The new month starts the login count at 1 again and forgets
    // the claimed days.
    engine::Clock::advance(10 * 24 * 3600);  // January
    logIn("player");
    EXPECT_EQ(player().getMonthlogin(), 1);
    EXPECT_EQ(player().getMonthawardTimes(), 0);
}

TEST_F(AccountTest, EmptiesTheMailBox) {
    Infos screen;
    control.getMailList();
    ASSERT_TRUE(Boxes::answered());
    // This is a copy, so its size and the iterator into it stay valid while the player's own list
    // shrinks.
    const auto mails = player().getMailList();
    ASSERT_GE(mails.size(), 2u);
    EXPECT_EQ(screen.seen, "refresh ");
    const auto gift =
        std::find_if(mails.begin(), mails.end(), [](const auto& mail) { return !mail->getAward().empty(); });
    ASSERT_NE(gift, mails.end());
    const int id = (*gift)->getID();

    boxes->alerts.clear();
    control.getMailAward(id);
    ASSERT_TRUE(Boxes::answered());
    EXPECT_EQ(player().getMailList().size(), mails.size() - 1);
    ASSERT_EQ(boxes->alerts.size(), 1u);
    EXPECT_EQ(boxes->alerts[0].title, "领取成功");
    EXPECT_EQ(boxes->alerts[0].message.find("获得"), 0u);
    // The mail went with its award, so a second claim brings one error and no second gift.
    control.getMailAward(id);  // gone
    ASSERT_TRUE(Boxes::answered());
    EXPECT_EQ(errors.size(), 1u);
    expectSameAsServer();

    // expectSameAsServer has logged out and in again, so the list is fetched anew before mails are
    // picked from it.
    control.getMailList();
    ASSERT_TRUE(Boxes::answered());
    // Drops the word that this fetch added, so that what follows comes from destroyMails alone.
    screen.seen.clear();
    const auto old = UserControl::getNeedDestroyMails();
    ASSERT_FALSE(old.empty());
    control.destroyMails(old);
    ASSERT_TRUE(Boxes::answered());
    EXPECT_EQ(screen.seen, "clear refresh ");
    EXPECT_EQ(player().getMailList().size(), mails.size() - 1 - old.size());
    // The client's list is already shorter here. Fetching it once more proves that the server has
    // deleted the mails too, as otherwise they would come back.
    const auto left = player().getMailList().size();
    control.getMailList();
    ASSERT_TRUE(Boxes::answered());
    EXPECT_EQ(player().getMailList().size(), left);
}

TEST_F(AccountTest, TellsAllRewardsInOneAlert) {
    // A reward with a card also gets a hero id, and one without a card gets 0 for both.
    const auto reward = [](int item, int count, int card = 0) {
        const auto one = gameobject::RewardItem::create();
        one->setID(item);
        one->setNum(count);
        one->setHeroId(card != 0 ? 239 : 0);
        one->setCardId(card);
        return one;
    };
    // The first row adds up two card rewards of the same item to x2 although their number is 0. In
    // the second a card counts once although its number is 3. An item without a known name, 404,
    // leaves the text empty. An empty title becomes the usual one, and a prefix stands before the
    // list.
    const struct {
        gameobject::List<gameobject::RewardItem> rewards;
        const char *title, *prefix, *shownTitle, *text;
    } cases[] = {
        {{reward(52, 100), reward(38, 0, 901), reward(38, 0, 902)}, "", "", "领取成功", "获得金币x100,仙丹x2"},
        {{reward(40, 3, 903)}, "爬塔结算!", "挑战到5层,并获得奖励:", "爬塔结算!", "挑战到5层,并获得奖励:人参果x1"},
        {{reward(404, 1)}, "购买成功", "", "购买成功", ""},
    };
    for (const auto& one : cases) {
        UserControl::getItems(one.rewards, one.title, one.prefix);
        EXPECT_EQ(boxes->alerts.back().title, one.shownTitle);
        EXPECT_EQ(boxes->alerts.back().message, one.text);
    }
}

TEST_F(AccountTest, FillsTheHomePage) {
    ask(control, "activity.getHomeDate");
    EXPECT_FALSE(player().getCurrentTasks().empty());
    EXPECT_EQ(player().getDailyTasks().size(), util::tables().getDailyTasks().size());
    ASSERT_TRUE(player().getWishData());
    EXPECT_GT(player().getWishData()->getWish(), 0);
    EXPECT_TRUE(player().getStoreData()->drawData);
    EXPECT_TRUE(errors.empty());
}

// The tutorial goes on where the server says.
TEST_F(AccountTest, RemembersTheTutorialsStep) {
    // The server keeps the step after the finished one: 98 leads to 99, and 101 below to 102. The
    // new login is what brings it to the client.
    ask(control, "task.submitNewbieTask", R"({"taskId":98})");
    logIn("player");
    EXPECT_EQ(player().getGuideID(), 99);
    ask(control, "user.GetManual", R"({"newbie":101})");  // any command may bring it
    logIn("player");
    EXPECT_EQ(player().getGuideID(), 102);
}

}  // namespace
