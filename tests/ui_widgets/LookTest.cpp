#include <cstdlib>

#include "Classes/data/ConfigDatabase.h"
#include "Classes/widgets/SmallWidgets.h"
#include "Widgets.h"

namespace {

constexpr Size designSizes[] = {{1136, 640}, {960, 640}, {1024, 768}};

class Looks : public Widgets {
protected:
    Color4 at(Vec2 point) const {
        const Image picture = Renderer::get().readScreen();
        const auto place =
            (std::size_t(picture.height - 1 - int(point.y)) * std::size_t(picture.width) + std::size_t(point.x)) * 4;
        return {picture.pixels[place], picture.pixels[place + 1], picture.pixels[place + 2], picture.pixels[place + 3]};
    }
    // For a look at it: SHOTS=folder test_ui_widgets --gtest_filter=Looks.*
    static void shoot(const std::string& name) {
        const char* folder = std::getenv("SHOTS");
        if (!folder) return;
        const Size size = Stage::get().windowSize();
        Play::screenshot(format("%s/%s_%dx%d.png", folder, name.c_str(), int(size.width), int(size.height)));
    }
};

// ---- Texts

TEST_F(Looks, AnOutlineLeavesTheTextsSizeAlone) {
    const auto plain = Label::create("仙人指路", 24);
    const auto label = StrokeLabel::create("仙人指路", Label::usualFont, 24);
    EXPECT_EQ(label->contentSize(), plain->contentSize());
    for (const Size dimensions : {Size{60, 0}, Size{200, 100}}) {
        plain->setDimensions(dimensions), label->setDimensions(dimensions);
        EXPECT_EQ(label->contentSize(), plain->contentSize());
    }
    label->setStrokeSize(5);
    EXPECT_EQ(label->contentSize(), plain->contentSize());
}

TEST_F(Looks, LayoutsSpeakOfOutlines) {
    const auto root = util::Tool::openCCB("gallery.ccbi");
    ASSERT_TRUE(root);
    scene->add(root);
    const auto* plain = dynamic_cast<StrokeLabel*>(Play::find("_usual"));
    const auto* red = dynamic_cast<StrokeLabel*>(Play::find("_red"));
    ASSERT_TRUE(plain && red);
    EXPECT_EQ(plain->getStrokeColor(), (Color{1, 1, 1}));
    EXPECT_EQ(plain->getStrokeSize(), 2);
    EXPECT_EQ(plain->font(), Label::usualFont) << "whatever font the layout names";
    EXPECT_EQ(red->getStrokeColor(), (Color{255, 0, 0}));
    EXPECT_EQ(red->getStrokeSize(), 3);
    EXPECT_EQ(red->getStrokeShadow(), 1);
    const auto* button = dynamic_cast<StrokeControlButton*>(Play::find("_control"));
    ASSERT_TRUE(button);
    EXPECT_EQ(button->titleLabel(ControlButton::disabled)->fontSize(), 18);
    EXPECT_TRUE(dynamic_cast<StrokeLabel*>(button->titleLabel(ControlButton::disabled)));
}

// ---- Pictures

Ref<Texture> plainTexture(Color4 color) {
    Image image{20, 20, {}};
    for (int i = 0; i < 400; ++i) image.pixels.insert(image.pixels.end(), {color.r, color.g, color.b, color.a});
    return Texture::fromImage(image);
}

TEST_F(Looks, OnlyTheFlagDecidesAboutGrey) {
    openWindow();
    const auto sprite = GraySprite::create();
    sprite->setTexture(plainTexture({255, 0, 0, 255}));
    sprite->setPosition(100, 100);
    sprite->setColor({0, 0, 255});
    sprite->setOpacity(10);
    scene->add(sprite);
    for (const auto& [flag, grey] : {std::pair{0, false}, {1, true}, {2, false}}) {
        sprite->setIsGray(flag);
        Window::step(0);
        const Color4 color = at({100, 100});
        EXPECT_NEAR(color.r, grey ? 76 : 255, 1) << flag;
        EXPECT_NEAR(color.g, grey ? 76 : 0, 1) << flag;
    }
}

TEST_F(Looks, AStrokeSurroundsItsSprite) {
    openWindow();
    const auto sprite = Sprite::fromTexture(plainTexture({255, 255, 255, 255}));
    sprite->setPosition(100, 100);
    sprite->setAnchor({0, 0});
    const auto stroke = util::Tool::createStroke(sprite.get(), 4, {0, 255, 0});
    EXPECT_EQ(stroke->sprite()->contentSize(), (Size{28, 28}));
    EXPECT_EQ(sprite->anchor(), (Vec2{0, 0}));
    scene->add(stroke);
    Window::loseContext();
    Window::step(0);
    EXPECT_EQ(at({100, 112}), (Color4{0, 255, 0, 255}));
    EXPECT_EQ(at({100, 116}), (Color4{0, 0, 0, 255}));
    EXPECT_EQ(at({113, 113}), (Color4{0, 0, 0, 255})) << "its corners are round";
}

// ---- Boxes

void forLabels(Node& node, const std::function<void(Label&)>& see) {
    if (auto* label = dynamic_cast<Label*>(&node)) see(*label);
    for (const auto& child : node.children()) forLabels(*child, see);
}

TEST_F(Looks, EveryErrorFitsIntoItsBox) {
    const std::string longest = "您的网络连接不稳定，请检查网络后重新登录游戏，谢谢您的支持";
    std::vector<std::string> texts{longest};
    for (const std::string& line : util::tables().getErrors()) texts.push_back(line.substr(line.find(':') + 1));
    for (const std::string& text : texts) {
        const auto alert = Alert::create();
        alert->showAlert(ALERT_TYPE::ok, text, "", "");
        const auto message = ErrorAlert::create();
        message->showAlert(ALERT_TYPE::ok, text);
        const auto fits = [](Label& label) {
            const float room = label.contentSize().height;
            label.setDimensions({label.dimensions().width, 0});
            EXPECT_LE(label.contentSize().height, room) << label.text();
        };
        forLabels(*alert, fits);
        forLabels(*message, fits);
        alert->close(), message->close();
    }
}

TEST_F(Looks, ABoxGrowsWithALongMessageRatherThanShrinkingItsLettersToDust) {
    constexpr float readable = 18;
    std::string rewards = "挑战到65层,并获得奖励:";
    for (int i = 0; i < 35; ++i) rewards += "【熟皮护手碎片】 x2,";
    const auto alert = Alert::create();
    alert->showAlert(ALERT_TYPE::ok, "爬塔结算!", rewards, "");
    forLabels(*alert, [&](Label& label) {
        EXPECT_LE(label.position().y, label.parent()->contentSize().height) << label.text();
        const auto plain = Label::create(label.text(), readable);
        plain->setDimensions({label.room().width, 0});
        EXPECT_LE(plain->contentSize().height, label.room().height) << label.text();
    });
    alert->close();
}

TEST_F(Looks, PicturesOfAll) {
    for (const Size size : designSizes) {
        openWindow(size);
        const auto root = util::Tool::openCCB("gallery.ccbi");
        ASSERT_TRUE(root);
        scene->add(root);
        dynamic_cast<GraySprite&>(*Play::find("_gray")).setIsGray(1);
        dynamic_cast<DragSprite&>(*Play::find("_drag")).setAnimationSprite(Sprite::fromFrameName("head_1.png"));
        Play::run(0.1f);
        EXPECT_LT(Renderer::get().lastFrame().batches, 20);
        shoot("gallery");

        struct Box {
            const char* name;
            ALERT_TYPE kind;
            const char *title, *message;
        };
        for (const Box& box :
             {Box{"ok", ALERT_TYPE::ok, "网络连接失败, 请重新连接", ""},
              {"message", ALERT_TYPE::ok, "购买成功", "获得仙丹十颗，请到背包中查看，祝您游戏愉快"},
              {"both", ALERT_TYPE::okCancel, "确定花费100水晶购买体力？", ""},
              {"question", ALERT_TYPE::okCancel, "重置副本", "花费50水晶重置这个副本，今天还可以重置两次"},
              {"waiting", ALERT_TYPE::timed, "连接中, 请稍后...", ""}}) {
            const auto alert = Alert::create();
            alert->showAlert(box.kind, box.title, box.message, "", {}, {}, 10);
            Play::run(0.6f);
            shoot(box.name);
            alert->close();
        }
        for (const char* text : {"水晶不足", "您的等级不足，需要达到三十级才可以进入这个副本"}) {
            const auto message = ErrorAlert::create();
            message->showAlert(ALERT_TYPE::ok, text);
            Play::run(0.3f);
            shoot(format("error%d", int(std::strlen(text))));
            message->close();
        }
    }
}

// ---- Small ones

TEST_F(Looks, ANumberCounts) {
    const auto label = StrokeLabel::create("", Label::usualFont, 20);
    scene->add(label);
    label->run(LabelChange::create(1, 10, 0));
    EXPECT_EQ(label->text(), "10");
    Stage::get().update(0.55f);
    EXPECT_EQ(label->text(), "4");
    Stage::get().update(0.5f);
    EXPECT_EQ(label->text(), "0");
}

}  // namespace
