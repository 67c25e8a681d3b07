#include "Classes/net/NetClient.h"
#include "Classes/ui/main/HomeScene.h"
#include "Fights.h"
#include "tests/net_http/Boxes.h"
#include "tests/net_http/HttpServer.h"

namespace {

class Formations : public Fights {
protected:
    void start(int level, int gold) {
        const std::string user = format(
            R"({"account":"1","registered":1,"user_id":10086,"nickname":"悟空","level":%d,"gold":%d,"treasure":9000,
                "newbie":102,"tactics":2,"UserExt":{"user_tactics":[]},"hero_captain":501,"UserHero":[{"card_id":501,"hero_id":1,"hero_level":99}]})",
            level, gold);
        std::string problem;
        ASSERT_TRUE(server.game.load("{\"players\":[" + user + "]}", problem)) << problem;
        server.start();
        NetClient::shareNetClient().setRequest(server.url + "/server.php");
        util::Tool::shareTool().setUID("10086");
        DataManager::clearData();
        read(user);
        player().loadObjects();
        scenes().changeScene(SceneType::home);
        Play::run(1.2f);
        Boxes::answered();
        HomeScene::getInstance()->openFormation2();
        Play::run(1);
    }
    void TearDown() override { util::Tool::clearInstance(); }
    // Presses the button of the chosen formation and says yes.
    static void raise() {
        Play::tap(Play::find("_active")->isVisible() ? "FormationView _active" : "FormationView _practice");
        Play::run(0.1f);
        Play::tap("Alert _ok");
        Boxes::answered();
        Play::run(2);
    }
    HttpServer server;
};

TEST_F(Formations, AllAreLearnedAndRaisedToTheTop) {
    start(99, 2000000000);
    const auto strength = player().getCaptainObj()->getFightPoint();
    for (int formation = 1; formation <= 8; ++formation) {
        Play::tap(format("FormationItemCell[%d]", formation));
        for (int level = 1; level <= 10; ++level) {
            raise();
            ASSERT_EQ(Play::text("_levelValue"), std::to_string(level)) << formation;
        }
        EXPECT_EQ(Play::text("FormationView _desc"), "该阵法已升到顶级。");
    }
    EXPECT_GT(player().getCaptainObj()->getFightPoint(), strength) << "the one in use counts";
    raise();
    EXPECT_EQ(player().mapTactics.at(8), 100008);
}

TEST_F(Formations, TheLastCoinIsEnough) {
    start(15, 2000);
    raise();
    EXPECT_EQ(Play::text("_levelValue"), "1");
    EXPECT_EQ(player().getGold(), 0);
    EXPECT_EQ(Play::text("_extAddValues"), "＋2%");
    raise();
    EXPECT_TRUE(Play::find("ErrorAlert")) << "his level is too low";
    player().setLevel(99);
    raise();
    EXPECT_TRUE(Play::find("\"金币不足\""));
    EXPECT_EQ(player().mapTactics.at(1), 10001);
}

}  // namespace
