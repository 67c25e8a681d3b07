/*
 * Checks that the renderer saves work without changing what is seen: it joins draw calls, leaves
 * out what is covered, skips frames in which nothing changed and packs small textures onto shared
 * pages. Most tests put nodes into a scene, call `draw` and then compare the statistics of that
 * frame with the pixels in `picture`. Where a saving could alter the image, the same calls are
 * drawn a second time with each step sent out separately, and the two pictures are compared. The
 * last test works on the `Shelves` allocator alone, without a renderer.
 */
#include <SDL.h>

#include <random>

#include "Screen.h"
#include "engine/render/Pages.h"
#include "tools/bench/Allocations.h"

namespace {

class Batching : public ScreenTest {};

// Hands the renderer what a test says, one call after the other.
struct Painter : Node {
    // Called anew in each draw, so what it captures by reference can be changed between two
    // frames. The node's transform isn't passed on: places are taken as the function gives them.
    std::function<void(Renderer&)> paint;
    void draw(Renderer& renderer, const Transform&) override { paint(renderer); }
};

TEST_F(Batching, MergesWithoutChangingThePicture) {
    std::vector<Ref<SpriteFrame>> frames;
    for (const Color4 color : {red, green, blue, Color4{90, 90, 0, 128}})
        frames.push_back(SpriteFrame::create(Texture::fromImage(plain(400, 400, color))));  // no shared page
    // A board with clear corners, through whose middle nothing can be seen.
    Image board = plain(128, 128, {90, 60, 30, 255});
    // 118 is 128 less the 10 of the patch, so two opposite corners are clear. What lies beneath
    // may be left out behind the middle but has to show through there.
    for (const int corner : {0, 118}) paint(board, corner, corner, 10, 10, clear);
    write("sheet.png", board);
    writeSheet("sheet.plist", "<key>board</key><dict><key>frame</key><string>{{0,0},{128,128}}</string></dict>");
    FrameCache::addSheet("sheet.plist");
    frames.push_back(FrameCache::find("board"));
    const auto target = Texture::forDrawing(8, 8);
    bool apart = false;

    auto painter = make<Painter>();
    painter->paint = [&](Renderer& renderer) {
        // Seeded inside the function, so both draws make the same 400 calls. A generator kept
        // outside would go on from where it stood, and the pictures would differ for that reason
        // alone.
        std::minstd_rand random(5);
        const auto upTo = [&](int limit) { return static_cast<float>(random() % static_cast<unsigned>(limit)); };
        for (int i = 0; i < 400; ++i) {
            const float most = i % 8 == 1 ? 400 : 60;  // large ones hide others, or parts of them
            const Rect place{upTo(2400) / 2 - 50, upTo(1400) / 2 - 50, 5 + upTo(int(most)), 5 + upTo(int(most))};
            const float turn = i % 3 ? 0 : 0.4f;
            const Transform world{1, turn, -turn, 1, 0, 0};
            const Blend blend = i % 5 ? Blend{} : additive;
            // The clip is pushed and popped under the same condition, so it holds for a single
            // call and the stack is even again before the next.
            if (i % 4 == 0) renderer.pushClip({upTo(800), upTo(300), 300, 300});
            if (i % 7 == 0)
                renderer.fill(place, world, {200, 100, 50, 200}, blend);
            else
                renderer.picture(
                    *frames[random() % frames.size()], place, world,
                    {.opacity = static_cast<std::uint8_t>(i % 4 ? 255 : 200), .blend = blend, .grey = i % 9 == 0});
            if (i % 4 == 0) renderer.popClip();
            if (!apart) continue;
            // Changing the target forces out the waiting batch. Done after each call, this gives
            // the plain picture in the order of the calls, with nothing joined or hidden.
            renderer.pushTarget(target.get(), clear);  // sends out what waits
            renderer.popTarget();
        }
    };
    scene->add(painter);
    const RenderStats hidden = draw();
    const int merged = hidden.batches;
    // A copy, because the next draw replaces `picture`.
    const Image together = picture;
    apart = true;
    const int single = draw().batches;
    EXPECT_EQ(together.pixels, picture.pixels);
    EXPECT_GT(single, 200);
    EXPECT_LT(merged, single / 2);
    // Joining batches alone wouldn't lower the painted area, so this shows that covered parts were
    // left out.
    EXPECT_LT(hidden.painted, Renderer::get().lastFrame().painted * 0.8f);
}

// What lies beneath is drawn darker instead, to the same picture but for rounding. What comes later stays bright.
TEST_F(Batching, PaintsNoDarkVeilOverEverything) {
    // A texture of its own, so that nothing else in its batch has a tint.
    const auto ground = SpriteFrame::create(Texture::fromImage(plain(1136, 640, {200, 120, 60, 255})));
    const auto photo = SpriteFrame::create(Texture::fromImage(plain(1136, 640, {200, 120, 60, 255})));
    const auto glass = SpriteFrame::create(Texture::fromImage(plain(90, 90, {40, 90, 20, 128})));
    const auto target = Texture::forDrawing(8, 8);
    Rect veil{0, 0, 1136, 640};
    bool apart = false;
    auto painter = make<Painter>();
    painter->paint = [&](Renderer& renderer) {
        const Transform turned{1, 0.4f, -0.4f, 1, 0, 0};
        // Beneath the veil lie plain, half clear, grey and additive pictures, as each has to be
        // darkened in its own way.
        renderer.picture(*ground, {0, 0, 1136, 640}, {}, {});
        renderer.picture(*glass, {100, 100, 90, 90}, {}, {});
        renderer.picture(*photo, {300, 100, 90, 90}, {}, {.grey = true});
        renderer.picture(*glass, {500, 100, 90, 90}, turned, {.blend = additive});
        if (apart) {
            // Once the pictures are sent out they can't be darkened any more, so the veil must be
            // painted itself. That costs about one more screenful, which the check on `painted`
            // expects.
            renderer.pushTarget(target.get(), clear);  // sends out what waits
            renderer.popTarget();
        }
        renderer.fill(veil, {}, {0, 0, 0, 150});
        renderer.picture(*glass, {700, 100, 90, 90}, {}, {});
    };
    scene->add(painter);
    const float once = draw().painted;
    const Image darkened = picture;
    apart = true;
    EXPECT_GT(draw().painted, once + 0.9f);
    int furthest = 0;
    for (std::size_t i = 0; i < picture.pixels.size(); ++i)
        furthest = std::max(furthest, std::abs(int(picture.pixels[i]) - int(darkened.pixels[i])));
    EXPECT_LE(furthest, 2);
    // Black at 150 of 255 leaves 105/255 of what is beneath: 200 becomes about 82.
    EXPECT_LT(darkened.pixels[0], 90) << "it is dark";

    apart = false;
    // A veil that leaves 136 columns free has to be painted after all, as darkening the whole
    // ground would be wrong there. Its share of the screen is 1000/1136, about 0.88.
    veil.width = 1000;  // leaves a part in the light
    EXPECT_GT(draw().painted, once + 0.8f);
}

// None of a thin board's pieces is worth cutting a hole for, the whole board is.
TEST_F(Batching, PaintsNothingBeneathAStretchedBoard) {
    show(plain(1136, 640, blue), {568, 320});
    auto board = NineSlice::create(SpriteFrame::create(Texture::fromImage(plain(60, 60, green))));
    board->setContentSize({300, 60});
    board->setPosition(500, 300);
    scene->add(board);
    // The board covers 300 x 60 of 1136 x 640, about 0.025 of the screen. If the picture beneath
    // were painted whole, the sum would be 1.025, well outside the tolerance.
    EXPECT_NEAR(draw().painted, 1, 0.002f);
    // The board reaches from 350 to 650. The points lie on both sides of its edges and inside it,
    // so a gap or a hole cut one pixel off would show blue in green or the reverse.
    for (const int x : {349, 350, 369, 370, 500, 629, 630, 649, 650})
        EXPECT_EQ(at(x, 310), x < 350 || x > 649 ? blue : green) << x;
}

// What a board leaves of the picture beneath it stays where it was.
TEST_F(Batching, CutsMirroredPicturesLikeOthers) {
    for (const Vec2 side : {Vec2{1, 1}, Vec2{-1, 1}, Vec2{1, -1}, Vec2{-1, -1}}) {
        const auto sprite = show(quarters(400), {500, 300});
        sprite->setScale(side.x, side.y);
        const auto colors = [this] {
            draw();
            // The picture spans 300 to 700 by 100 to 500, the board 400 to 500 by 280 to 380. One
            // point lies in each quarter and one just off the board, so none is covered, and a
            // remainder cut from the wrong side of a mirrored picture changes a color.
            return std::vector{at(320, 120), at(680, 120), at(320, 480), at(680, 480), at(480, 250)};
        };
        const auto whole = colors();
        const auto board = show(plain(100, 100, black), {450, 330});
        EXPECT_EQ(colors(), whole) << side.x << ' ' << side.y;
        board->removeFromParent();
        sprite->removeFromParent();
    }
}

TEST_F(Batching, SendsMixedPicturesFillsAndClipsTogether) {
    for (int i = 0; i < 60; ++i) {
        // Twenty places to a row and three rows; `i / 20` is meant as a whole number.
        const float x = 30 + 50.0f * static_cast<float>(i % 20), y = 50 + 60.0f * static_cast<float>(i / 20);
        auto sprite = show(plain(20 + i, 30, red), {x, y});
        sprite->setGrey(i % 2);
        sprite->setOpacity(static_cast<std::uint8_t>(100 + i));
        auto fill = ColorLayer::create({0, 0, 255, 99}, {10, 10});
        fill->setPosition(x, y);
        scene->add(fill);
    }
    const RenderStats& stats = draw();
    // Sixty pictures and sixty fills, by turns and with differing grey and opacity, still share
    // one batch and one texture.
    EXPECT_EQ(stats.batches, 1);
    EXPECT_EQ(stats.quads, 120);
    EXPECT_EQ(stats.textures, 1);
}

// As in a list: each row has its ground and many letters on it.
TEST_F(Batching, SendsAlikeRowsTogether) {
    const auto ground = Texture::fromImage(plain(400, 400, blue));  // no shared page
    const auto letter = Texture::fromImage(plain(8, 8, red));
    const auto put = [&](const Ref<Texture>& texture, Size size, Vec2 place) {
        auto sprite = Sprite::fromTexture(texture);
        sprite->setScale(size.width / sprite->contentSize().width, size.height / sprite->contentSize().height);
        sprite->setPosition(place);
        scene->add(sprite);
    };
    // Ten rows, 50 high and 55 apart, so no ground touches the letters of another row. That is
    // what allows the ten grounds to go first and the letters after them; in the order of the
    // nodes the texture would change twice a row.
    for (float y = 50; y < 600; y += 55) {
        put(ground, {1000, 50}, {568, y});
        for (float x = 100; x < 1000; x += 40) put(letter, {8, 8}, {x, y});
    }
    EXPECT_EQ(draw().batches, 2);
}

TEST_F(Batching, LeavesAStillFrameAlone) {
    for (int i = 0; i < 100; ++i) show(plain(10 + i * 4, 40, green), {10.0f * static_cast<float>(i), 300});
    EXPECT_GT(draw().uploadedBytes, 0u);
    Window::step(0.01f);
    Window::step(0.01f);
    // Counted after a draw and two more steps, so that what these set up isn't held against the
    // still frame. The single step in between must neither allocate nor upload.
    const std::size_t before = heapAllocations();
    Window::step(0.01f);
    EXPECT_EQ(heapAllocations() - before, 0u);
    const RenderStats& stats = Renderer::get().lastFrame();
    EXPECT_EQ(stats.uploads, 0);
    EXPECT_EQ(stats.uploadedBytes, 0u);
}

TEST_F(Batching, DrawsOnlyWhatHasChanged) {
    auto sprite = show(plain(40, 40, green), {100, 100});
    auto texture = Texture::forDrawing(40, 40);
    auto painted = Sprite::fromTexture(texture);
    painted->setPosition(300, 100);
    scene->add(painted);
    draw();
    // Draws a frame as well as asking about it, so each call also settles the changes made before
    // it. A second call in a row therefore has to say no.
    const auto isDrawn = [&] { return draw().vertexBytes > 0; };
    EXPECT_FALSE(isDrawn());
    EXPECT_EQ(Renderer::get().lastFrame().quads, 2);  // which are on show all the same
    EXPECT_EQ(at(100, 100), green);
    sprite->setX(101);
    EXPECT_TRUE(isDrawn());
    EXPECT_FALSE(isDrawn());
    // The same quads, but another picture in them.
    Renderer::get().pushTarget(texture.get(), red);
    // Neither sprite has moved, so the vertices alone wouldn't tell of a change. Drawing into the
    // texture must count as one for the sprite that shows it.
    Renderer::get().popTarget();
    EXPECT_TRUE(isDrawn());
    EXPECT_EQ(at(300, 100), red);
    // A picture that was made for a reader only is still owed to the display.
    Renderer::get().pictureGone();
    // Reading the screen makes a picture with the new place in it but doesn't show it. If that
    // settled the change, the next frame would be skipped and the display would keep the old one.
    sprite->setX(102);
    Renderer::get().readScreen();
    EXPECT_TRUE(isDrawn());
    SDL_Event exposed{};
    exposed.type = SDL_WINDOWEVENT;
    exposed.window.event = SDL_WINDOWEVENT_EXPOSED;
    SDL_PushEvent(&exposed);
    EXPECT_TRUE(isDrawn());
    // After a lost context the frame is drawn again with nothing changed in the scene, and the
    // color checked below shows that the texture's content came back too.
    Window::loseContext();
    EXPECT_TRUE(isDrawn());
    EXPECT_EQ(at(102, 100), green);
}

TEST_F(Batching, GivesPagesBackAsTexturesDie) {
    std::vector<Ref<Sprite>> sprites;
    std::minstd_rand random(3);
    std::size_t highest = 0;
    for (int round = 0; round < 5; ++round) {
        for (int i = 0; i < 250; ++i) {
            const int width = 1 + static_cast<int>(random() % 250), height = 1 + static_cast<int>(random() % 250);
            // Blue is fixed and green is a multiple of 50, so a pixel taken from elsewhere, such
            // as an empty part of a page, is told apart.
            const Color4 color{static_cast<std::uint8_t>(i), static_cast<std::uint8_t>(round * 50), 200, 255};
            sprites.push_back(show(plain(width, height, color), {500, 300}));
        }
        draw();
        highest = std::max(highest, Renderer::get().lastFrame().textureBytes);
        // Each still shows its own pixels, wherever the others went.
        for (std::size_t i = 0; i < sprites.size(); i += 40) {
            // The sprites lie on one another at the same place, so just the one being checked may
            // be visible.
            for (const auto& sprite : sprites) sprite->setVisible(sprite == sprites[i]);
            draw();
            EXPECT_EQ(at(500, 300).b, 200) << round;
            EXPECT_EQ(at(500, 300).g % 50, 0);
        }
        // Goes backwards, so that erasing an entry doesn't move those still to come. Every second
        // sprite goes, which leaves holes spread over the pages for the next round to fill.
        for (std::size_t i = sprites.size(); i-- > 0;)
            if (i % 2) {
                sprites[i]->removeFromParent();
                sprites.erase(sprites.begin() + static_cast<std::ptrdiff_t>(i));
            }
    }
    for (const auto& sprite : sprites) sprite->removeFromParent();
    sprites.clear();
    draw();
    draw();
    EXPECT_EQ(Renderer::get().lastFrame().textures, 1);
    // At its fullest there are 485 sprites at once, out of 1250 made. They need more than one page
    // of 2048 x 2048 at four bytes a pixel, but have to stay below five, so freed room must be
    // used again.
    EXPECT_GT(highest, std::size_t{2048 * 2048 * 4});
    EXPECT_LT(highest, std::size_t{2048 * 2048 * 4} * 5);
}

// So a battle takes few batches, and leaves no page behind that is nearly empty.
TEST_F(Batching, WhatIsLoadedTogetherLiesTogether) {
    for (const char* name : {"home.png", "hero.png", "next.png", "foe.png"}) write(name, plain(300, 300, red));
    scene->add(Sprite::fromFile("home.png"));
    auto battle = Node::create();
    scene->add(battle);
    const auto addTogether = [&](const char* name) {
        // Lives until the end of the lambda, so just this load counts as belonging together. The
        // four files are loaded by turns, so their order alone wouldn't bring "hero.png" and
        // "foe.png" together.
        const TextureCache::Together together;
        battle->add(Sprite::fromFile(name));
    };
    addTogether("hero.png");
    scene->add(Sprite::fromFile("next.png"));
    addTogether("foe.png");
    draw();
    EXPECT_EQ(Renderer::get().lastFrame().textures, 2);
    battle->removeFromParent();
    // This reference would keep the node and its sprites alive, and `removeUnused` would find
    // their textures still in use.
    battle = nullptr;
    TextureCache::removeUnused();
    draw();
    draw();
    EXPECT_EQ(Renderer::get().lastFrame().textures, 1);
}

// Places never overlap, and all of the room comes back.
TEST(Shelves, HandOutEachPixelOnce) {
    Shelves shelves(256, 128);
    struct Taken {
        Shelves::Place place;
        int width, height;
    };
    std::vector<Taken> taken;
    std::vector<int> used(256 * 128);
    // Adds to or takes from the count of each pixel in a place. A pixel given out twice reaches 2
    // and fails; a failed ASSERT leaves just this lambda, not the test.
    const auto mark = [&](const Taken& one, int by) {
        for (int y = one.place.y; y < one.place.y + one.height; ++y)
            for (int x = one.place.x; x < one.place.x + one.width; ++x)
                ASSERT_LE(used.at(static_cast<std::size_t>(y * 256 + x)) += by, 1);
    };
    std::minstd_rand random(1);
    for (int i = 0; i < 5000; ++i) {
        if (random() % 2 && !taken.empty()) {
            // Swapping with the last one lets a random place go without shifting the others, so
            // places come back in no particular order.
            std::swap(taken[random() % taken.size()], taken.back());
            mark(taken.back(), -1);
            shelves.giveBack(taken.back().place, taken.back().width);
            taken.pop_back();
            continue;
        }
        const int width = 1 + static_cast<int>(random() % 60), height = 1 + static_cast<int>(random() % 60);
        // A full area gives no place, which is fine here: the loop goes on and later returns make
        // room.
        if (const auto place = shelves.take(width, height)) {
            taken.push_back({*place, width, height});
            mark(taken.back(), 1);
        }
    }
    for (const Taken& one : taken) shelves.giveBack(one.place, one.width);
    // The whole area fits in one piece only if the returned places have joined up again. Then not
    // even a single pixel may be left.
    EXPECT_TRUE(shelves.take(256, 128));
    EXPECT_FALSE(shelves.take(1, 1));
}

}  // namespace
