#include "Classes/widgets/Alert.h"
#include "Classes/widgets/RecordList.h"
#include "Home.h"
#include "engine/render/Renderer.h"

namespace {

class Chat : public Home {
protected:
    void open() {
        enter();
        home().openTalkView();
        Play::run(1);
    }
    static void hear(const std::string& text) {
        const auto line = gameobject::TalkMessage::create();
        line->setSrcName("八戒");
        line->setMsg(text);
        player().pushMsg(line);
        Notices::center().post("world_msg");
    }
    static TableView& list() { return *dynamic_cast<RecordList*>(Play::find("TalkSystem _scrollView"))->table(); }
};

TEST_F(Chat, AThousandLinesCostNoMoreThanTen) {
    hear("the panel isn't there yet");
    ASSERT_TRUE(Window::open({.offscreen = true}));
    open();
    home().openInfosList();  // nothing moves there
    const auto cost = [] {
        Play::run(1);
        return std::pair(list().rowsOnShow().size(), Renderer::get().lastFrame().quads);
    };
    for (int i = 0; i < 10; ++i) hear("早");
    const auto few = cost();
    EXPECT_GT(few.second, 50);
    for (int i = 0; i < 1000; ++i) hear("早");
    EXPECT_EQ(cost(), few);
}

TEST_F(Chat, EachNewLineComesIntoView) {
    open();
    const std::string story = "昨日说好在南天门等我，害我在云上站了一整夜";
    for (int i = 0; i < 100; ++i) hear(i % 3 ? std::to_string(i) : story + std::to_string(i));
    EXPECT_TRUE(shows("\"" + story + "99\"")) << "the newest";
    list().setOffset({0, -1000});
    EXPECT_FALSE(shows("\"" + story + "99\"")) << "he reads older ones";
    hear("短");
    EXPECT_TRUE(shows("\"短\""));
}

// The panel comes before the pages beneath it, and after a box that lies over it.
TEST_F(Chat, TouchesGoToWhatLiesOnTop) {
    open();
    home().openInfosList();
    Play::run(1);
    Play::tap("TalkSystem _editBox");
    EXPECT_TRUE(EditBox::current());
    EditBox::current()->endEditing();
    bool ok = false;
    Alert::tell("?", {&home(), [&] { ok = true; }});
    const Node* button = Play::find("Alert _ok");
    ASSERT_TRUE(Play::find("TalkPanel")->covers(Play::middleOf(*button) - Vec2{60, 0}));
    Play::tap(Play::middleOf(*button) - Vec2{60, 0});
    EXPECT_TRUE(ok);
    Play::tap("TalkSystem _editBox");
    EXPECT_TRUE(EditBox::current());
    EditBox::current()->endEditing();
    home().openFor(HomeSlot::drawnCardView, player().getUserHeros()[0].get());
    Play::tap("TalkSystem _editBox");
    EXPECT_FALSE(EditBox::current()) << "under a reveal";
}

}  // namespace
