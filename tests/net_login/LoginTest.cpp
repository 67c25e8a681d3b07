/*
 * Checks what a login leaves behind in the client: the scene that opens, the player's data, the
 * chat connection, the stored account and the report to the channel. Some tests go through the
 * sample server with logIn and takeName, others hand a written reply straight to
 * LoginControl::receiveData to reach cases the server does not produce by itself. State lives in
 * shared objects, so several tests log in twice and look for leftovers.
 */
#include "Game.h"

using control::LoginControl;
using engine::Settings;

namespace {

struct LoginTest : Game {
    // The role report is the first argument of the newest call to the channel. Without a call the
    // result is an empty string.
    static std::string roleData() {
        const auto& calls = GameProxy::calls();
        return calls.empty() ? "" : calls.back().arguments.at(0);
    }
};

TEST_F(LoginTest, LeadsANewAccountFromTheBattleToItsNameAndHome) {
    logIn("new");
    EXPECT_EQ(seen, "battle ");
    EXPECT_EQ(player().getGuideID(), 1);
    // An account without a name has no role to report yet, and no chat server either, hence port
    // 0.
    EXPECT_TRUE(GameProxy::calls().empty());
    EXPECT_EQ(player().getChatPort(), 0);

    const Nickname screen(seen);
    // An empty name, one with a forbidden word and one of nine characters are refused, each with
    // its own text. Below, eight characters pass, so the limit counts characters and not bytes.
    takeName("");
    takeName("卖号的");
    takeName("一二三四五六七八九");
    EXPECT_EQ(errors, (std::vector<std::string>{"名字不能为空", "名字里有不能使用的字", "名字太长了，最多八个字"}));
    EXPECT_EQ(seen, "battle ");

    takeName("一二三四五六七八");
    EXPECT_EQ(seen, "battle created ");
    EXPECT_EQ(player().getNickname(), "一二三四五六七八");
    EXPECT_NE(roleData().find("createRole"), std::string::npos);
    EXPECT_TRUE(isInChat());
    // What the tutorial needs: somebody beside the captain, and food for him.
    EXPECT_EQ(player().getCaptainObj()->getHeroID(), 1);
    EXPECT_EQ(player().getFighterMembers().size(), 1u);
    EXPECT_GT(player().getUserHeros().size(), 2u);

    // With a name the second login goes home instead of into the battle, and the tutorial goes on
    // at step 6.
    logIn("new");
    EXPECT_EQ(seen, "battle created home ");
    EXPECT_EQ(player().getGuideID(), 6);
}

TEST_F(LoginTest, LeavesNoTraceOfTheFirstAccountInTheSecond) {
    play("first", "悟空");
    play("second", "八戒");
    returntologin::all();

    logIn("first");
    ASSERT_TRUE(isInChat());
    const int first = player().getUserID();
    const auto cards = player().getUserHeros().size();
    // Gold, claimed days and the mail are changed on the client alone. If one of them is still
    // there after the next login, it was carried over and did not come from the server.
    player().setGold(7);
    player().setMonthawardTimes(3);
    player().getMailList().push_back(gameobject::Mail::create());
    NetSocketControl::getInstance()->sendWorldMsgReq("我是悟空");
    ASSERT_TRUE(Boxes::until([] { return !player().msgList.empty(); }));

    // The chat messages must go with the logout itself, before anybody logs in again.
    returntologin::all();
    EXPECT_TRUE(player().msgList.empty());
    logIn("second");
    ASSERT_TRUE(isInChat());
    EXPECT_NE(player().getUserID(), first);
    EXPECT_EQ(util::Tool::shareTool().getUID(), std::to_string(player().getUserID()));
    EXPECT_EQ(player().getNickname(), "八戒");
    // 5000 is what the server gives a new player, not the 7 set above.
    EXPECT_EQ(player().getGold(), 5000);
    EXPECT_EQ(player().getUserHeros().size(), cards);
    EXPECT_EQ(player().getMonthawardTimes(), 0);
    EXPECT_TRUE(player().getMailList().empty());
    // The chat knows who speaks now.
    NetSocketControl::getInstance()->sendWorldMsgReq("我是八戒");
    // Waits for this very text, since the chat may deliver other messages first.
    const auto isHeard = [] { return !player().msgList.empty() && player().msgList.front()->getMsg() == "我是八戒"; };
    ASSERT_TRUE(Boxes::until(isHeard));
    EXPECT_EQ(player().msgList.front()->getSrcName(), "八戒");
    EXPECT_EQ(int(player().msgList.front()->getSrcUserId()), player().getUserID());
}

TEST_F(LoginTest, TellsTheChannelWhoPlays) {
    // The quote in the server's name and the quote and backslash in the nickname must arrive
    // escaped, or the report would no longer be valid JSON.
    player().getSelectServer()->setName("o\"ne");
    player().getSelectServer()->setAID(5);
    LoginControl::shareLoginControl().receiveData(R"({"c":"88","e":0,"m":"user.login","port":"1","chatIp":"127.0.0.1",
        "User":{"nickname":"a\"\\c","level":12,"vip":2,"gold":3000,"user_id":88,"newbie":40}})");
    // Numbers are sent as text: level 12 becomes "12". The whole string is compared, so the order
    // of the keys counts too.
    EXPECT_EQ(roleData(), R"({"partyName":"a\"\\c","balance":"3000","vip":"2","_id":"enterServer","roleLevel":"12",)"
                          R"("roleName":"a\"\\c","zoneName":"o\"ne","roleId":"88","zoneId":"5"})");
    EXPECT_EQ(util::Tool::shareTool().getUID(), "88");
    EXPECT_GE(player().getGuideID(), 40);
}

TEST_F(LoginTest, ChoosesTheChatServer) {
    const struct {
        const char *reply, *ip;
        int port;
    } cases[] = {
        {R"({"m":"user.login","chatIp":"127.0.0.2","port":"7200"})", "127.0.0.2", 7200},
        {R"({"m":"user.login","chatIp":"127.0.0.2","port":7201})", "127.0.0.2", 7201},
        {R"({"m":"user.login","chatIp":"127.0.0.2"})", "127.0.0.1", 7003},
        {R"({"m":"user.login","port":7200})", "", 7200},
    };
    for (const auto& [reply, ip, port] : cases) {
        LoginControl::shareLoginControl().receiveData(reply);
        EXPECT_EQ(player().getChatIp(), ip) << reply;
        EXPECT_EQ(player().getChatPort(), port) << reply;
    }
}

TEST_F(LoginTest, RemembersANewAccountOnce) {
    struct Form : Shows<control::LoginForm> {
        std::string account = "abc", password = "secret";
        std::string getAccount() const override { return account; }
        std::string getPassword() const override { return password; }
        void loginFailed() override {}
    } form;
    // Settings outlast a test, and a name left there would count as known.
    Settings::remove("username");
    Settings::remove("password");
    const auto reply = [] { LoginControl::shareLoginControl().receiveData(R"({"m":"","x":1})"); };
    // A reply with an error code stores nothing. The reply used below has no "e" and counts as a
    // success.
    LoginControl::shareLoginControl().receiveData(R"({"e":10001})");
    EXPECT_EQ(Settings::text("username"), "");
    reply();
    EXPECT_EQ(Settings::text("username"), "abc");
    EXPECT_EQ(Settings::text("password"), "5eb65d433a752f20d1da4eb86c784c8a");
    form.password = "other";  // the name is known
    reply();
    // An empty account name is no new account and must not replace the stored one.
    form.account = "";
    reply();
    EXPECT_EQ(Settings::text("username"), "abc");
    EXPECT_EQ(Settings::text("password"), "5eb65d433a752f20d1da4eb86c784c8a");
}

// Nobody shows anything: the reply applies all the same.
TEST_F(LoginTest, WorksWithoutScreens) {
    // Takes away the scene listener. No nickname screen exists here either, so the naming reaches
    // the server and the player but brings no report to the channel.
    scenes.reset();
    logIn("alone");
    takeName("独行");
    EXPECT_EQ(player().getNickname(), "独行");
    EXPECT_TRUE(GameProxy::calls().empty());
    logIn("alone");
    EXPECT_TRUE(isInChat());
}

}  // namespace
