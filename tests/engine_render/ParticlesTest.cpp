/*
 * Builds emitters from property lists, moves time on in fixed steps and checks how many particles
 * live and where their pixels show. A limit of one with a long life leaves a single particle that
 * can be followed across the screen. Emitters join the scene as they are made, since they stand
 * still off the stage.
 */
#include "Screen.h"

namespace {

class ParticlesTest : public ScreenTest {
protected:
    Ref<Particles> emitter(const std::string& keys) {
        write("fire.plist", "<plist><dict>" + keys + "</dict></plist>");
        auto made = Particles::create("fire.plist");
        // Null for a file that can't be used, so the caller has to check.
        if (made) scene->add(made);
        return made;
    }
    static std::string real(const std::string& key, double value) {
        // std::to_string writes no exponent: 1e30 becomes a long row of digits.
        return "<key>" + key + "</key><real>" + std::to_string(value) + "</real>";
    }
    static void run(float seconds) {
        // The margin of 0.001 keeps a rounding error in the remainder from adding a step.
        for (float left = seconds; left > 0.001f; left -= 0.05f) Window::step(0.05f);
    }
};

TEST_F(ParticlesTest, AreBornLiveAndEnd) {
    auto fire = emitter(real("rate", 100) + real("limit", 30) + real("life", 0.5) + real("duration", 1));
    ASSERT_TRUE(fire);
    fire->setVisible(false);  // flies on
    run(0.2f);
    // 100 a second for 0.2 s. At 0.5 s it would be 50, but the limit holds them at 30.
    EXPECT_NEAR(static_cast<double>(fire->liveCount()), 20, 6);
    run(0.3f);
    EXPECT_EQ(fire->liveCount(), 30u);
    run(0.4f);
    fire->removeFromParent(false);
    const std::size_t left = fire->liveCount();
    run(2);
    EXPECT_EQ(fire->liveCount(), left);  // waits off the stage
    scene->add(fire);
    // About 0.1 s of the duration is left, then 0.5 s of life, so 2 s outlast them all.
    run(2);
    EXPECT_EQ(fire->liveCount(), 0u);
}

TEST_F(ParticlesTest, FlyWhereTheyAreSent) {
    const std::string one = real("rate", 20) + real("limit", 1) + real("life", 60) + real("speed", 100) +
                            "<key>endColor</key><string>255,255,255,255</string>" + real("startSize", 20);
    struct Case {
        float angle;
        Vec2 way;
    };
    // 0 degrees points left, 90 up and 180 right.
    for (const Case& way : {Case{0, {-100, 0}}, Case{90, {0, 100}}, Case{180, {100, 0}}}) {
        auto fire = emitter(one);
        fire->setPosition(500, 300);
        fire->setSource({20, 0});
        fire->setAngle(way.angle);
        // At 20 a second the particle is born after 0.05 s, then flies for 1 s at speed 100 and
        // ends 100 away from the source at 520.
        run(1.05f);
        draw();
        EXPECT_GT(at(static_cast<int>(520 + way.way.x), static_cast<int>(300 + way.way.y)).r, 100) << way.angle;
        EXPECT_EQ(at(520, 300), black);
        fire->removeFromParent();
    }
}

TEST_F(ParticlesTest, StayBehindOrComeAlong) {
    const std::string still = real("rate", 20) + real("limit", 1) + real("life", 60) + real("speed", 0) +
                              "<key>endColor</key><string>255,255,255,255</string>";
    for (const auto mode : {Particles::Mode::free, Particles::Mode::grouped}) {
        auto parent = Node::create();
        scene->add(parent);
        auto fire = emitter(still);
        fire->setMode(mode);
        // emitter() has already added it to the scene; this moves it under the parent.
        parent->add(fire);
        parent->setPosition(200, 200);
        run(0.2f);
        parent->setPosition(400, 200);
        draw();
        const bool free = mode == Particles::Mode::free;
        EXPECT_EQ(at(200, 200).r > 100, free);
        EXPECT_EQ(at(400, 200).r > 100, !free);
        parent->removeFromParent();
    }
}

TEST_F(ParticlesTest, BadFilesDoNoHarm) {
    EXPECT_FALSE(Particles::create("missing.plist"));
    // Well-formed, but the root holds no dictionary.
    write("fire.plist", "<plist><array/></plist>");
    EXPECT_FALSE(Particles::create("fire.plist"));
    auto wild = emitter(real("rate", 1e30) + real("limit", -5) + real("life", -1) + real("startSize", 1e30) +
                        "<key>texture</key><string>nothing.png</string><key>speed</key><string>fast</string>"
                        "<key>startColor</key><string>,,x</string>");
    ASSERT_TRUE(wild);
    run(0.5f);
    // Taken as unsigned, a limit of -5 would be huge.
    EXPECT_LE(wild->liveCount(), 1u);
}

}  // namespace
