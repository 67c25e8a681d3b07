#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/MainQueue.h"
#include "engine/base/Settings.h"
#include "engine/platform/ChannelSdk.h"
#include "engine/platform/Java.h"
#include "engine/platform/JavaVm.h"
#include "engine/platform/Sound.h"
#include "engine/scene/Stage.h"

using namespace engine;

namespace {

TEST(Java, TextsSurviveUtf16) {
    EXPECT_EQ(java::toUtf16("aé上😀"), u"aé上😀");
    EXPECT_EQ(java::toUtf8(u"aé上😀"), "aé上😀");
    // Three bytes of a character that needs four: each becomes a replacement character of its own.
    // Below, a half of a surrogate pair without its partner becomes one as well, and the letter
    // between them survives.
    EXPECT_EQ(java::toUtf16("\xF0\x9F\x98"), u"\xFFFD\xFFFD\xFFFD");
    const char16_t halves[] = {0xDE00, u'a', 0xD83D};
    // The literal is split because a hex escape takes in every hex digit that follows, and `a` is
    // one.
    EXPECT_EQ(java::toUtf8({halves, 3}),
              "\xEF\xBF\xBD"
              "a"
              "\xEF\xBF\xBD");
}

TEST(Java, StandInsAnswerOnADesktop) {
    const auto mac = [] { return java::call("JniTool", "getLocalMacAddress", "()Ljava/lang/String;").value(); };
    EXPECT_FALSE(mac().empty());
    // An overlong value is cut to 99 characters, and an empty one counts as not set.
    Setup::override("macAddress", std::string(200, '7'));
    EXPECT_EQ(mac(), std::string(99, '7'));
    Setup::override("macAddress", "");
    EXPECT_FALSE(mac().empty());

    const auto push = [](const std::string& text, int seconds, int tag) {
        java::call("GameActivity", "pushMessage", "(Ljava/lang/String;II)V", {text, seconds, tag});
    };
    std::vector<std::string> lines;
    setLogHook([&](const std::string& line) { lines.push_back(line); });
    // With the clock held at 1000, a delay of 600 is due at 1600. At 1599 nothing may be told, one
    // second later exactly one notification is. Its `%s` has to come out as written, not be taken
    // for a format.
    Clock::hold(1000);
    push("免费 %s", 600, 5);
    push("later", 900, 6);
    ASSERT_EQ(java::notifications().size(), 2u);
    EXPECT_EQ(java::notifications()[0].tag, 5);
    EXPECT_EQ(java::notifications()[0].due, 1600);
    Clock::advance(599);
    runMainThreadWork();
    EXPECT_TRUE(lines.empty());
    Clock::advance(1);
    runMainThreadWork();
    EXPECT_EQ(lines, std::vector<std::string>{"Notification 5: 免费 %s"});
    EXPECT_EQ(java::notifications().size(), 1u);
    // Takes back the one still waiting, "later", which was due at 1900.
    java::call("pellan", "removeNotification", "()V");
    EXPECT_TRUE(java::notifications().empty());
    Clock::release();
    setLogHook(nullptr);

    java::call("GameActivity", "openWebView", "(FFF)V", {10.0f, 20.0f, 0.5f});
    ASSERT_TRUE(java::webView());
    EXPECT_EQ(java::webView()->y, 20);
    java::call("GameActivity", "removeWebView", "()V");
    EXPECT_FALSE(java::webView());

    EXPECT_FALSE(java::call("GameActivity", "missing", "()V"));
    java::standIn("GameActivity", "missing", "()V", [](const auto&) { return "now here"; });
    EXPECT_EQ(java::call("GameActivity", "missing", "()V"), "now here");
}

TEST(Java, ExportsRunInTheNextFrame) {
    std::string heard;
    java::on("paySuccess", [&](const java::Fields& fields) { heard = fields.at("markMsg"); });
    java::receive("paySuccess", {{"markMsg", "m1"}});
    java::receive("closeLoading");  // nobody registered it
    EXPECT_EQ(heard, "");
    runMainThreadWork();
    EXPECT_EQ(heard, "m1");
    // The handler holds a reference to `heard`, which dies with this test.
    java::on("paySuccess", nullptr);
}

// One type hears users, payments and exits, so a single string keeps the order among them. The
// destructor writes too, which shows when the last owner lets go; `heard` must outlive each
// listener.
struct Listener : XMUserListener, PayCallBack, ExitCallBack {
    explicit Listener(std::string& heard) : heard(heard) {}
    ~Listener() override { heard += "gone;"; }
    void onLoginSuccess(const XMUser& user, const std::string&) override {
        heard += "in " + user.getToken() + " " + user.getUserId() + " " + user.getProductCode() + ";";
    }
    void onLoginFailed(const std::string& reason, const std::string&) override { heard += "not in " + reason + ";"; }
    void onLogout(const std::string& extra) override { heard += "out " + extra + ";"; }
    void onPaySuccess(const std::string& text) override { heard += "paid " + text + ";"; }
    void onPayFail(const std::string& text) override { heard += "not paid " + text + ";"; }
    void onGameExit() override { heard += "exit;"; }
    void onNo3rd() override { heard += "no dialog;"; }
    std::string& heard;
};

TEST(ChannelSdk, AnswersLaterAndHoldsWhoWaits) {
    std::string heard;
    // Runs what is queued and empties `heard`, so each check sees just what came since the one
    // before.
    const auto next = [&] {
        runMainThreadWork();
        return std::exchange(heard, "");
    };
    GameProxy::clearCalls();
    Setup::override("channelToken", "t");
    Setup::override("channelUser", "42");
    Setup::override("channelProduct", "p");
    GameProxy::SetUserListener(std::make_shared<Listener>(heard));
    GameProxy::Login("login");
    EXPECT_EQ(heard, "");
    EXPECT_EQ(next(), "in t 42 p;");
    GameProxy::Logout("logout");
    EXPECT_EQ(next(), "out logout;");
    // The test keeps no pointer of its own. That "gone;" comes after the answer shows that the
    // listener was held until then and released right after.
    GameProxy::Exit(std::make_shared<Listener>(heard));
    EXPECT_EQ(next(), "no dialog;gone;");

    // From here questions stay open until `answer` names a callback. The second answer to the same
    // payment finds nobody waiting and leaves no trace in the text.
    GameProxy::answerByHand(true);
    GameProxy::Login("login");
    GameProxy::Pay(600, "a", 1, "m1", "", std::make_shared<Listener>(heard));
    GameProxy::Exit(std::make_shared<Listener>(heard));
    EXPECT_EQ(next(), "");
    GameProxy::answer("onLoginFailed", {"busy"});
    GameProxy::answer("onPayFail", {"no money"});
    GameProxy::answer("onPaySuccess", {"twice"});  // answered already
    GameProxy::answer("onGameExit");
    EXPECT_EQ(next(), "not in busy;not paid no money;gone;exit;gone;");
    GameProxy::answerByHand(false);
    // Releases the listener while `heard` still exists. The login after it has nobody to tell and
    // must pass quietly.
    GameProxy::SetUserListener(nullptr);
    EXPECT_EQ(next(), "gone;");
    GameProxy::Login("login");
    EXPECT_EQ(next(), "");
}

// Builds a silent WAV file: one channel, 16 bits, 44100 samples a second. The integer division
// gives 44 samples a millisecond, so 60 milliseconds make 5280 bytes of sound. `number` copies a
// value's lowest bytes first, which is the order WAV wants, and holds on little-endian machines.
std::string wave(int milliseconds) {
    const int bytes = 44100 / 1000 * milliseconds * 2;
    const auto number = [](std::uint32_t value, int size) {
        return std::string(reinterpret_cast<const char*>(&value), std::size_t(size));
    };
    return "RIFF" + number(std::uint32_t(36 + bytes), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) + number(1, 2) +
           number(44100, 4) + number(88200, 4) + number(2, 2) + number(16, 2) + "data" +
           number(std::uint32_t(bytes), 4) + std::string(std::size_t(bytes), '\0');
}

TEST(Sound, PlaysOnePieceAndStaysSilentOnTheRest) {
    // Has to be set before SDL opens its audio, as the driver is chosen then.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const auto search = Files::searchFolders();
    Files::setSearchFolders({Files::writableFolder()});
    ASSERT_TRUE(Files::write("a.wav", wave(60)) && Files::write("b.wav", wave(5000)) && Files::write("c.wav", "junk"));
    std::vector<std::string> lines;
    setLogHook([&](const std::string& line) { lines.push_back(line); });

    Sound::setMusicVolume(0.2f);
    Sound::preloadMusic("a.wav");
    EXPECT_FALSE(Sound::isMusicPlaying());
    Sound::playMusic("a.wav", false);
    EXPECT_TRUE(Sound::isMusicPlaying());
    // Waits for at most two seconds, as the sound plays in real time and its end can't be stepped
    // to.
    for (int i = 0; i < 200 && Sound::isMusicPlaying(); ++i) usleep(10000);
    EXPECT_FALSE(Sound::isMusicPlaying());  // played once

    Sound::playMusic("a.wav");
    // Five times the length of the piece, so it can still be playing only by starting over.
    usleep(300000);
    EXPECT_TRUE(Sound::isMusicPlaying());  // loops
    Sound::pauseMusic();
    EXPECT_FALSE(Sound::isMusicPlaying());
    Sound::resumeMusic();
    EXPECT_TRUE(Sound::isMusicPlaying());
    Sound::playMusic("b.wav");
    EXPECT_TRUE(Sound::isMusicPlaying());
    EXPECT_FLOAT_EQ(Sound::musicVolume(), 0.2f);

    for (int i = 0; i < 50; ++i) {
        Stage::get().beginFrame();
        // Three starts of one file within a frame count as one, and no more than 32 sound at once.
        // The file lasts five seconds, so that none should end while the loop counts.
        for (int k = 0; k < 3; ++k) Sound::playEffect("b.wav", i % 2);
        EXPECT_EQ(Sound::effectsPlaying(), std::min(i + 1, 32));
    }
    Sound::stopEffects();
    EXPECT_TRUE(lines.empty());
    // The second round repeats the same failures and must add no lines to the log.
    for (int i = 0; i < 2; ++i) {
        for (const char* silent : {"", "missing.mp3", "c.wav"}) {
            Sound::preloadEffect(silent);
            Sound::playEffect(silent);
            Sound::playMusic(silent);
            EXPECT_FALSE(Sound::isMusicPlaying());
        }
    }
    EXPECT_EQ(lines.size(), 2u);  // one for each name
    EXPECT_EQ(Sound::lastEffect(), "c.wav");
    setLogHook(nullptr);
    Sound::stopMusic();
    Files::setSearchFolders(search);
}

}  // namespace
