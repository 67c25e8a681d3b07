#include "Fixture.h"
#include "engine/scene/ControlButton.h"
#include "engine/scene/Menu.h"
#include "engine/scene/Sprite.h"

using namespace engine;

namespace {

class TouchTest : public SceneTest {
protected:
    void TearDown() override {
        handlers.clear();
        SceneTest::TearDown();
    }
    Probe* handler(const std::string& name, int priority, bool swallows = false) {
        auto made = make<Probe>(name, &notes);
        made->setTouchPriority(priority, swallows);
        made->setTouchEnabled(true);
        made->notes = nullptr;
        scene->add(made);
        made->notes = &notes;
        handlers.push_back(made);
        return made.get();
    }
    Notes take() { return std::exchange(notes, {}); }

    TouchDispatcher& touches = stage.touches();
    std::vector<Ref<Probe>> handlers;
};

TEST_F(TouchTest, AskByPriorityThenTheLatestFirstAndStopAtASwallower) {
    handler("low", 5);
    handler("old", 0);
    Probe* declines = handler("young", 0, true);
    declines->claims = false;
    handler("first", -1);
    tap({1, 1});
    EXPECT_EQ(take(),
              (Notes{"first began", "young began", "old began", "low began", "first ended", "old ended", "low ended"}));
    declines->claims = true;
    tap({1, 1});
    EXPECT_EQ(take(), (Notes{"first began", "young began", "first ended", "young ended"}));
    declines->setTouchPriority(-5);
    touches.began(0, {1, 1});
    EXPECT_EQ(take(), (Notes{"young began"}));
    touches.began(1, {2, 2});  // fingers don't know of each other
    declines->setTouchEnabled(false);
    touches.moved(0, {3, 3});
    touches.ended(0, {3, 3});
    touches.cancelAll();
    touches.moved(7, {0, 0});
    EXPECT_EQ(take(), (Notes{"young began"}));

    // By hand, before the stage; replaced, not doubled; silent off the stage; gone when destroyed.
    auto node = make<Probe>("node", nullptr);
    touches.add(node.get(), -20, true);
    touches.add(node.get(), -10, true);
    touches.remove(scene.get());
    tap({1, 1});
    EXPECT_EQ(take().front(), "first began");
    scene->add(node);
    node->notes = &notes;
    tap({1, 1});
    EXPECT_EQ(take(), (Notes{"node began", "node ended"}));
    node->notes = nullptr;
    node->removeFromParent();
    node = nullptr;
    tap({1, 1});
    EXPECT_EQ(take().front(), "first began");
}

TEST_F(TouchTest, HandlersComeGoAndChangePlacesWhileATouchIsHandedOut) {
    Probe* a = handler("a", 1);
    Probe* b = handler("b", 2);
    Probe* c = handler("c", 3);
    Probe* d = handler("d", 4);
    a->began = [&](Probe*) {
        handler("new", 2);       // waits for the next touch
        c->removeFromParent();   // hears nothing any more
        d->setTouchPriority(1);  // now stands before b
    };
    touches.began(0, {1, 1});
    EXPECT_EQ(take(), (Notes{"a began", "c exit", "d began", "b began"}));
    touches.cancelAll();
    a->began = nullptr;
    handlers[4]->removeFromParent();

    d->began = [&](Probe*) {
        a->setTouchEnabled(false);
        a->setTouchEnabled(true);  // a new registration
        touches.add(b, 2, false);  // the same one
    };
    take();
    touches.began(0, {1, 1});
    EXPECT_EQ(take(), (Notes{"d began", "b began"}));
    d->began = nullptr;
    touches.began(0, {1, 1});  // the finger never went up
    EXPECT_EQ(take(), (Notes{"d cancelled", "b cancelled", "a began", "d began", "b began"}));

    a->moved = [&](Probe*) { b->removeFromParent(); };
    d->moved = [&](Probe*) { touches.setPriority(a, 100, true); };  // a claim stands
    touches.moved(0, {2, 2});
    EXPECT_EQ(take(), (Notes{"a moved", "b exit", "d moved"}));
    a->moved = [&](Probe*) { touches.cancelAll(); };
    touches.moved(0, {3, 3});
    touches.ended(0, {3, 3});
    EXPECT_EQ(take(), (Notes{"a moved", "a cancelled", "d cancelled"}));
}

struct Clicks : Object {
    void click(Node* item) {
        senders.push_back(item);
        if (then) then();
    }
    std::vector<Node*> senders;
    std::function<void()> then;
};

class MenuTest : public TouchTest {
protected:
    Ref<MenuItem> item(float x, float width = 100) {
        auto made = MenuItem::create({clicks.get(), &Clicks::click});
        made->setContentSize({width, 50});
        made->setAnchor({0, 0});
        made->setPosition(x, 0);
        return made;
    }
    void SetUp() override {
        TouchTest::SetUp();
        clicks = make<Clicks>();
        first = item(0);
        second = item(80);
        menu = Menu::create({first, second});
        scene->add(menu);
    }
    void TearDown() override {
        clicks = nullptr;
        first = second = nullptr;
        menu = nullptr;
        TouchTest::TearDown();
    }
    Ref<Clicks> clicks;
    Ref<MenuItem> first, second;
    Ref<Menu> menu;
};

TEST_F(MenuTest, FollowsOneFingerFromItemToItem) {
    touches.began(0, {90, 10});  // on both: the first one wins
    EXPECT_TRUE(first->isSelected());
    touches.began(1, {150, 10});
    touches.ended(1, {150, 10});
    EXPECT_TRUE(clicks->senders.empty());
    touches.moved(0, {150, 10});
    EXPECT_FALSE(first->isSelected());
    EXPECT_TRUE(second->isSelected());
    touches.moved(0, {500, 10});
    EXPECT_FALSE(second->isSelected());
    touches.moved(0, {150, 10});
    touches.ended(0, {150, 10});
    EXPECT_EQ(clicks->senders, (std::vector<Node*>{second.get()}));
    EXPECT_FALSE(second->isSelected());
    touches.began(0, {10, 10});
    touches.cancelled(0);
    EXPECT_FALSE(first->isSelected());
    EXPECT_EQ(clicks->senders.size(), 1u);
    first->select();  // a chosen tab stays so
    touches.began(0, {10, 10});
    touches.moved(0, {500, 10});
    EXPECT_TRUE(first->isSelected());
}

TEST_F(MenuTest, WhatCantBeTouchedLetsTheTouchPass) {
    Probe* below = handler("below", 0);
    const auto hits = [&] {
        clicks->senders.clear();
        notes.clear();
        tap({10, 10});
        EXPECT_NE(clicks->senders.empty(), notes.empty()) << "either the menu or what lies below it";
        return clicks->senders.size();
    };
    EXPECT_EQ(hits(), 1u);
    const std::vector<std::pair<std::function<void()>, std::function<void()>>> obstacles = {
        {[&] { menu->setEnabled(false); }, [&] { menu->setEnabled(true); }},
        {[&] { menu->setVisible(false); }, [&] { menu->setVisible(true); }},
        {[&] { menu->setFade(0); }, [&] { menu->setFade(1); }},
        {[&] { scene->setVisible(false); }, [&] { scene->setVisible(true); }},
        {[&] { first->setVisible(false); }, [&] { first->setVisible(true); }},
        {[&] { first->setEnabled(false); }, [&] { first->setEnabled(true); }},
        {[&] { first->setScale(0); }, [&] { first->setScale(1); }},
        {[&] { menu->removeFromParent(); }, [&] { scene->add(menu); }},
    };
    for (std::size_t i = 0; i < obstacles.size(); ++i) {
        SCOPED_TRACE(i);
        obstacles[i].first();
        EXPECT_EQ(hits(), 0u);
        obstacles[i].second();
        EXPECT_EQ(hits(), 1u);
    }
    menu->setOpacity(0);  // doesn't stop touches, and goes on to the items
    EXPECT_EQ(first->opacity(), 0);
    EXPECT_EQ(hits(), 1u);
    below->removeFromParent();
}

TEST_F(MenuTest, StandsCallsInAnyOrderAndTheEndOfItsScreen) {
    const Touch on{0, {10, 10}, {10, 10}, {10, 10}};
    logged.clear();
    menu->touchMoved(on);
    menu->touchEnded(on);
    menu->touchCancelled(on);
    EXPECT_EQ(logged.size(), 2u);
    EXPECT_TRUE(clicks->senders.empty());
    EXPECT_TRUE(menu->touchBegan(on));
    EXPECT_TRUE(menu->touchBegan(on));
    menu->touchEnded(on);
    menu->touchEnded(on);
    EXPECT_EQ(clicks->senders.size(), 1u);

    // Taken out under the finger: back in, it starts afresh.
    touches.began(0, {10, 10});
    menu->removeFromParent();
    EXPECT_FALSE(first->isSelected());
    touches.ended(0, {10, 10});
    scene->add(menu);
    EXPECT_EQ(clicks->senders.size(), 1u);

    touches.began(0, {10, 10});
    first->removeFromParent();
    touches.ended(0, {10, 10});
    EXPECT_EQ(clicks->senders.size(), 1u);
    menu->add(first);

    Weak<Menu> gone = menu;
    clicks->then = [&] {
        menu = nullptr;
        first = second = nullptr;
        scene->removeAll();
        EXPECT_TRUE(gone) << "lives until its callback is over";
    };
    tap({10, 10});
    EXPECT_EQ(clicks->senders.size(), 2u);
    EXPECT_FALSE(gone);
    clicks->then = nullptr;
}

TEST_F(TouchTest, AnImageItemShowsItsState) {
    const auto texture = Texture::fromImage({2, 1, Image::Pixels(8, 255)});
    const auto picture = [&] { return Sprite::fromTexture(texture); };
    const auto item = ImageItem::create(picture(), picture());
    const auto shown = [&] {
        std::string names;
        for (const auto& [sprite, name] :
             {std::pair{item->normal(), 'n'}, {item->selected(), 's'}, {item->disabled(), 'd'}}) {
            if (sprite && sprite->isVisible()) names += name;
        }
        return names;
    };
    EXPECT_EQ(item->contentSize(), (Size{2, 1}));
    EXPECT_EQ(shown(), "n");
    item->select();
    EXPECT_EQ(shown(), "s");
    item->setEnabled(false);
    EXPECT_EQ(shown(), "s") << "without a disabled picture it keeps its look";
    item->setDisabledFrame(SpriteFrame::create(texture));
    EXPECT_EQ(shown(), "d");
    item->setEnabled(true);
    item->setSelectedFrame(nullptr);
    EXPECT_EQ(shown(), "s");
    item->unselect();
    EXPECT_EQ(shown(), "n");
    item->setOpacity(9);
    item->setNormal(picture());
    EXPECT_EQ(item->normal()->opacity(), 9);
    EXPECT_EQ(item->children().size(), 3u);
}

TEST_F(TouchTest, AButtonFiresOnReleaseInsideAndTitlesEachState) {
    const auto clicks = make<Clicks>();
    const auto button = ControlButton::create(Label::create("Go"));
    button->setContentSize({100, 40});
    button->setPosition(50, 20);
    button->setHandler({clicks.get(), &Clicks::click});
    button->setTitleSize(30, ControlButton::highlighted);
    button->setTitle("No", ControlButton::disabled);
    button->titleLabel(ControlButton::normal)->setText("Start");
    scene->add(button);
    const auto title = [&] { return button->titleLabel(button->state())->text(); };

    touches.began(0, {10, 10});
    EXPECT_EQ(button->state(), ControlButton::highlighted);
    EXPECT_EQ(title(), "Start") << "the normal text, in the size of its own";
    EXPECT_EQ(button->titleLabel(ControlButton::highlighted)->fontSize(), 30);
    touches.moved(0, {200, 10});
    EXPECT_EQ(button->state(), ControlButton::normal);
    touches.ended(0, {200, 10});
    EXPECT_TRUE(clicks->senders.empty());
    tap({10, 10});
    EXPECT_EQ(clicks->senders, (std::vector<Node*>{button.get()}));
    button->touchEnded({0, {}, {}, {10, 10}});
    button->setEnabled(false);
    EXPECT_EQ(title(), "No");
    tap({10, 10});
    EXPECT_EQ(clicks->senders.size(), 1u);
}

TEST_F(TouchTest, ABoxIsAskedAfterAllThatStandsInItAndBeforeWhatLiesBeneath) {
    struct Box : Probe {
        using Probe::Probe;
        bool gathersTouches() const override { return true; }
    };
    // In the order of drawing; who is named "late" registers last all the same.
    const auto build = [&](const Ref<Node>& parent, const Ref<Probe>& node, int priority) {
        node->setTouchPriority(priority, false);
        node->setTouchEnabled(true);
        parent->add(node);
        return node;
    };
    const auto box = [&](const Ref<Node>& parent, const char* name, int priority) {
        return build(parent, make<Box>(name, &notes), priority);
    };
    const auto plain = [&](const Ref<Node>& parent, const char* name, int priority) {
        return build(parent, make<Probe>(name, &notes), priority);
    };
    const std::tuple<const char*, std::function<void()>, Notes> cases[] = {
        {"whatever their numbers",
         [&] {
             plain(scene, "beneath", -50);
             const auto outer = box(scene, "outer", -100);
             plain(box(outer, "inner", 5), "button", 7);
             plain(outer, "list", 100);
         },
         {"button", "inner", "list", "outer", "beneath"}},
        {"a list beneath still brings rows",
         [&] {
             const auto list = plain(scene, "list", -100);
             box(scene, "box", -100);
             plain(list, "late row", -100);
         },
         {"box", "late row", "list"}},
        {"a box beneath another one keeps its rows",
         [&] {
             const auto first = box(scene, "first", -130);
             box(scene, "second", -128);
             plain(first, "late row", 0);
         },
         {"late row", "first", "second"}},
        {"boxes in boxes of the same number",
         [&] { plain(box(box(scene, "outer", -128), "inner", -128), "row", -128); },
         {"row", "inner", "outer"}},
    };
    for (const auto& [what, prepare, order] : cases) {
        SCOPED_TRACE(what);
        scene->removeAll();
        prepare();
        take();
        touches.began(0, {1, 1});
        Notes expected;
        for (const std::string& name : order) expected.push_back(name + " began");
        EXPECT_EQ(take(), expected);
        touches.cancelAll();
    }
}

}  // namespace
