#include "Classes/ui/guide/PlayerGuide.h"
#include "tests/ui_home/Home.h"

namespace {

// The home scene of a player whom the guide leads.
class Guided : public Home {
protected:
    Guided() { scenes().setIsGuideComplete(false); }
    void lead(int step) {
        scenes().releaseGuide();
        player().setGuideID(step);
        enter();
        Play::run(0.5f);
    }
    static int step() {
        const auto* guide = dynamic_cast<PlayerGuide*>(scenes().getPlayerGuide().get());
        return guide && guide->getCurrentGuide() ? guide->getCurrentGuide()->getGuideId() : 0;
    }
    // The lit place without its frame; empty when there is none.
    static Rect lit() {
        constexpr float border = 5;
        if (!shows("PlayerGuide place")) return {};
        const Rect frame = Play::find("PlayerGuide place")->worldBox();
        return {frame.x + border, frame.y + border, frame.width - 2 * border, frame.height - 2 * border};
    }
    static Vec2 middle(const Rect& place) { return {place.x + place.width / 2, place.y + place.height / 2}; }
    static bool isAlike(const Rect& a, const Rect& b) {
        return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.right() - b.right()) +
                   std::abs(a.top() - b.top()) <
               1;
    }
};

TEST_F(Guided, TheLitPlaceIsTheTargetsInEachWindow) {
    const struct {
        int step;
        const char* target;
    } cases[] = {{6, "fight"},
                 {15, "HeroCardMenuCell[1]"},
                 {24, "_bottomMain ImageItem[2]"},
                 {94, "_headsMenu MenuItem[2]"},
                 {202, "_leftJianTou"}};
    for (const Size window : {Size{1136, 640}, Size{960, 640}, Size{1024, 768}}) {
        Stage::get().setFrameSize(window);
        MainMenuLayer::clearInstance();
        for (const auto& [number, target] : cases) {
            lead(number);
            ASSERT_TRUE(Play::find(target)) << target;
            EXPECT_TRUE(isAlike(lit(), Play::find(target)->worldBox())) << target << " in a window of " << window.width;
            const Rect arrow = Play::find("PlayerGuide arrow")->worldBox();
            EXPECT_TRUE(arrow.x >= 0 && arrow.right() <= window.width && arrow.top() <= window.height)
                << "at " << target << " in a window of " << window.width;
        }
    }
    Stage::get().setFrameSize({1136, 640});
}

TEST_F(Guided, TheLitPlaceMovesWithItsTarget) {
    ASSERT_TRUE(Window::open({.offscreen = true}));
    lead(6);
    Node* target = Play::find("fight");
    target->run(repeatForever(sequence({moveBy(0.4f, {-300, 200}), moveBy(0.4f, {300, -200})})));
    for (int frame = 0; frame < 40; ++frame) {
        Window::step(Stage::frameInterval);
        EXPECT_TRUE(isAlike(lit(), target->worldBox())) << "frame " << frame;
    }
}

// He stands on the home page, too, and comes in with it.
TEST_F(Guided, WhoSpeaksIsSeenOnce) {
    lead(14);
    scenes().changeScene(SceneType::home);
    int seen = 0;
    for (int frame = 0; frame < 180; ++frame) {
        Play::run(0);
        if (!shows("HeroCardTeam")) {
            ASSERT_FALSE(shows("PlayerGuide")) << "dark before there is anything to say, frame " << frame;
            continue;
        }
        ++seen;
        ASSERT_FALSE(shows("HeroCardTeam _xixiCCB")) << "frame " << frame;
        ASSERT_FALSE(shows("HeroCardTeam _qipao")) << "frame " << frame;
    }
    EXPECT_GT(seen, 100);
}

TEST_F(Guided, OnlyTheLitPlaceTakesTouchesUntilItFails) {
    lead(15);
    Play::tap("_bottomMain ImageItem[2]");
    EXPECT_FALSE(shows("StoreMainView"));
    const auto cell = Ref<Node>(Play::find("HeroCardMenuCell[1]"));

    // A message that wants an answer comes first, one that only tells of the server doesn't.
    const auto waiting = Alert::create();
    waiting->showAlert(ALERT_TYPE::timed, "连接中", {}, {}, {}, {}, 10);
    Play::run(1);
    EXPECT_TRUE(shows("PlayerGuide place"));
    EXPECT_GT(waiting->z(), scenes().getPlayerGuide()->z()) << "and it can be read";
    waiting->close();
    Alert::tell("对不起");
    Play::run(0.1f);
    EXPECT_FALSE(shows("PlayerGuide place"));
    EXPECT_TRUE(Play::tap("Alert _ok"));
    Play::run(0.1f);
    EXPECT_FALSE(shows("Alert"));
    ASSERT_TRUE(shows("PlayerGuide place"));

    // Nothing happens behind it: the way to the store opens.
    const auto list = Ref<ScrollView>(dynamic_cast<ScrollView*>(Play::find("HeroCardTeam TableView")));
    list->setTouchesOn(false);
    Play::tap(middle(lit()));
    Play::run(5);
    EXPECT_EQ(step(), 15);
    Play::tap("_bottomMain ImageItem[2]");
    EXPECT_TRUE(shows("StoreMainView"));
}

TEST_F(Guided, WithoutATargetEverythingWorks) {
    lead(15);
    const auto menu = Ref<ScrollView>(dynamic_cast<ScrollView*>(Play::find("HeroCardTeam TableView")));
    const std::pair<const char*, std::function<void()>> ways[] = {{"scrolling",
                                                                   [&] {
                                                                       menu->setOffset({-9, 0}, 0.5f);
                                                                   }},
                                                                  {"faded", [&] { menu->setFade(0); }},
                                                                  {"hidden", [&] { menu->setVisible(false); }}};
    for (const auto& [state, lose] : ways) {
        menu->setFade(1);
        Play::run(0.5f);
        EXPECT_TRUE(shows("PlayerGuide place")) << "before it is " << state;
        lose();
        Play::run(0.3f);
        EXPECT_FALSE(shows("PlayerGuide")) << state;
    }
    Play::tap("_bottomMain ImageItem[2]");
    EXPECT_TRUE(shows("StoreMainView"));
}

TEST_F(Guided, WhoHasLostTheWayIsLedBack) {
    // The page of the step isn't open: it begins with the way there.
    lead(19);
    Play::run(3);
    EXPECT_EQ(step(), 15);
    // Who is where the step leads has done it.
    lead(22);
    Play::run(3);
    EXPECT_EQ(step(), 23);
    // What can't be done waits no longer than three times. The next chapter speaks.
    lead(19);
    for (int time = 0; time < 3; ++time) {
        Play::run(3);
        ASSERT_EQ(step(), 15) << time;
        Play::tap(middle(lit()));
        Play::run(1);
        home().openHeroCardTeam();
        Play::run(1);
    }
    Play::run(3);
    EXPECT_EQ(step(), 23);
}

TEST_F(Guided, AStepIsReportedByTheRequestOfItsButton) {
    lead(21);
    const auto& cards = player().getUserHeros();
    home().openHerosUpdate(cards[0].get(), {cards[2]});
    Play::run(1);
    ASSERT_EQ(step(), 21);
    ASSERT_TRUE(isAlike(lit(), Play::find("HerosUpdate _ok")->worldBox()));
    const auto sent = [](const char* command) {
        Json::Value request;
        request["m"] = command;
        request["p"]["gold"] = 7;
        onScreen(&TutorialMarks::setPlayerGuideParam, request);
        EXPECT_EQ(request["p"]["gold"], 7);
        return request["p"]["newbie"].asInt();
    };
    EXPECT_EQ(sent("hero.sellCards"), 0);
    EXPECT_EQ(sent("hero.refine"), 21);
    EXPECT_EQ(sent("hero.refine"), 21) << "the first one had no success";
    onScreen(&TutorialMarks::answered, "hero.refine", true);
    EXPECT_EQ(sent("hero.refine"), 0);

    // Its success ends the step, also without a code; a refusal doesn't.
    lead(21);
    const auto ends = [](const char* reply) {
        control::HeroCardControl::shareHeroCardControl().receiveData(reply, *json::parse(R"({"m":"hero.refine"})"));
        return dynamic_cast<PlayerGuide&>(*scenes().getPlayerGuide()).hasSucceeded("hero.refine");
    };
    EXPECT_FALSE(ends(R"({"e":30003})"));
    EXPECT_TRUE(ends(R"({"m":"hero.refine"})"));

    // Those of its own got no answer: the next request takes the oldest along, whatever it asks for.
    player().setLevel(2);
    lead(103);
    for (const auto& [level, next] : {std::pair(2, 201), {2, 201}, {3, 202}}) {
        player().setLevel(level);
        Play::run(0.5f);
        Play::tap(Vec2{480, 320});
        Play::run(1);
        ASSERT_EQ(step(), next) << "at level " << level;
    }
    EXPECT_EQ(sent("hero.sellCards"), 103);
    onScreen(&TutorialMarks::answered, "hero.sellCards", false);
    EXPECT_EQ(sent("hero.sellCards"), 103);
    onScreen(&TutorialMarks::answered, "hero.sellCards", true);
    EXPECT_EQ(sent("hero.sellCards"), 201);
    onScreen(&TutorialMarks::answered, "hero.sellCards", true);
    EXPECT_EQ(sent("hero.sellCards"), 0);
}

TEST_F(Guided, TheLastStepEndsItForGood) {
    lead(240);
    player().setLevel(40);
    const Ref<Layer> guide = scenes().getPlayerGuide();
    home().openDragon();
    Play::run(3);
    EXPECT_TRUE(scenes().getIsGuideComplete());
    EXPECT_FALSE(scenes().getPlayerGuide());
    EXPECT_FALSE(guide->parent());
    enter();
    EXPECT_FALSE(shows("PlayerGuide"));
}

}  // namespace
