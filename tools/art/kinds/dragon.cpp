// The dragon soul in its ten stages: from a small snake in a pearl of light to the first of all dragons.
#include <algorithm>
#include <cmath>

#include "../lib/emblem.h"
#include "../lib/kind.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

void drawDragonSoul(Canvas& c, const Args& a) {
    const int stage = std::clamp(a.integer("stage", 1), 1, 10);
    static constexpr Color kScales[] = {rgb(0x9cc97c), rgb(0x4fa8a0), rgb(0x3f9a5a), rgb(0x9a6a42), rgb(0xc9a24a),
                                        rgb(0x4a7ac0), rgb(0xe6902c), rgb(0x2f8f98), rgb(0xd0402a), rgb(0xf0b82c)};
    const Color scales = kScales[stage - 1], belly = scales.mix(rgb(0xfff4d0), 0.72);
    const double w = c.width(), thick = 0.05 + stage * 0.0058, waves = 0.9 + stage * 0.085,
                 reach = 0.34 + stage * 0.032;
    glow(c, w / 2, w / 2, w * 0.5, scales.lighter(0.35), 0.35 + 0.05 * stage);
    Pen p(c, w / 2, w / 2, w * 0.46, 0.03);
    if (stage >= 7) {
        for (const auto& [x, y, size] :
             {std::tuple{-0.62, 0.62, 0.62}, {0.6, 0.8, 0.56}, {0.66, 0.02, 0.4}, {-0.7, -0.12, 0.4}}) {
            p.c.cloud(x, y, size);
            p.paint(rgb(0xf6f0e0), 0.2);
        }
    }
    // From the tail at the foot the body sways upwards to the neck.
    const auto at = [&](double t) {
        return Spot{
            reach * (0.5 + 0.75 * (1 - t) * t * 2 + 0.25 * t) * 1.25 * std::sin((t - 1) * waves * 2 * kPi) - 0.1 * t,
            0.86 - 1.28 * t, false};
    };
    const auto widthAt = [&](double t) {
        return thick * (0.25 + 1.15 * std::sin(std::min(1.0, t * 1.15 + 0.04) * kPi * 0.62));
    };
    constexpr int kParts = 90;
    const auto turnAt = [&](double t) {
        const Spot from = at(t - 0.01), to = at(t + 0.01);
        return std::atan2(to.y - from.y, to.x - from.x) * 180 / kPi;
    };
    if (stage >= 2) {
        for (int i = 4; i < kParts; i += 4) {  // the comb along the back
            const double t = i / static_cast<double>(kParts), width = widthAt(t);
            p.at(at(t).x, at(t).y, 1, turnAt(t), [&] {
                p.poly({{-0.045, -width * 0.8}, {-0.03, -width * 1.95}, {0.05, -width * 0.8}})
                    .paint(stage >= 5 ? kCinnabar : kGold);
            });
        }
    }
    if (stage >= 3) {
        for (const double t : {0.34, 0.68}) {
            p.at(at(t).x, at(t).y, 0.8 + stage * 0.05, t < 0.5 ? 20 : 160, [&] {
                p.curve({{0, 0}, {0.12, 0.1}, {0.26, 0.06}}, false).line(scales, 0.07);
                for (const double d : {-0.09, -0.01, 0.07})
                    p.poly({{0.25, 0.06}, {0.35, 0.05 + d}}, false).line(kGold, 0.03);
            });
        }
    }
    for (const bool edge : {true, false}) {
        for (int i = 0; i < kParts; ++i) {
            const double t = i / static_cast<double>(kParts);
            p.poly({at(t), at(t + 1.0 / kParts)}, false)
                .thin(edge ? p.inkColor : scales, widthAt(t) * 2 + (edge ? 0.05 : 0));
        }
    }
    for (int i = 2; i < kParts; i += 2) {  // belly plates and scales
        const double t = i / static_cast<double>(kParts), width = widthAt(t);
        p.at(at(t).x, at(t).y, 1, turnAt(t), [&] {
            p.oval(0, width * 0.62, 0.019, width * 0.34).flat(belly);
            p.curve({{0.012, -width * 0.75}, {-0.014, -width * 0.3}, {0.012, width * 0.14}}, false)
                .thin(scales.darker(0.45), 0.011);
        });
    }
    p.at(at(0).x, at(0).y, 1, turnAt(0.01) - 90, [&] {  // the tuft of the tail
        p.curve({{-0.05, 0.03, true},
                 {-0.13, -0.08},
                 {-0.08, -0.22, true},
                 {-0.02, -0.14},
                 {0.03, -0.27, true},
                 {0.06, -0.14},
                 {0.13, -0.19, true},
                 {0.05, 0.03, true}})
            .paint(stage >= 5 ? kCinnabar : scales);
    });
    // The head looks to the right whatever the body does; it gains whiskers, horns and a mane.
    p.at(at(1).x + 0.04, at(1).y - 0.06, 0.19 + stage * 0.013, 0, [&] {
        if (stage >= 5) {
            for (const int i : {4, 3, 2, 1, 0})
                p.at(-0.3, 0, 1, -70 - i * 36, [&] {
                    p.curve({{-0.24, 0, true}, {-0.1, -0.8}, {0.34, -1.25, true}, {0.3, -0.5}, {0.26, 0, true}})
                        .paint(i % 2 ? kCinnabar : rgb(0xf0862a));
                });
        }
        if (stage >= 4) {
            for (const double x : {0.0, -0.32}) {
                p.curve({{x, -0.4}, {x - 0.3, -1}, {x - 0.2, -1.5}}, false).line(kGold, 0.15);
                if (stage >= 6) p.curve({{x - 0.28, -1}, {x - 0.64, -1.24}}, false).line(kGold, 0.12);
            }
        }
        p.curve({{-0.62, -0.4},
                 {-0.1, -0.66},
                 {0.4, -0.42},
                 {1.06, -0.34},
                 {1.24, -0.02},
                 {0.9, 0.14, true},
                 {0.44, 0.1},
                 {0.3, 0.18, true},
                 {0.86, 0.34},
                 {0.7, 0.6},
                 {0.1, 0.6},
                 {-0.6, 0.42}})
            .paint(scales);
        if (stage >= 3) {
            for (const double x : {0.62, 0.92})
                p.poly({{x, 0.1}, {x + 0.06, 0.3}, {x + 0.13, 0.1}}).flat(rgb(0xfffbe8));
        }
        p.circle(1.06, -0.2, 0.06).flat(p.inkColor);
        p.curve({{0.02, -0.46}, {0.24, -0.5}, {0.46, -0.34}}, false).line(stage >= 4 ? kGold : scales.darker(0.3), 0.1);
        p.oval(0.22, -0.22, 0.17, 0.15).flat(rgb(0xfff0a0));
        p.oval(0.27, -0.21, 0.07, 0.12).flat(p.inkColor);
        if (stage >= 2) p.curve({{1.1, -0.1}, {1.5, 0.3}, {1.4, 0.8}}, false).line(kGold, 0.07);
        if (stage >= 6)
            p.curve({{0.1, 0.58, true}, {0.16, 1.0}, {-0.06, 1.24, true}, {-0.3, 0.9}, {-0.34, 0.5, true}})
                .paint(kCinnabar);
    });
    if (stage >= 8) p.at(0.74, -0.62, 0.17, 0, [&] { findEmblem("pearl")(p, {rgb(0xfff0c0), kPaper, kGold}); });
}
const Kind dragonSoul("dragon_soul", drawDragonSoul);

}  // namespace
