/*
 * Paints nodes into offscreen pictures between begin() and end(), shows these on the scene and
 * reads single pixels back to check them. The frame around the painting has to keep its own
 * target, clips and content, even when end() never comes. The last test loses the graphics context
 * in several ways and compares whole screens. A change shows only after another draw().
 */
#include <SDL.h>

#include "Screen.h"

namespace {

class Offscreen : public ScreenTest {
protected:
    // A dark sheet with a hole, as tutorials lay it over a screen.
    Ref<OffscreenPicture> withHole(Vec2 hole) {
        // Fractions are cut: the picture becomes 100 x 60.
        auto picture = OffscreenPicture::create(100.9f, 60.2f);
        redraw(*picture, hole);
        scene->add(picture);
        return picture;
    }
    static void redraw(OffscreenPicture& picture, Vec2 hole) {
        auto cutter = Sprite::fromTexture(Texture::fromImage(plain(10, 10, white)));
        // White has full alpha, so what lies below is multiplied by 1 - 1 = 0, colour and alpha
        // alike: a clear hole.
        cutter->setBlend({Blend::zero, Blend::oneMinusSourceAlpha});
        cutter->setPosition(hole);
        picture.begin({0, 0, 0, 128});
        picture.paint(cutter.get());
        picture.end();
    }
};

TEST_F(Offscreen, KeepsAlphaAndStandsUprightOnItsMiddle) {
    scene->add(ColorLayer::create({200, 100, 0, 255}, {1136, 640}));
    auto picture = withHole({20, 50});
    EXPECT_EQ(picture->sprite()->contentSize(), (Size{100, 60}));
    // The picture spans 250 to 350 and 170 to 230, so the hole at (20, 50) lands on (270, 220).
    // Elsewhere alpha 128 halves the background: 200 * (1 - 128 / 255) is about 100.
    picture->setPosition(300, 200);
    draw();
    EXPECT_TRUE(near(at(270, 220), {200, 100, 0}));  // the hole, upper left
    EXPECT_TRUE(near(at(270, 180), {100, 50, 0}));
    EXPECT_TRUE(near(at(340, 220), {100, 50, 0}));
    EXPECT_TRUE(near(at(351, 200), {200, 100, 0}));

    // Again and again into the same texture.
    const int textures = Renderer::get().lastFrame().textures;
    for (int i = 0; i < 5; ++i) {
        // begin() clears first, so the old hole closes and the new one shows at (330, 180).
        redraw(*picture, {80, 10});
        draw();
    }
    EXPECT_TRUE(near(at(330, 180), {200, 100, 0}));
    EXPECT_TRUE(near(at(270, 220), {100, 50, 0}));
    EXPECT_EQ(Renderer::get().lastFrame().textures, textures);
}

TEST_F(Offscreen, DrawsInsideAFrameWithItsOwnClips) {
    struct Redrawn : Node {
        Ref<OffscreenPicture> picture = OffscreenPicture::create(50, 50);
        Redrawn() { add(picture); }
        void visit(Renderer& renderer, const Transform& toWorld) override {
            renderer.pushClip({100, 100, 100, 20});  // of the screen, not of the picture
            auto inner = Sprite::fromTexture(Texture::fromImage(quarters(50)));
            inner->setPosition(25, 25);
            // Painting near the origin lies outside the clip, so begin() must put the clip aside
            // and end() bring it back: the node then shows only its rows from 100 to 120.
            picture->begin(clear);
            picture->paint(inner.get());
            picture->end();
            Node::visit(renderer, toWorld);
            renderer.popClip();
        }
    };
    auto node = make<Redrawn>();
    node->setPosition(125, 125);
    show(plain(10, 10, green), {20, 20});
    scene->add(node);
    // Comes after the node and shows that the frame goes on as before.
    show(plain(10, 10, green), {60, 20});
    draw();
    EXPECT_EQ(at(110, 105), blue);
    EXPECT_EQ(at(140, 118), white);
    EXPECT_EQ(at(110, 140), black);
    EXPECT_EQ(at(20, 20), green);
    EXPECT_EQ(at(60, 20), green);
}

// What was painted stays, whatever becomes of it.
TEST_F(Offscreen, KeepsThePictureOfWhatHasChangedSince) {
    auto painted = show(plain(50, 50, green), {25, 25});
    auto picture = OffscreenPicture::create(50, 50);
    picture->begin(clear);
    picture->paint(painted.get());
    picture->end();
    picture->setPosition(300, 300);
    scene->add(picture);
    // Gone before the first draw(), so the painting can't rely on the node still being there.
    painted->removeFromParent();
    painted = nullptr;
    draw();
    EXPECT_EQ(at(300, 300), green);
}

TEST_F(Offscreen, AForgottenEndStopsNoFrame) {
    show(plain(10, 10, green), {20, 20});
    // Nobody calls end(). The green square must still reach the screen, and the red must not.
    OffscreenPicture::create(50, 50)->begin({255, 0, 0, 255});
    draw();
    EXPECT_EQ(at(20, 20), green);
    EXPECT_EQ(at(40, 40), black);
}

TEST_F(Offscreen, EverythingComesBackAfterALostContext) {
    write("file.png", quarters(40));
    write("large.png", quarters(600));
    for (const auto& [file, x] : {std::pair("file.png", 100.0f), {"large.png", 800.0f}}) {
        auto sprite = Sprite::fromFile(file);
        sprite->setPosition(x, 320);
        scene->add(sprite);
    }
    auto label = Label::create("text", 30);
    label->setPosition(300, 500);
    scene->add(label);
    // Its content comes from painting and not from a file, so it can't simply be read from disk
    // again.
    withHole({20, 20})->setPosition(800, 320);
    draw();
    // A copy, since each draw() fills the fixture's picture anew.
    const Image before = picture;
    Renderer::get().pictureGone();  // a display has it: screenshots draw it again
    EXPECT_EQ(before.pixels, Renderer::get().readScreen().pixels);

    struct Listener : Object {
        int heard = 0;
        void onNotice() { ++heard; }
    };
    auto listener = make<Listener>();
    Notices::center().observe("event_come_to_foreground", {listener.get(), &Listener::onNotice});
    const std::function<void()> losses[] = {Window::loseContext, Window::loseContext, [] {
                                                // A phone's library replaces the lost one by itself and tells of it.
                                                SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
                                                SDL_GL_CreateContext(SDL_GL_GetCurrentWindow());
                                                SDL_Event event{};
                                                event.type = SDL_RENDER_DEVICE_RESET;
                                                SDL_PushEvent(&event);
                                                // No time passes, but the event is handled.
                                                Window::step(0);
                                            }};
    for (int i = 1; i <= 3; ++i) {
        // The second loss shows that the first recovery left everything ready for another. Each
        // must have given exactly one notice by the time it returns.
        losses[i - 1]();
        EXPECT_EQ(listener->heard, i);
        draw();
        EXPECT_EQ(before.pixels, picture.pixels);
    }
    EXPECT_EQ(Stage::get().runningScene(), scene.get());
}

}  // namespace
