// Nobody pays twice, or pays and gets nothing, whatever happens on the way.
#include "Classes/control/ActivityControl.h"
#include "Classes/control/PurchaseControls.h"
#include "Classes/data/RepeatMarkMsg.h"
#include "Game.h"
#include "tests/server/Server.h"

using control::MonthVipControl;
using control::RepeatMarkMsgControl;

namespace {

// Plays the parts around a purchase one by one: the order, the channel's payment, the client's
// notice and the verification. A test can stop between any two of them.
struct PaymentTest : Game {
    PaymentTest() {
        // Answers from the channel now come when a test calls GameProxy::answer. This has to be
        // set before play, which already talks to the channel.
        GameProxy::answerByHand(true);
        RepeatMarkMsgControl::start();
        play("player", "悟空");
    }
    // Both are shared beyond the test. Without this the next one would inherit the manual answers
    // and the waiting marks.
    ~PaymentTest() override {
        GameProxy::answerByHand(false);
        RepeatMarkMsg::clearInstance();
    }

    // As far as the channel's payment screen. Answers the order's mark.
    static std::string order(int product) {
        // The mark is read from the player, not from the reply. If the server refuses the order,
        // the result is the mark of the order before, and the tests below use this to recognise a
        // refusal.
        MonthVipControl::shareMonthVipControl().send("purchase.recharge", {{"pid", std::to_string(product)}});
        EXPECT_TRUE(Boxes::answered());
        return player().getOrderId();
    }
    // The channel has the money and tells the server.
    void pay(const std::string& mark, int yuan) {
        // The amount is sent in hundredths: 10 yuan are 1000 fen. The request is signed for
        // "channel" instead of a player.
        Json::Value payment;
        payment["markMsg"] = mark;
        payment["fen"] = 100 * yuan;
        const auto reply = engine::json::parse(server.game.answer(signedRequest("channel", "channel.paid", payment)));
        EXPECT_EQ((*reply)["e"], 0);
    }
    static void minutes(int count) {
        for (int i = 0; i < count; ++i) {
            // One full interval per step makes the queue due, and waiting for the reply keeps two
            // verifications from overlapping.
            RepeatMarkMsg::getInstance()->update(RepeatMarkMsg::interval);
            EXPECT_TRUE(Boxes::answered());
        }
    }
    // Killed and started again.
    void restart(const std::string& account) {
        returntologin::all();
        // Drops the queue held in memory, as the end of the process would. What is still credited
        // afterwards must come from what was stored or from the server.
        RepeatMarkMsg::clearInstance();
        logIn(account);
    }
    // What a purchase can change, as one list, so that a single comparison covers the client
    // before and after a new login.
    static std::vector<int> totals() {
        const gameobject::User& user = player();
        return {user.getTreasure(),
                user.getGold(),
                user.getVipLevel(),
                user.getVipExp(),
                int(user.getMonthVipTime()),
                user.getMonthVipAward(),
                int(user.getUserHeros().size()),
                user.getSoul()->getUserUpgradeSoul()};
    }
    static int crystals() { return player().getTreasure(); }
    const int before = 100;  // crystals of a new player
};

TEST_F(PaymentTest, AnOrderIsCreditedOnceWhereverTheGameIsCut) {
    // The order matters, because the steps below compare with >=. A cut at told, for example, has
    // been paid and reported, but not verified.
    enum Cut { unpaid, paid, told, verified, credited };
    int expected = before;
    for (const Cut cut : {unpaid, paid, told, verified, credited}) {
        SCOPED_TRACE(cut);
        const std::string mark = order(1);
        if (cut >= paid) pay(mark, 10);
        if (cut >= told) GameProxy::answer("onPaySuccess", {mark});
        // The server has credited it, and the answer gets lost.
        if (cut == verified)
            server.game.answer(signedRequest(util::Tool::shareTool().getUID(), "purchase.verify",
                                             *engine::json::parse("{\"markMsg\":\"" + mark + "\"}")));
        if (cut == credited) minutes(1);
        // The restart hits the order in the state reached above. Three minutes then give the queue
        // more chances than it needs, so a double credit would show.
        restart("player");
        minutes(3);
        // The unpaid order adds nothing and the other four add 100 each, so the expected crystals
        // run 100, 200, 300, 400, 500.
        expected += cut == unpaid ? 0 : 100;
        EXPECT_EQ(crystals(), expected);
        const auto seen = totals();
        restart("player");
        EXPECT_EQ(totals(), seen) << "client and server differ";
    }
    // Four credited orders with 100 points each; the unpaid one gave none.
    EXPECT_EQ(player().getVipExp(), 400);
    ask(control::ActivityControl::shareActivityControl(), "activity.getHomeDate");
    EXPECT_EQ(player().getDialTimes(), 2) << "the day's spin, and one for 300 crystals";
}

// Without a new login: the next verification tells what the lost answer would have.
TEST_F(PaymentTest, ALostAnswerIsMadeGood) {
    const std::string mark = order(6);
    pay(mark, 30);
    // Goes straight to the server and drops the reply. The order is credited there while the
    // client still has the mark waiting.
    server.game.answer(signedRequest(util::Tool::shareTool().getUID(), "purchase.verify",
                                     *engine::json::parse("{\"markMsg\":\"" + mark + "\"}")));
    minutes(2);
    // The card runs 30 days from the held clock, so the repeated verification has not added a
    // second month.
    EXPECT_EQ(player().getMonthVipTime(), unsigned(now) + 30 * 24 * 3600);
    EXPECT_EQ(player().getMonthVipAward(), 1);
    EXPECT_EQ(player().getVipLevel(), 2);
    const auto seen = totals();
    restart("player");
    EXPECT_EQ(totals(), seen);
}

TEST_F(PaymentTest, AFailureEndsItsOwnOrderOnly) {
    const std::string first = order(1), second = order(5);
    const auto& calls = GameProxy::calls();
    // The price goes to the channel in fen: 10000 are the 100 yuan paid below.
    EXPECT_EQ(calls.back().arguments,
              (std::vector<std::string>{"10000", "1200水晶", "1", second, NetClient::shareNetClient().getRequest()}));
    // The channel's failure names no mark. The second order must survive it and bring its 1200
    // crystals once paid, while the first is no longer in the queue.
    GameProxy::answer("onPayFail", {});
    pay(second, 100);
    minutes(1);
    EXPECT_EQ(crystals(), before + 1200);
    EXPECT_FALSE(RepeatMarkMsg::getInstance()->removeMsg(first));
    restart("player");
    minutes(1);
    EXPECT_EQ(crystals(), before + 1200);
    EXPECT_TRUE(errors.empty());
}

// The channel's stand-in on desktops tells the server by itself.
TEST_F(PaymentTest, ALostAnswerIsNoFailedPaymentAndNobodyHearsOfAnothers) {
    // Both payers write into the same string under their own names, so it shows who was told,
    // about which mark and in what order.
    struct Payer : PayCallBack {
        Payer(std::string& heard, std::string name) : heard(heard), name(std::move(name)) {}
        void onPaySuccess(const std::string& mark) override { heard += name + " paid " + mark + ";"; }
        void onPayFail(const std::string& mark) override { heard += name + " not paid " + mark + ";"; }
        std::string &heard, name;
    };
    const std::string first = order(1), second = order(5), url = NetClient::shareNetClient().getRequest();
    GameProxy::clearCalls();
    GameProxy::answerByHand(false);
    std::string heard;
    int lost = 0;
    // The first response to arrive is replaced by an empty one, and later ones pass unchanged. The
    // function refers to local variables, so it has to be taken away before they go.
    engine::Http::setTrouble([&](const auto&, const engine::HttpResponse& response, const auto& deliver) {
        deliver(lost++ == 0 ? engine::HttpResponse() : response);
    });
    GameProxy::Pay(1000, "100水晶", 1, first, url, std::make_shared<Payer>(heard, "one"));
    // The price of 1 fen does not fit the product, so the server refuses this payment and its
    // payer hears of a failure.
    GameProxy::Pay(1, "1200水晶", 1, second, url, std::make_shared<Payer>(heard, "two"));
    const auto hears = [&](const std::string& text) { return Boxes::until([&] { return heard == text; }); };
    EXPECT_TRUE(hears("two not paid " + second + ";")) << heard;
    // The first payer has heard nothing so far, since a lost answer says nothing about the money.
    // The clock stands still, so the repeated request has to be made due by hand.
    engine::Clock::advance(5);
    EXPECT_TRUE(hears("two not paid " + second + ";one paid " + first + ";")) << heard;
    engine::Http::setTrouble(nullptr);
    minutes(1);
    EXPECT_EQ(crystals(), before + 100);
}

TEST_F(PaymentTest, NobodyWaitsForAnothersPayment) {
    const HttpServer silent;  // not started: it takes connections and says nothing
    GameProxy::answerByHand(false);
    GameProxy::Pay(1000, "100水晶", 1, "mark", silent.url, std::make_shared<PayCallBackImpl>("mark"));
    // The payment above stays with the silent server. The order that follows needs answers by hand
    // again, so that no second payment starts.
    GameProxy::answerByHand(true);
    EXPECT_NE(order(1), "");
    // The first request is still open, which proves that the order did not queue up behind it.
    EXPECT_TRUE(engine::Http::isWaiting()) << "the order came after the payment";
}

TEST_F(PaymentTest, AnotherPlayerGetsNothingAndTheNextLoginBringsItBack) {
    const std::string mark = order(2);
    pay(mark, 20);
    returntologin::all();
    play("other", "八戒");
    // The server refuses to verify another player's mark. Ten tries bring ten errors, then the
    // mark leaves the queue, so the eleventh minute is quiet.
    minutes(11);  // until the queue gives up
    EXPECT_EQ(crystals(), before);
    EXPECT_EQ(errors.size(), 10u);
    EXPECT_FALSE(RepeatMarkMsg::getInstance()->removeMsg(mark));
    returntologin::all();
    // The mark is gone from the client, so it has to come back with the login of the player who
    // ordered it: 100 + 210 crystals.
    logIn("player");
    minutes(1);
    EXPECT_EQ(crystals(), before + 210);
}

// The payment has another price than the product, or a card is sold to somebody who has one.
TEST_F(PaymentTest, TheServerRefusesWhatWouldBeUnfair) {
    const std::string mark = order(7);
    EXPECT_EQ(order(99), mark) << "an unknown product is no order";
    const auto paid = [&](int fen) {
        Json::Value payment;
        payment["markMsg"] = mark;
        payment["fen"] = fen;
        return (*engine::json::parse(server.game.answer(signedRequest("channel", "channel.paid", payment))))["e"];
    };
    // One yuan is refused for a card that costs ten. The refusal does not use up the order, so the
    // right amount is still accepted.
    EXPECT_NE(paid(100), 0);
    EXPECT_EQ(paid(1000), 0);
    // Either card is refused as soon as one is paid for, even before it is verified. The player's
    // mark stays the old one.
    for (const int card : {6, 7}) EXPECT_EQ(order(card), mark) << "the paid one only waits";
    minutes(1);
    for (const int card : {6, 7}) EXPECT_EQ(order(card), mark) << "it runs";
    EXPECT_EQ(errors.back(), "月卡和周卡只能持有一张，到期后再买吧");
    // The card lasts seven days. After that a new order is accepted, and it has a mark of its own.
    engine::Clock::advance(7 * 24 * 3600);
    EXPECT_NE(order(6), mark);
}

// Crystals alone, without a list of items.
TEST_F(PaymentTest, WhatAConfirmationBringsIsAddedOnce) {
    auto& control = RepeatMarkMsgControl::shareRepeatMarkMsgControl();
    boxes->alerts.clear();
    // The crystals are added to the 100 he had, while the points are set to the 150 in the reply.
    control.receiveData(R"({"m":"purchase.verify","e":0,"markMsg":"x","treasure":300,"vip":0,"vipexp":150})");
    EXPECT_EQ(crystals(), before + 300);
    EXPECT_EQ(player().getVipExp(), 150);
    ASSERT_EQ(boxes->alerts.size(), 1u);
    EXPECT_EQ(boxes->alerts[0].title, "充值成功");
    EXPECT_EQ(boxes->alerts[0].message, "获得水晶x300");
    // This reply names no mark, so its crystals are not added.
    control.receiveData(R"({"m":"purchase.verify","e":0,"treasure":300})");
    EXPECT_EQ(crystals(), before + 300);
}

}  // namespace
