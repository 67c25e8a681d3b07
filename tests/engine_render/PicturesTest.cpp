/*
 * Shows sprites, nine slices, progress bars and borders, and compares chosen pixels with values
 * worked out by hand. Tests build a scene, call draw() and then read with at(), whose y counts
 * upwards. Sprites stand on their middle and colour layers on their lower left corner, and the
 * probed points follow from that. The quartered picture has another colour in each corner, so a
 * wrong turn or flip shows at once.
 */
#include "Screen.h"

namespace {

class Pictures : public ScreenTest {};

TEST_F(Pictures, StandsUprightAndTakesEachLook) {
    struct Case {
        const char* what;
        std::function<void(Sprite&)> change;
        Color4 upperLeft, upperRight, lowerLeft, lowerRight;
    };
    const Case cases[] = {
        {"as it is", [](Sprite&) {}, red, green, blue, white},
        {"flipped x", [](Sprite& s) { s.setFlipX(true); }, green, red, white, blue},
        {"flipped y", [](Sprite& s) { s.setFlipY(true); }, blue, white, red, green},
        {"mirrored by scale", [](Sprite& s) { s.setScale(-1, 1); }, green, red, white, blue},
        {"turned clockwise", [](Sprite& s) { s.setRotation(90); }, blue, red, white, green},
        {"half seen", [](Sprite& s) { s.setOpacity(128); }, {128, 0, 0}, {0, 128, 0}, {0, 0, 128}, {128, 128, 128}},
        {"tinted",
         [](Sprite& s) {
             // The tint multiplies channel by channel: white becomes (255, 128, 0), green (0, 128,
             // 0), and blue black.
             s.setColor({255, 128, 0});
         },
         red,
         {0, 128, 0},
         black,
         {255, 128, 0}},
        {"grey",
         [](Sprite& s) {
             // Grey is 0.299 red + 0.587 green + 0.114 blue, so full red gives 76, green 150 and
             // blue 29.
             s.setGrey(true);
             // Has no effect on a grey sprite: the expected values are not dimmed.
             s.setOpacity(9);
         },
         {76, 76, 76},
         {150, 150, 150},
         {29, 29, 29},
         white},
        {"hidden", [](Sprite& s) { s.setVisible(false); }, black, black, black, black},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        scene->removeAll();
        // 40 wide around (300, 200), so it spans 280 to 320, and probes 10 from the centre hit the
        // middle of each quarter.
        one.change(*show(quarters(40), {300, 200}));
        draw();
        EXPECT_PRED2([](Color4 a, Color4 b) { return near(a, b); }, at(290, 210), one.upperLeft);
        EXPECT_PRED2([](Color4 a, Color4 b) { return near(a, b); }, at(310, 210), one.upperRight);
        EXPECT_PRED2([](Color4 a, Color4 b) { return near(a, b); }, at(290, 190), one.lowerLeft);
        EXPECT_PRED2([](Color4 a, Color4 b) { return near(a, b); }, at(310, 190), one.lowerRight);
        EXPECT_EQ(at(279, 200), black);  // exactly as wide as its picture
        EXPECT_EQ(at(300, 221), black);
    }
}

TEST_F(Pictures, FadeWithTheirGroupWhenAddedLater) {
    auto group = Node::create(), within = Node::create();
    group->setFade(0.5f);
    within->setFade(0.5f);
    group->add(within);
    scene->add(group);
    show(plain(20, 20, white), {500, 100});
    // The groups are drawn once while empty, so the fade must reach children that join afterwards.
    draw();
    const auto join = [](Node& parent, Ref<Node> child, Vec2 position) {
        child->setPosition(position);
        parent.add(std::move(child));
    };
    const auto picture = [] { return Sprite::fromTexture(Texture::fromImage(plain(20, 20, white))); };
    const auto grey = picture(), faint = picture();
    grey->setGrey(true);
    faint->setOpacity(128);
    join(*group, picture(), {100, 100});
    join(*group, grey, {200, 100});
    join(*group, ColorLayer::create(white, {20, 20}), {300, 100});
    join(*within, faint, {400, 100});
    draw();
    // Half of 255 is 128, for the grey one too. In the inner group it is 128 * 0.5 * 0.5 = 32. The
    // layer is probed at 305 because it starts at 300, while sprites reach 10 to either side of
    // their place.
    for (const auto& [x, light] : {std::pair{100, 128}, {200, 128}, {305, 128}, {400, 32}, {500, 255}})
        EXPECT_NEAR(at(x, 105).r, light, 2) << x;
    EXPECT_EQ(faint->opacity(), 128);
}

TEST_F(Pictures, BlendsPremultipliedColours) {
    show(plain(100, 100, {100, 100, 100, 255}), {100, 100});
    // The colours already hold their alpha: 100 * (1 - 64 / 255) = 75 remains from below, and
    // green adds 64 to give 139.
    auto over = show(plain(20, 20, {0, 64, 0, 64}), {100, 100});
    draw();
    EXPECT_TRUE(near(at(100, 100), {75, 139, 75})) << testing::PrintToString(at(100, 100));
    over->setBlend(additive);
    draw();
    EXPECT_TRUE(near(at(100, 100), {100, 164, 100})) << testing::PrintToString(at(100, 100));
    // What can't be seen itself may still wipe away what lies below.
    over->setOpacity(0);
    draw();
    EXPECT_EQ(at(100, 100), (Color4{100, 100, 100, 255}));
    // The source replaces what was there, and at opacity 0 it is all zero. An unseen sprite may be
    // skipped only where its blend leaves the pixels alone.
    over->setBlend({Blend::one, Blend::zero});
    draw();
    EXPECT_EQ(at(100, 100), black);
}

TEST_F(Pictures, ShowsTurnedAndTrimmedFramesUpright) {
    // The upright picture of 20 x 10 (left half red, right half green) lies turned clockwise: red above green.
    Image sheet = plain(64, 64, clear);
    // On the sheet the frame takes up 10 x 20, though its size is given upright as 20 x 10.
    paint(sheet, 30, 5, 10, 10, red);
    paint(sheet, 30, 15, 10, 10, green);
    write("sheet.png", sheet);
    writeSheet("sheet.plist",
               "<key>lying</key><dict><key>frame</key><string>{{30,5},{20,10}}</string><key>rotated</key><true/>"
               "<key>offset</key><string>{10,-5}</string><key>sourceSize</key><string>{60,40}</string></dict>");
    FrameCache::addSheet("sheet.plist");
    const auto sprite = Sprite::fromFrameName("lying");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->contentSize(), (Size{60, 40}));
    // The full 60 x 40 is centred here, so the trimmed part is centred on (210, 195): red from 200
    // to 210, green from 210 to 220, in rows 190 to 200.
    sprite->setPosition(200, 200);
    scene->add(sprite);
    draw();
    // Middle of what is left: 10 to the right and 5 below the full picture's.
    EXPECT_EQ(at(205, 195), red);
    EXPECT_EQ(at(215, 195), green);
    EXPECT_EQ(at(201, 191), red);
    EXPECT_EQ(at(198, 195), black);
    EXPECT_EQ(at(205, 201), black);

    // The offset is mirrored too, which moves the centre to (190, 195).
    sprite->setFlipX(true);
    draw();
    EXPECT_EQ(at(195, 195), red);
    EXPECT_EQ(at(185, 195), green);
}

TEST_F(Pictures, LeavesOutClearBordersUnseen) {
    // The same picture twice; in one of them faint corners keep the borders.
    Image soft = plain(100, 80, clear);
    // Nested rectangles get brighter inwards in steps of 20, which gives soft edges. The first is
    // fully clear, so what can be seen is 48 x 28 of 100 x 80.
    for (int i = 0; i < 12; ++i) {
        const auto light = static_cast<std::uint8_t>(i * 20);
        paint(soft, 30 + i, 25 + i, 50 - 2 * i, 30 - 2 * i, {light, static_cast<std::uint8_t>(light / 2), 0, light});
    }
    const std::string frames =
        "<key>NAME1</key><dict><key>frame</key><string>{{0,0},{100,80}}</string></dict>"
        "<key>NAME2</key><dict><key>frame</key><string>{{0,0},{80,100}}</string>"
        "<key>rotated</key><true/></dict>";
    for (const char* name : {"cut", "full"}) {
        write(std::string(name) + ".png", soft);
        std::string named = frames;
        for (std::size_t at; (at = named.find("NAME")) != named.npos;) named.replace(at, 4, name);
        writeSheet(std::string(name) + ".plist", named, std::string(name) + ".png");
        FrameCache::addSheet(std::string(name) + ".plist");
        // Comes after the file is written, so only "full" gets the corners of alpha 1.
        for (const int x : {0, 99})
            for (const int y : {0, 79}) paint(soft, x, y, 1, 1, {0, 0, 0, 1});
    }
    for (const char* kind : {"1", "2"})
        for (const auto& [scale, angle, flip] :
             {std::tuple{1.0f, 0.0f, false}, {0.5f, 0.0f, true}, {2.3f, 25.0f, false}}) {
            SCOPED_TRACE(format("%s %g", kind, static_cast<double>(angle)));
            Image pictures[2];
            float painted[2];
            for (const int i : {0, 1}) {
                scene->removeAll();
                auto sprite = Sprite::fromFrameName(std::string(i ? "full" : "cut") + kind);
                ASSERT_TRUE(sprite);
                // Off whole pixels, so a cut that shifts the texture even slightly would change
                // the blending.
                sprite->setPosition(300.5f, 200.25f);
                sprite->setScale(scale);
                sprite->setRotation(angle);
                sprite->setFlipX(flip);
                scene->add(sprite);
                painted[i] = draw().painted;
                pictures[i] = picture;
            }
            int worst = 0;
            for (std::size_t i = 0; i < picture.pixels.size(); ++i)
                worst = std::max(worst, std::abs(pictures[0].pixels[i] - pictures[1].pixels[i]));
            // One step is allowed, for rounding and the faint corners.
            EXPECT_LE(worst, 1);
            // Less than half the area shows that the borders were left out and not just drawn
            // clear.
            EXPECT_LT(painted[0], painted[1] / 2);
        }

    // Some blending wipes away what lies below the clear part, too.
    scene->removeAll();
    scene->add(ColorLayer::create(white, {1136, 640}));
    auto wiping = Sprite::fromFrameName("cut1");
    // The source alone counts, so clear borders turn the white layer black and have to be drawn.
    // The points lie 2 or 3 inside the edges at 250, 350, 160 and 240.
    wiping->setBlend({Blend::one, Blend::zero});
    wiping->setPosition(300, 200);
    scene->add(wiping);
    draw();
    for (const auto& [x, y] : {std::pair{252, 200}, {347, 200}, {300, 162}, {300, 237}}) EXPECT_EQ(at(x, y), black);
    EXPECT_EQ(at(248, 200), white);
}

// Alone on the GPU or on a page with others, with clear borders or without, read at once or ahead.
TEST_F(Pictures, ShowsLargeOnesFromTopToBottom) {
    constexpr int side = 620;
    for (const auto& [width, inked] : {std::pair{1100, 1100}, {1100, 900}, {700, 500}}) {
        SCOPED_TRACE(inked);
        scene->removeAll();
        Image image = plain(width, side, clear);
        // Each row has its own green, repeating after 250, so a row missing or out of place shows.
        for (int y = 10; y < side - 10; ++y)
            paint(image, (width - inked) / 2, y, inked, 1, {0, static_cast<std::uint8_t>(y % 250), 90, 255});
        const std::string name = format("%d.png", inked);
        write(name, image);
        while (!TextureCache::decodeAhead(name)) {
            TextureCache::waitForDecoding();
            Stage::get().update(0);
        }
        scene->add(Sprite::fromFile(name));
        scene->children().back()->setPosition(568, 320);
        // The first round shows the picture decoded ahead; losing the context makes the second
        // bring it back.
        for (int i = 0; i < 2; ++i) {
            draw();
            // Row y counts from the top of the picture, which ends at 320 + 310 = 630, so row 10
            // is at 619.
            for (int y = 10; y < side - 10; ++y) EXPECT_EQ(at(568, 320 + side / 2 - 1 - y).g, y % 250) << y;
            Window::loseContext();
        }
    }
}

TEST_F(Pictures, KeepsTheBordersOfNineSlices) {
    Image frame = plain(30, 30, red);
    paint(frame, 10, 10, 10, 10, blue);
    // Without insets the red borders keep their 10 pixels. Stretched as a whole they would be 67
    // wide, and the point at 222 would be red.
    auto box = NineSlice::create(SpriteFrame::create(Texture::fromImage(frame)));
    box->setContentSize({200, 100});
    box->setPosition(300, 300);
    scene->add(box);
    draw();
    EXPECT_EQ(at(205, 300), red);
    EXPECT_EQ(at(222, 300), blue);
    EXPECT_EQ(at(378, 300), blue);
    EXPECT_EQ(at(395, 300), red);
    EXPECT_EQ(at(300, 331), blue);
    EXPECT_EQ(at(300, 343), red);
    EXPECT_EQ(at(300, 351), black);

    box->setInsets(NineSlice::Insets{10, 0, 10, 10});
    // The box now spans 295 to 305, so 306 must stay empty.
    box->setWidth(10);  // narrower than its borders: they share the room
    draw();
    EXPECT_EQ(at(296, 300), red);
    EXPECT_EQ(at(304, 300), red);
    EXPECT_EQ(at(306, 300), black);
}

TEST_F(Pictures, FillsProgressBars) {
    auto picture = Sprite::fromTexture(Texture::fromImage(quarters(100)));
    auto bar = ProgressBar::create(picture.get());
    bar->setPosition(150, 150);
    scene->add(bar);
    bar->setPercent(-5);
    EXPECT_EQ(bar->percent(), 0);
    draw();
    EXPECT_EQ(at(101, 120), black);
    // The bar starts at 100, so it is filled up to 125.5.
    bar->setPercent(25.5f);
    draw();
    EXPECT_EQ(at(124, 120), blue);
    EXPECT_EQ(at(124, 180), red);
    EXPECT_EQ(at(127, 120), black);
    bar->setPercent(300);
    EXPECT_EQ(bar->percent(), 100);
    draw();
    EXPECT_EQ(at(198, 120), white);

    // Only the height changes now, starting at the upper edge: 25 percent is 175 to 200.
    bar->setMidpoint({0, 1});
    bar->setChangeRate({0, 1});
    bar->setPercent(25);  // from the top down
    draw();
    EXPECT_EQ(at(110, 190), red);
    EXPECT_EQ(at(110, 170), black);
}

TEST_F(Pictures, ClipsWhatIsUprightAndWhatIsTurned) {
    struct Frame : Node {
        Rect clip;
        void visit(Renderer& renderer, const Transform& toWorld) override {
            renderer.pushClip(clip);
            Node::visit(renderer, toWorld);
            renderer.popClip();
        }
    };
    auto outer = make<Frame>(), inner = make<Frame>();
    outer->clip = {100, 100, 100, 100};
    inner->clip = {150, 50, 100, 100};  // leaves 150 to 200 and 100 to 150
    scene->add(outer);
    outer->add(inner);
    // Large enough to cover the clipped area at each angle, so black inside it would mean a wrong
    // cut.
    auto sprite = Sprite::fromTexture(Texture::fromImage(quarters(200)));
    sprite->setPosition(175, 125);
    inner->add(sprite);
    for (const float angle : {0.0f, 30.0f, 90.0f}) {
        SCOPED_TRACE(angle);
        sprite->setRotation(angle);
        const int batches = draw().batches;
        EXPECT_NE(at(152, 102), black);
        EXPECT_NE(at(197, 147), black);
        for (const auto& [x, y] : {std::pair(148, 125), {202, 125}, {175, 98}, {175, 152}}) EXPECT_EQ(at(x, y), black);
        // Cutting must not break up the batch, even for a turned sprite.
        EXPECT_EQ(batches, 1);
    }
    sprite->setRotation(0);
    draw();
    EXPECT_EQ(at(170, 130), red);  // the cut leaves each pixel in its place
    EXPECT_EQ(at(180, 130), green);
    EXPECT_EQ(at(170, 120), blue);
}

TEST_F(Pictures, FitsTheDesignIntoAnyWindow) {
    struct Case {
        int width, height;
        Rect shown;  // pixels
    };
    // Shapes from 4:3 to 1136:640 fill the window; others leave equal borders. 1000 x 400 is too
    // wide: 400 * 1136 / 640 = 710 leaves 145 on each side. 512 x 600 is too tall: 512 * 3 / 4 =
    // 384 leaves 108 above and below.
    for (const Case& one : {Case{1136, 640, {0, 0, 1136, 640}}, Case{800, 600, {0, 0, 800, 600}},
                            Case{1000, 400, {145, 0, 710, 400}}, Case{512, 600, {0, 108, 512, 384}}}) {
        SCOPED_TRACE(one.width);
        open(one.width, one.height);
        const Size window = Stage::get().windowSize();
        scene->add(ColorLayer::create(green, window));
        auto beyond = ColorLayer::create(red, {4000, 4000});  // nothing may reach the borders
        beyond->setPosition(window.width / 2, window.height / 2);
        scene->add(beyond);
        draw();
        // Red covers a quarter of the green. Painting both in full would give 1.25.
        EXPECT_NEAR(static_cast<double>(Renderer::get().lastFrame().painted), 1, 0.01);  // each pixel once
        const int left = static_cast<int>(one.shown.x), bottom = static_cast<int>(one.shown.y);
        const int right = static_cast<int>(one.shown.right()) - 1, top = static_cast<int>(one.shown.top()) - 1;
        EXPECT_EQ(at(left + 1, bottom + 1), green);
        EXPECT_EQ(at(right - 1, top - 1), red);
        // Without a border left is 0, and at() isn't called outside the screen.
        EXPECT_TRUE(left == 0 || at(left - 2, bottom + 9) == black);
        EXPECT_TRUE(left == 0 || at(right + 2, top - 9) == black);
        EXPECT_TRUE(bottom == 0 || at(left + 9, bottom - 2) == black);
        EXPECT_TRUE(bottom == 0 || at(right - 9, top + 2) == black);
    }
}

TEST_F(Pictures, HangsTheCurtainBesideTheDesignOnly) {
    Image cloth = plain(100, 200, red);
    paint(cloth, 50, 0, 50, 200, green);  // its inner half
    // At 400 high the cloth is 200 wide and hangs against the design: green from 45 to 145, red
    // before that, the rest cut off. The right side is its mirror image.
    Renderer::get().setCurtain(SpriteFrame::create(Texture::fromImage(cloth)));
    open(1000, 400);
    scene->add(ColorLayer::create(blue, Stage::get().windowSize()));
    for (int round = 0; round < 2; ++round) {
        SCOPED_TRACE(round);
        draw();
        for (const int y : {2, 397}) {
            for (const int x : {2, 997}) EXPECT_EQ(at(x, y), red);
            for (const int x : {60, 144, 855, 940}) EXPECT_EQ(at(x, y), green);
            for (const int x : {148, 851}) EXPECT_EQ(at(x, y), blue);
        }
        Window::loseContext();
    }
    // Here the borders lie above and below, where no curtain hangs.
    open(512, 600);
    draw();
    EXPECT_EQ(at(2, 2), black);
    // The renderer is shared with other tests, so the curtain has to come off again.
    Renderer::get().setCurtain(nullptr);
}

TEST_F(Pictures, SharpensEnlargedPixelsWhenAsked) {
    Image two = plain(2, 1, black);
    paint(two, 0, 0, 1, 1, white);
    auto sprite = show(two, {300, 300});
    // Spans 200 to 400. Smoothing blends between the pixel centres at 250 and 350, so 290 is
    // already grey.
    sprite->setScale(100);
    draw();
    EXPECT_FALSE(near(at(290, 300), white, 20));
    sprite->texture()->setNearest(true);
    draw();
    EXPECT_EQ(at(297, 300), white);
    EXPECT_EQ(at(303, 300), black);
}

}  // namespace
