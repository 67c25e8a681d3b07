/*
 * Plays timed changes of nodes, described in a layout's JSON, and checks values at chosen moments
 * as well as the names reported at the end. The fixture reads the layout without putting it on the
 * stage, so each test decides when time begins to count by adding `_root` to the scene. From there
 * `Play::run` moves time on, the player changes the nodes, and its end callback collects names in
 * `_ended`. The last test reads layouts of its own with faulty sequences.
 */
#include "tests/engine_layout/Layouts.h"

namespace {

using namespace engine;

constexpr const char* screen = R"({
    "start": "begin",
    "layer": [
        {"sprite": "", "name": "_light", "size": [10, 10], "at": [100, 100], "opacity": 200},
        {"node": [{"sprite": "", "name": "_inner", "opacity": 100}], "name": "_group", "size": [10, 10]}
    ],
    "sequences": {
        "begin": {"length": 0.5, "keys": {"_light": {
            "at": [[0, [0, 0]], [0.5, ["50%", 40]]], "rotation": [[0, 0], [0.5, 90]], "opacity": [[0, 0], [0.5, 250]]}}},
        "blinking": {"keys": {"_light": {"visible": [[0, false], [0.2, true], [0.4, false]]}}},
        "loop": {"loop": true, "length": 0.2, "keys": {"_light": {"rotation": [[0, 0], [0.2, 180]]}}},
        "come": ["_group fade in 0.2", "_light drop in 0.2 after 0.1"],
        "go": "_group fade out 0.2",
        "visit": ["_group pop in 0.2 after 0.1", "_group fade out 0.2 after 0.5"]
    }})";

class Sequences : public Layouts {
protected:
    void SetUp() override {
        Layouts::SetUp();
        _root = read(screen);
        ASSERT_TRUE(_root);
        EXPECT_EQ(_log, "");
        _player = SequencePlayer::of(_root.get());
        ASSERT_TRUE(_player);
        // Names are added with a space behind each, so one comparison of `_ended` shows which
        // sequences ended, in what order and how often.
        _player->onEnd(
            Callback<void(const std::string&)>::always([this](const std::string& name) { _ended += name + " "; }));
    }
    Node* node(const char* name) { return Play::find(name); }

    Ref<Node> _root;
    Weak<SequencePlayer> _player;
    std::string _ended;
};

TEST_F(Sequences, StartByThemselvesOnceOnTheStage) {
    Node* light = _root->childAt(0);
    EXPECT_EQ(light->position(), Vec2{});  // the first values hold at once
    EXPECT_EQ(light->opacity(), 0);
    // A whole second is twice the length of "begin", yet nothing may end while the root is off the
    // stage.
    Play::run(1);
    EXPECT_EQ(_ended, "");
    _scene->add(_root);
    Play::run(0.25f);
    // Half of the 0.5 seconds gives half of 90 degrees. The tolerance of 4 leaves room for time
    // that moves in steps.
    EXPECT_NEAR(light->rotation(), 45, 4);
    Play::run(0.3f);
    EXPECT_EQ(_ended, "begin ");
    EXPECT_EQ(light->position(), (Vec2{568, 40}));
    EXPECT_EQ(light->opacity(), 250);
    EXPECT_EQ(_player->running(), "");
}

TEST_F(Sequences, ReportOnlyTheirOwnEnd) {
    _scene->add(_root);
    Play::run(0.1f);
    // "blinking" gives no length, so its last key at 0.4 ends it. The checks come at 0, 0.3 and
    // 0.5 seconds: hidden, visible, over.
    _player->run("blinking");  // "begin" is never reported
    EXPECT_FALSE(node("_light")->isVisible());
    Play::run(0.3f);
    EXPECT_TRUE(node("_light")->isVisible());
    Play::run(0.2f);
    EXPECT_EQ(_ended, "blinking ");
    _player->run("loop");
    Play::run(5);
    EXPECT_EQ(_ended, "blinking ");
    EXPECT_EQ(_player->running(), "loop");
    // An unknown one ends too, but not inside the call.
    _player->run("close");
    EXPECT_EQ(_ended, "blinking ");
    EXPECT_TRUE(heard("no sequence \"close\""));
    Play::run(0.05f);
    EXPECT_EQ(_ended, "blinking close ");
    Play::run(0.5f);
    EXPECT_EQ(_ended, "blinking close ");
}

TEST_F(Sequences, FollowTheTimeScaleAndNotTheRootsActions) {
    _scene->add(_root);
    // At five times the speed 0.12 seconds count as 0.6, enough for the 0.5 of "begin". Unscaled,
    // it would still be running.
    Stage::get().setTimeScale(5);
    _root->stopActions();
    Play::run(0.12f);
    EXPECT_EQ(_ended, "begin ");
}

TEST_F(Sequences, MayStartOthersAndRemoveTheirLayoutAtTheEnd) {
    _scene->add(_root);
    int ends = 0;
    _player->onEnd(Callback<void(const std::string&)>::always([&](const std::string& name) {
        ++ends;
        if (name == "begin") return _player->run("blinking");
        _player->onEnd(nullptr);
        // The fixture's reference moves into a local one, which keeps the root alive through
        // `removeFromParent` and lets go at the end of the callback. If `_root` kept it, the weak
        // `_player` would still be set below.
        Ref<Node> root = std::exchange(_root, nullptr);
        root->removeFromParent();
    }));
    Play::run(2);
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(_player);
    EXPECT_EQ(_scene->children().size(), 0u);
}

TEST_F(Sequences, EffectsComeBackToWhereTheNodeStood) {
    _scene->add(_root);
    // Lets "begin" finish first, as its keys would otherwise go on moving the light away from the
    // place set next.
    Play::run(0.6f);
    node("_light")->setPosition(300, 200);
    // "come" lasts 0.3 seconds with its delay. The second round would show a resting place wrongly
    // taken from a node still faded or lifted by the first.
    for (int round = 0; round < 2; ++round) {
        _player->run("go");
        Play::run(0.25f);
        EXPECT_EQ(node("_group")->fade(), 0);
        _player->run("come");
        EXPECT_EQ(node("_group")->fade(), 0);
        EXPECT_GT(node("_light")->position().y, 200);
        Play::run(0.4f);
        EXPECT_EQ(node("_group")->fade(), 1);
        EXPECT_EQ(node("_light")->position(), (Vec2{300, 200}));
    }
    // Cut short, an effect doesn't leave its node halfway.
    _player->run("come");
    Play::run(0.1f);
    _player->run("blinking");
    EXPECT_EQ(node("_group")->fade(), 1);
    EXPECT_EQ(node("_light")->position(), (Vec2{300, 200}));
}

TEST_F(Sequences, ANodeComesAndGoesInOne) {
    _scene->add(_root);
    // The pop runs from 0.1 to 0.3 and the fade from 0.5 to 0.7. The checks fall before, within,
    // between and after them, at 0, 0.2, 0.4 and 0.8.
    _player->run("visit");
    EXPECT_EQ(node("_group")->fade(), 0);
    Play::run(0.2f);
    EXPECT_GT(node("_group")->fade(), 0);
    Play::run(0.2f);
    EXPECT_EQ(node("_group")->fade(), 1);
    EXPECT_EQ(node("_group")->scaleX(), 1);
    Play::run(0.4f);
    EXPECT_NEAR(node("_group")->fade(), 0, 0.001f);
}

TEST_F(Layouts, WrongSequencesAreNamedAndTheRestPlays) {
    struct Case {
        const char* sequence;
        const char* line;
    };
    const Case cases[] = {
        {R"("wobble")", "sequence a: an effect such as"},
        {R"("_nobody fade in")", "there is no node \"_nobody\""},
        {R"({"keys": {"_x": {"opacity": [[1, 0], [0, 255]]}}})", "\"opacity\" wants keys in order of time"},
        {R"({"keys": {"_x": {"text": [[0, 0]]}}})", "\"text\" wants keys"},
        {R"({"looping": true})", "\"looping\" isn't a part of a sequence"},
    };
    for (const auto& [sequence, line] : cases) {
        _log.clear();
        auto root =
            read(std::string(R"({"layer": [{"sprite": "", "name": "_x"}], "sequences": {"a": )") + sequence + "}}");
        ASSERT_TRUE(root);
        // A sequence with a faulty part is still known by its name; the fault is told in the log
        // alone.
        EXPECT_TRUE(SequencePlayer::of(root.get())->has("a"));
        EXPECT_TRUE(heard(line)) << sequence << "\nsays: " << _log;
    }
}

}  // namespace
