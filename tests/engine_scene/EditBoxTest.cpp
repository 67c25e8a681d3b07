#include "Fixture.h"
#include "engine/scene/EditBox.h"

using namespace engine;

namespace {

struct Listener : Object, EditDelegate {
    void editingBegan(EditBox* box) override { hear("began", box); }
    void editingEnded(EditBox* box) override { hear("ended", box); }
    void textChanged(EditBox* box, const std::string& text) override { hear(text, box); }
    void returnPressed(EditBox* box) override { hear("return", box); }
    void hear(const std::string& what, EditBox* box) {
        notes.push_back(what);
        if (then) then(what, box);
    }
    Notes take() { return std::exchange(notes, {}); }
    Notes notes;
    std::function<void(const std::string&, EditBox*)> then;
};

class EditBoxTest : public SceneTest {
protected:
    void SetUp() override {
        SceneTest::SetUp();
        listener = make<Listener>();
        box = EditBox::create({200, 40});
        box->setAnchor({0, 0});
        box->setDelegate(listener.get());
        scene->add(box);
    }
    void TearDown() override {
        listener = nullptr;
        box = nullptr;
        SceneTest::TearDown();
    }
    Ref<Listener> listener;
    Ref<EditBox> box;
};

TEST_F(EditBoxTest, TypesWholeCharactersUpToItsLimit) {
    box->setText("一二三四五六七八九十");
    box->setMaxLength(8);
    EXPECT_EQ(box->text(), "一二三四五六七八九十") << "code isn't limited";
    tap({10, 10});
    box->type("more");
    EXPECT_EQ(listener->take(), (Notes{"began"}));
    box->setText("名");
    box->compose("ni hao");
    EXPECT_EQ(box->text(), "名");
    box->type("你好\n");
    box->type("a😀bcdefg");
    EXPECT_EQ(box->text(), "名你好a😀bcd");
    box->eraseLast();
    for (int i = 0; i < 3; ++i) box->eraseLast();
    EXPECT_EQ(box->text(), "名你好a");
    EXPECT_EQ(listener->take().size(), 6u);
    box->pressReturn();
    EXPECT_EQ(listener->take(), (Notes{"ended", "return"}));
    box->compose("late");
    box->eraseLast();
    box->pressReturn();
    EXPECT_EQ(listener->take(), Notes{});
}

TEST_F(EditBoxTest, ClosesWhenTheTapHidingOrRemovalSaysSo) {
    const auto cover = make<Probe>("cover");
    cover->setTouchPriority(-128, true);
    cover->claims = false;
    cover->began = [&](Probe* self) { self->claims = EditBox::current() == nullptr; };
    cover->setTouchEnabled(true);
    scene->add(cover);
    const auto other = EditBox::create({100, 40});
    other->setPosition(500, 300);
    scene->add(other);
    const std::vector<std::function<void()>> endings = {
        [&] {
            tap({600, 600});
        },  // swallowed by another one
        [&] { box->setVisible(false); },
        [&] {
            box->setVisibleFlag(false);
            run(0.1f);
        },
        [&] {
            scene->setVisible(false);
            run(0.1f);
        },
        [&] { box->removeFromParent(); },
        [&] { other->beginEditing(); },
    };
    for (std::size_t i = 0; i < endings.size(); ++i) {
        SCOPED_TRACE(i);
        scene->setVisible(true);
        box->setVisible(true);
        if (!box->parent()) scene->add(box);
        other->endEditing();
        cover->setTouchEnabled(false);
        tap({10, 10});
        cover->setTouchEnabled(true);
        ASSERT_EQ(EditBox::current(), box.get());
        endings[i]();
        EXPECT_FALSE(box->isEditing());
        EXPECT_EQ(listener->take(), (Notes{"began", "ended"}));
    }
    EXPECT_EQ(EditBox::current(), other.get());

    box->setVisible(false);
    box->beginEditing();
    EXPECT_FALSE(box->isEditing());
}

TEST_F(EditBoxTest, TheDelegateMayEndTheBoxOrItself) {
    for (const std::string what : {"began", "x", "ended", "return"}) {
        SCOPED_TRACE(what);
        auto made = EditBox::create({100, 40});
        auto hears = make<Listener>();
        made->setDelegate(hears.get());
        scene->add(made);
        const Weak<EditBox> gone = made;
        hears->then = [&](const std::string& heard, EditBox* sender) {
            if (heard != what) return;
            hears = nullptr;
            made = nullptr;
            sender->removeFromParent();
            EXPECT_TRUE(gone);
        };
        gone->beginEditing();
        if (gone) gone->type("x");
        if (gone) gone->pressReturn();
        EXPECT_FALSE(gone);
        EXPECT_EQ(EditBox::current(), nullptr);
    }
}

}  // namespace
