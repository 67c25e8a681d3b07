// Backgrounds: whole landscapes for screens.
#include <algorithm>
#include <array>
#include <cmath>
#include <stdexcept>

#include "../lib/emblem.h"
#include "../lib/kind.h"
#include "../lib/landscape.h"
#include "../lib/style.h"

using namespace art;

namespace {

struct Mood {
    const char* name;
    Color skyTop, skyBottom, far, near, mist, light;
};

constexpr std::array<Mood, 8> kMoods{{
    {"dawn", rgb(0x3d5f7c), rgb(0xf7d3a2), rgb(0x9fb6ba), rgb(0x17343a), rgb(0xf6dcb6), rgb(0xffd98a)},
    {"dusk", rgb(0x2b1f3f), rgb(0xf08b4a), rgb(0x9c6f78), rgb(0x1d1420), rgb(0xf0a873), rgb(0xffb55a)},
    {"night", rgb(0x0a1224), rgb(0x37577a), rgb(0x47648a), rgb(0x0a121c), rgb(0x6d8fae), rgb(0xf3f0d2)},
    {"spring", rgb(0x6fa7b4), rgb(0xf2edd0), rgb(0xa6c4b0), rgb(0x1f4634), rgb(0xeef0d8), rgb(0xfff4c0)},
    {"frost", rgb(0x7f97b4), rgb(0xf0f4f5), rgb(0xb9c8d8), rgb(0x334a66), rgb(0xf2f6f8), rgb(0xffffff)},
    {"fire", rgb(0x1f0c0e), rgb(0xd84a1d), rgb(0x8a3a2a), rgb(0x180a0c), rgb(0xe0673a), rgb(0xffc04a)},
    {"sea", rgb(0x123a56), rgb(0x8fd0cc), rgb(0x6da8b0), rgb(0x0d2c3c), rgb(0xa6dad4), rgb(0xe8fff2)},
    {"ghost", rgb(0x14101f), rgb(0x6b5a86), rgb(0x5c5578), rgb(0x100e18), rgb(0x8a84a6), rgb(0xc6f2d4)},
}};

const Mood& moodOf(const std::string& name) {
    for (const Mood& mood : kMoods) {
        if (name == mood.name) return mood;
    }
    throw std::runtime_error("no mood is called " + name);
}

// What stands high up stands on clouds: broad ones in front, in the middle, small ones at the ends.
void cloudBank(Canvas& c, double x, double y, double wide, int puffs, const Color& mist, const Color& ink,
               Random& random) {
    for (int i = 0; i < puffs; ++i) {
        const int step = i % 2 ? i / 2 : puffs - 1 - i / 2;  // from both ends towards the middle
        const double side = step * 2.0 / (puffs - 1) - 1, size = wide * (3.3 - 1.76 * std::abs(side)) / puffs;
        const double cx = x + side * wide * 0.46, cy = y + wide * 0.03 + random.range(-0.01, 0.02) * wide;
        c.cloud(cx, cy, size);
        c.fillVertical(mist.lighter(0.45), mist.darker(0.06), cy - size * 0.3, cy + size * 0.16, true);
        c.stroke(ink.mix(mist, 0.35).alpha(0.8), 1.8);
    }
}

void drawBank(Canvas& c, const Args& a) {
    const Mood& m = moodOf(a.text("mood", "dawn"));
    Random random = a.random();
    cloudBank(c, c.width() * 0.47, c.height() * 0.66, c.width() * 0.74, 5, m.mist, m.near, random);
}
const Kind bank("cloud_bank", drawBank);

// mood= steep= ranges= top= bottom= body=x (where sun or moon stands) hall=x,y,size in parts of the width
void drawLandscape(Canvas& c, const Args& a) {
    const Mood& m = moodOf(a.text("mood", "dawn"));
    const double w = c.width(), h = c.height();
    const uint32_t seed = static_cast<uint32_t>(a.integer("land", 1));
    c.rect(0, 0, w, h);
    c.fillVertical(m.skyTop, m.skyBottom, 0, h * 0.75);
    mistBand(c, h * 0.14, h * 0.12, m.skyBottom.alpha(0.4), seed + 1);
    mistBand(c, h * 0.3, h * 0.1, m.mist.alpha(0.5), seed + 2);
    if (a.flag("body"))
        heavenlyBody(c, w * a.number("body", 0.7), h * a.number("bodyheight", 0.22), h * 0.085, m.light);
    const Scenery scenery{.skyTop = m.skyTop,
                          .skyBottom = m.skyBottom,
                          .far = m.far,
                          .near = m.near,
                          .mist = m.mist,
                          .ranges = a.integer("ranges", 5),
                          .top = a.number("top", 0.25),
                          .bottom = a.number("bottom", 0.82),
                          .steep = a.number("steep", 1),
                          .pines = !a.flag("bare"),
                          .seed = seed};
    mountains(c, scenery);
    Random random(seed);
    if (a.flag("hall")) {
        const double x = w * a.number("hall", 0.5), y = h * a.number("hallheight", 0.7),
                     size = h * a.number("hallsize", 0.36);
        hall(c, x - size * 0.62, y + size * 0.02, size * 0.5, m.near, 1, m.light.alpha(0.8));
        hall(c, x + size * 0.62, y + size * 0.02, size * 0.5, m.near, 1, m.light.alpha(0.8));
        hall(c, x, y, size, m.near, 3, m.light.alpha(0.9));
        cloudBank(c, x, y + size * 0.04, size * 2.5, 11, m.mist, m.near, random);
        mistBand(c, y + size * 0.26, size * 0.15, m.mist.alpha(0.9), seed + 5);
    }
    for (int i = 0; i < a.integer("cranes", 0); ++i) {
        crane(c, w * random.range(0.15, 0.85), h * random.range(0.08, 0.32), h * random.range(0.025, 0.05),
              m.near.mix(m.mist, 0.15));
    }
    if (a.flag("dim")) {  // keep the middle quiet for what lies above
        c.rect(0, 0, w, h);
        c.fill(kNight.alpha(a.number("dim", 0.3)));
    }
    const double far = std::hypot(w, h) / 2;
    cairo_pattern_t* edge = cairo_pattern_create_radial(w / 2, h * 0.45, far * 0.55, w / 2, h * 0.45, far * 1.05);
    cairo_pattern_add_color_stop_rgba(edge, 0, 0, 0, 0, 0);
    cairo_pattern_add_color_stop_rgba(edge, 1, 0.03, 0.02, 0.04, 0.6);
    c.rect(0, 0, w, h);
    cairo_set_source(c.cr(), edge);
    cairo_fill(c.cr());
    cairo_pattern_destroy(edge);
}
const Kind landscape("landscape", drawLandscape);

}  // namespace
