/*
 * Writes small pictures and sheets to disk and checks what the texture and frame caches load,
 * keep, drop and read again. Both caches are reached through static calls, so each step works on
 * what the steps before it have left there, and their order matters. Sprites, frames and held
 * sheets keep a texture through removeUnused(). Decoding ahead goes in steps: decodeAhead() asks,
 * waitForDecoding() waits, and the stage's next update takes over the results.
 */
#include "Screen.h"
#include "engine/base/WholeFile.h"

namespace {

// None of this needs a window.
class Caches : public FilesTest {
protected:
    // Two good frames halve the 64 x 32 picture. "outside" would end at 60 + 32 = 92, past the
    // width of 64, and "nonsense" is no dictionary: both must drop out without costing the good
    // ones.
    void writeSheet() {
        write("sheet.png", plain(64, 32, red));
        FilesTest::writeSheet("sheet.plist",
                              "<key>b2</key><dict><key>frame</key><string>{{0,0},{32,32}}</string></dict>"
                              "<key>b10</key><dict><key>frame</key><string>{{32,0},{32,32}}</string></dict>"
                              "<key>outside</key><dict><key>frame</key><string>{{60,0},{32,32}}</string></dict>"
                              "<key>nonsense</key><integer>4</integer>");
    }
};

TEST_F(Caches, MissingPicturesGiveNoneAndOneLineEach) {
    // The PNG signature is whole, so the failure comes from what follows it.
    write("broken.png", "\x89PNG\r\n\x1a\nand no more");
    for (const char* name : {"gone.png", "broken.png"}) {
        // Six failures for each name, but only one line.
        for (int i = 0; i < 3; ++i) {
            EXPECT_FALSE(TextureCache::load(name));
            EXPECT_FALSE(Sprite::fromFile(name));
        }
        EXPECT_EQ(linesWith(name), 1) << name;
    }
    // The decoder would show a printer's colours as a negative.
    write("printed.jpg", readWhole(SOURCE_DIR "/tests/fuzz/corpus/image/cmyk.jpg"));
    EXPECT_FALSE(TextureCache::load("printed.jpg"));
    EXPECT_EQ(linesWith("CMYK"), 1);
    write("broken.plist", "<plist><dict>");
    for (int i = 0; i < 3; ++i) {
        EXPECT_FALSE(Sprite::fromFrameName("nobody"));
        FrameCache::addSheet("gone.plist");
        FrameCache::addSheet("broken.plist");
    }
    EXPECT_EQ(linesWith("broken.plist"), 1);
    EXPECT_EQ(linesWith("nobody"), 1);
    EXPECT_EQ(linesWith("gone.plist"), 1);

    write("gone.png", plain(4, 4, red));  // names are tried again: packages bring files
    EXPECT_TRUE(Sprite::fromFile("gone.png"));
}

TEST_F(Caches, SpritesKeepTheirPictureAndPlace) {
    writeSheet();
    write("other.png", plain(10, 20, red));
    FrameCache::addSheet("sheet.plist");
    auto sprite = Sprite::fromFrameName("b2");
    sprite->setPosition(5, 6);
    sprite->setScale(2);
    sprite->setBlend(additive);
    // Four changes that can't work, from here to initWithFile(), must leave the frame b2 in place.
    sprite->setFrame(nullptr);
    sprite->setFrameName("nobody");
    sprite->setTexture(nullptr);
    EXPECT_FALSE(sprite->initWithFile("nothing.png"));
    EXPECT_EQ(sprite->frame(), FrameCache::find("b2"));

    EXPECT_TRUE(sprite->initWithFile("other.png"));
    EXPECT_EQ(sprite->contentSize(), (Size{10, 20}));
    EXPECT_EQ(sprite->position(), (Vec2{5, 6}));
    EXPECT_EQ(sprite->scaleX(), 2);
    EXPECT_EQ(sprite->blend(), additive);
    sprite->setTextureRect({1, 1, 4, 5});
    EXPECT_EQ(sprite->contentSize(), (Size{4, 5}));
}

TEST_F(Caches, SheetsComeGoAndComeBack) {
    writeSheet();
    // Sorted as text, so b10 comes before b2.
    EXPECT_EQ(FrameCache::namesOf("sheet.plist"), (std::vector<std::string>{"b10", "b2"}));
    EXPECT_EQ(linesWith("outside"), 1);
    const auto frame = FrameCache::find("b2");
    ASSERT_TRUE(frame);
    FrameCache::addSheet("sheet.plist");
    EXPECT_EQ(FrameCache::find("b2"), frame);

    // A closing screen takes away what its successor still asks for.
    FrameCache::removeSheet("sheet.plist");
    EXPECT_TRUE(frame->texture);
    // Finding it reads the sheet again. The old frame is still held here, so the new one can't
    // have its address, and comparing the two tells them apart.
    const auto again = FrameCache::find("b2");
    ASSERT_TRUE(again);
    EXPECT_FALSE(again == frame);
    EXPECT_TRUE(FrameCache::find("b10"));
    FrameCache::removeFrame("b10");
    EXPECT_TRUE(FrameCache::find("b10"));

    FrameCache::removeSheet("sheet.plist");
    write("blue.png", plain(64, 32, blue));
    // The second name replaces the picture the sheet would use. It needs the removal before, since
    // adding a sheet that is already there leaves its frames as they are.
    FrameCache::addSheet("sheet.plist", "blue.png");
    EXPECT_EQ(FrameCache::find("b2")->texture, TextureCache::load("blue.png"));
}

// Another thread's pictures show where the files have gone since.
TEST_F(Caches, PicturesAreDecodedAhead) {
    writeSheet();
    write("plain.png", plain(10, 20, red));
    // False means not ready yet. A file that can't be read must count as ready once it was tried,
    // or the loop would never end for gone.png.
    const auto decode = [](const std::string& file) {
        while (!TextureCache::decodeAhead(file)) {
            TextureCache::waitForDecoding();
            Stage::get().update(0);
        }
    };
    const auto remove = [this](const std::string& file) {
        std::filesystem::remove(folder + file);
        Files::forgetPaths();
    };
    decode("sheet.plist");
    remove("sheet.png");
    // With sheet.png deleted, b2 can only come from pixels decoded before.
    const auto sheet = FrameCache::holdSheet("sheet.plist");
    EXPECT_TRUE(FrameCache::find("b2"));
    EXPECT_TRUE(TextureCache::decodeAhead("sheet.plist"));

    // Who leaves the screen that wanted it needs none of it: neither what is there nor what is still to come.
    decode("plain.png");
    TextureCache::removeUnused();
    EXPECT_FALSE(TextureCache::decodeAhead("plain.png"));
    // This time the decoding has only been asked for. Its result must not turn up after the
    // update.
    TextureCache::removeUnused();
    TextureCache::waitForDecoding();
    Stage::get().update(0);
    EXPECT_FALSE(TextureCache::decodeAhead("plain.png"));

    // An update brings another picture of the same name.
    decode("plain.png");
    write("plain.png", plain(20, 10, red));
    // The 10 x 20 pixels decoded from the old file have to go, or load() could hand them out.
    TextureCache::clear();
    EXPECT_EQ(TextureCache::load("plain.png")->size(), (Size{20, 10}));
    TextureCache::clear();

    // Who can't wait has it at once.
    write("plain.png", plain(10, 20, red));
    // Asks and then loads with no update between: load() mustn't depend on one.
    EXPECT_FALSE(TextureCache::decodeAhead("plain.png"));
    EXPECT_EQ(TextureCache::load("plain.png")->size(), (Size{10, 20}));
    EXPECT_TRUE(TextureCache::decodeAhead("plain.png"));
    decode("gone.png");
    EXPECT_FALSE(TextureCache::load("gone.png"));
}

TEST_F(Caches, ManyPicturesAreDecodedAtATimeButAFrameTakesFew) {
    std::vector<std::string> files{"gone.png"};  // holds up nobody
    for (int i = 0; i < 9; ++i) write(files.emplace_back(format("%d.png", i)), plain(600, 500, red));
    // Counting asks for each picture as well, so the first call starts the decoding.
    const auto ready = [&] { return std::count_if(files.begin(), files.end(), TextureCache::decodeAhead); };
    const auto frame = [] {
        TextureCache::waitForDecoding();
        Stage::get().update(0);
    };
    EXPECT_EQ(ready(), 0);
    frame();
    EXPECT_GT(ready(), 1);
    // What nobody fetches makes room for the others.
    for (const std::string& file : files)
        while (!TextureCache::decodeAhead(file)) frame();

    ASSERT_TRUE(TextureCache::decodeAhead("7.png") && TextureCache::decodeAhead("8.png"));
    // Fetching 7.png uses up what one frame may take, so 8.png has to wait for the next update
    // though it was ready a moment ago.
    TextureCache::load("7.png");
    EXPECT_FALSE(TextureCache::decodeAhead("8.png"));
    frame();
    EXPECT_TRUE(TextureCache::decodeAhead("8.png"));
}

// Whoever asks for one picture of a sheet doesn't keep the others.
TEST_F(Caches, OnlySheetsThatSomebodyWantsStay) {
    writeSheet();
    // Cleans up before it looks, so a texture is left only if something holds it.
    const auto isThere = [] {
        TextureCache::removeUnused();
        return TextureCache::count() > 0;
    };
    for (const auto& ask : std::initializer_list<std::function<void()>>{
             [] { FrameCache::namesOf("sheet.plist"); }, [] { FrameCache::framesOf("sheet.plist"); },
             [] { FrameCache::find("b2"); }, [] { FrameCache::holdSheet("sheet.plist"); }}) {
        // The results are dropped at once, so the texture is loaded but goes with the next
        // clean-up.
        ask();
        EXPECT_EQ(TextureCache::count(), 1);
        EXPECT_FALSE(isThere());
    }
    auto held = FrameCache::holdSheet("sheet.plist");
    EXPECT_TRUE(isThere());
    held = nullptr;
    EXPECT_FALSE(isThere());
    auto shown = FrameCache::find("b2");
    EXPECT_TRUE(isThere());
    shown = nullptr;
    // Unlike the four ways above, this keeps the sheet without anybody holding it.
    FrameCache::addSheet("sheet.plist");
    EXPECT_TRUE(isThere());
}

// An update has brought another one, while a screen still holds the old.
TEST_F(Caches, AForgottenSheetIsReadAnewForWhoeverHoldsItNext) {
    writeSheet();
    // Still held further down: were it shared with the next holder, the frame "new" wouldn't be
    // found.
    const auto old = FrameCache::holdSheet("sheet.plist");
    FilesTest::writeSheet("sheet.plist", "<key>new</key><dict><key>frame</key><string>{{0,0},{32,32}}</string></dict>");
    FrameCache::forgetSheets();
    const auto next = FrameCache::holdSheet("sheet.plist");
    EXPECT_TRUE(FrameCache::find("new"));
}

TEST_F(Caches, DropsOnlyUnusedTextures) {
    writeSheet();
    write("shown.png", plain(8, 8, red));
    write("idle.png", plain(8, 8, red));
    TextureCache::removeUnused();
    const std::size_t before = TextureCache::count();
    FrameCache::addSheet("sheet.plist");
    const auto sprite = Sprite::fromFile("shown.png");
    TextureCache::load("idle.png");
    // These are sheet.png, shown.png and idle.png. Nobody holds idle.png, so it goes first;
    // sheet.png follows once its sheet is removed.
    EXPECT_EQ(TextureCache::count(), before + 3);
    TextureCache::removeUnused();
    EXPECT_EQ(TextureCache::count(), before + 2);
    FrameCache::removeSheet("sheet.plist");
    TextureCache::removeUnused();
    EXPECT_EQ(TextureCache::count(), before + 1);
    // Takes even a texture in use out of the cache; the sprite keeps its own hold on it.
    TextureCache::remove("shown.png");
    EXPECT_EQ(TextureCache::count(), before);
    EXPECT_EQ(sprite->texture()->size(), (Size{8, 8}));
}

}  // namespace
