// Small animations that never end, for battle maps and the world map: the last frame leads to the first.
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>
#include <stdexcept>

#include "../lib/kind.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

struct Loop {
    Canvas& c;
    double time, w, h;
    Color main, second;
    uint32_t seed;

    // Each member lives through the whole loop, begun at its own time.
    template <class Paint>
    void members(int count, Paint paint) const {
        for (int i = 0; i < count; ++i) {
            Random random(seed + static_cast<uint32_t>(i) * 101);
            const double age = std::fmod(time + i * 0.618034, 1.0);  // spread evenly, in no order
            paint(random, age, i);
        }
    }
    double wave(double turns, double shift = 0) const { return std::sin((time * turns + shift) * 2 * kPi); }
};

void flames(Loop& l) {
    l.members(15, [&](Random& r, double age, int i) {
        const double x = l.w / 2 + r.range(-0.26, 0.26) * l.w * (1 - age),
                     size = l.w * r.range(0.5, 0.72) * std::sin(std::pow(1 - age, 0.7) * kPi * 0.5) *
                            rise(age, -0.2, 0.12);
        l.c.flame(x + 4 * l.wave(2, i * 0.3), l.h * 0.97 - age * l.h * 0.56, size);
        l.c.fillVertical(l.main.alpha(1 - age * 0.7), l.second.alpha(1 - age), l.h * 0.95 - age * l.h * 0.56 - size,
                         l.h * 0.95 - age * l.h * 0.56);
    });
    glow(l.c, l.w / 2, l.h * 0.74, l.w * 0.36, l.second.lighter(0.4), 0.8 + 0.15 * l.wave(3));
}

void petals(Loop& l) {
    l.members(15, [&](Random& r, double age, int i) {
        const double x = r.range(0.05, 0.8) * l.w + 18 * std::sin(age * 9 + i) + age * l.w * 0.14,
                     y = age * (l.h + 20) - 10;
        drawBit(l.c, i % 3 ? Bit::Petal : Bit::Leaf, x, y, r.range(9, 16), age * 8 + i,
                (i % 2 ? l.main : l.second).alpha(swell(age, 0, 0.12, 0.85, 1)));
    });
}

void fireflies(Loop& l) {
    l.members(12, [&](Random& r, double age, int i) {
        const double x = r.range(0.12, 0.88) * l.w + 14 * std::sin(age * 2 * kPi + i),
                     y = r.range(0.15, 0.85) * l.h + 10 * std::cos(age * 2 * kPi * (i % 2 + 1));
        const double light = std::pow(std::sin(age * kPi), 2);
        glow(l.c, x, y, 15 * light + 2, l.main, light);
    });
}

void embers(Loop& l) {
    l.members(20, [&](Random& r, double age, int i) {
        const double x = l.w * r.range(0.15, 0.85) + 12 * std::sin(age * 7 + i), y = l.h * (1 - age) + 4;
        glow(l.c, x, y, r.range(4, 9) * (1.1 - age), i % 3 ? l.main : l.second, 1 - age);
    });
}

void bubbles(Loop& l) {
    l.members(13, [&](Random& r, double age, int i) {
        const double x = l.w * r.range(0.2, 0.8) + 5 * std::sin(age * 9 + i), y = l.h * (1.02 - age),
                     size = r.range(3, 8) * (0.6 + 0.4 * age);
        l.c.circle(x, y, size);
        l.c.fill(l.main.alpha(0.18 * (1 - age)), true);
        l.c.stroke(l.main.alpha(0.9 * swell(age, 0, 0.1, 0.85, 1)), 1.6);
        l.c.circle(x - size * 0.35, y - size * 0.35, size * 0.25);
        l.c.fill(rgb(0xffffff).alpha(1 - age));
    });
}

void rain(Loop& l) {
    l.members(46, [&](Random& r, double age, int) {
        const double x = r.range(0, 1.2) * l.w - age * l.w * 0.16, y = age * (l.h + 60) - 40, length = r.range(18, 42);
        l.c.polygon({{x, y}, {x - length * 0.16, y + length}}, false);
        l.c.stroke(l.main.alpha(r.range(0.25, 0.7)), r.range(0.8, 1.7));
    });
}

// Water that falls over an edge: streaks run down, foam stands at the foot.
void waterfall(Loop& l) {
    l.c.rect(l.w * 0.14, 0, l.w * 0.72, l.h * 0.93, 8);
    l.c.fillVertical(l.second.alpha(0.9), l.main.alpha(0.75), 0, l.h);
    for (int i = 0; i < 26; ++i) {
        Random r(l.seed + i);
        const double x = l.w * r.range(0.16, 0.84), start = std::fmod(r.unit() + l.time, 1.0);
        for (const double turn : {-1.0, 0.0}) {
            const double y = (start + turn) * l.h, length = l.h * r.range(0.3, 0.6);
            const double top = std::max(0.0, y), low = std::min(l.h * 0.93, y + length);
            if (low > top + 2)
                brushStroke(l.c, bend({x, top}, {x, (top + low) / 2}, {x, low}), {.width = 5, .dry = 0.3},
                            (i % 3 ? rgb(0xffffff) : l.second.darker(0.2)).alpha(0.7), l.seed + i);
        }
    }
    l.members(20, [&](Random& r, double age, int) {
        drawBit(l.c, Bit::Dust, l.w * (0.5 + r.range(-0.36, 0.36)), l.h * (0.93 - 0.09 * std::sin(age * kPi)),
                12 + 26 * std::sin(age * kPi), 0, rgb(0xf4ffff).alpha(0.9 * std::sin(age * kPi)));
    });
}

// A mountain stream that falls over two ledges, seen from afar.
void cascade(Loop& l) {
    constexpr double ledges[] = {0.34, 0.66, 0.94};
    const auto middle = [&](double t) { return l.w * (0.5 + 0.08 * std::sin(t * 6 + 1)); };
    const auto half = [&](double t) {
        return l.w * (0.07 * rise(t, -0.05, 0.25) + 0.06 * rise(t, ledges[0] - 0.03, ledges[0] + 0.03) +
                      0.06 * rise(t, ledges[1] - 0.03, ledges[1] + 0.03));
    };
    std::vector<std::pair<double, double>> edge;
    for (int i = 0; i <= 40; ++i) edge.emplace_back(middle(i / 42.0) - half(i / 42.0), l.h * i / 42.0);
    for (int i = 40; i >= 0; --i) edge.emplace_back(middle(i / 42.0) + half(i / 42.0), l.h * i / 42.0);
    l.c.polygon(edge);
    l.c.stroke(rgb(0x14333f).alpha(0.8), 3.4, true);
    l.c.fillVertical(l.second, l.main, 0, l.h, true);
    l.c.save();
    l.c.clip();
    for (int i = 0; i < 12; ++i) {
        Random r(l.seed + i);
        const double side = r.range(-0.8, 0.8), start = std::fmod(r.unit() + l.time, 1.0);
        for (const double turn : {-1.0, 0.0}) {
            const double from = start + turn, to = from + r.range(0.12, 0.22);
            const auto at = [&](double t) { return Point{middle(t) + side * half(t), t * l.h}; };
            brushStroke(l.c, bend(at(from), at((from + to) / 2), at(to)), {.width = 2.4, .dry = 0.2},
                        rgb(0xffffff).alpha(0.85), l.seed + i);
        }
    }
    l.c.restore();
    for (const double ledge : ledges)
        for (int i = 0; i < 5; ++i) {
            const double wide = half(ledge) * 1.2, bob = std::sin(2 * kPi * (l.time + i * 0.37));
            l.c.circle(middle(ledge) + wide * (i - 2) / 2, l.h * ledge + bob, l.w * (0.055 + 0.015 * bob));
            l.c.fill(rgb(0xf4ffff).alpha(0.95));
        }
}

// Bands of light that flow sideways over water.
void stream(Loop& l) {
    l.members(12, [&](Random& r, double age, int i) {
        const double y = l.h * (i + 0.5) / 12, x = l.w * (0.03 + age * 0.6), length = l.w * r.range(0.16, 0.34),
                     fade = swell(age, 0, 0.3, 0.7, 1);
        brushStroke(l.c, bend({x, y + 3}, {x + length / 2, y - 5}, {x + length, y + 2}),
                    {.width = r.range(4, 8), .dry = 0.6}, (i % 2 ? l.main : l.second).alpha(fade), l.seed + i);
    });
}

void whirl(Loop& l) {
    for (int i = 0; i < 9; ++i) {
        const double far = 1 - i * 0.1, x = l.w / 2, y = l.h / 2;
        // Three arms; a third of a turn brings the picture back to its start.
        for (int arm = 0; arm < 3; ++arm)
            brushStroke(l.c, arc({x, y}, l.w * 0.47 * far, l.h * 0.45 * far, arm * 120 + i * 31 + l.time * 120, 0.24),
                        {.width = l.w * 0.05 * far + 2, .dry = 0.4, .heavy = 0.7},
                        (i % 3 == 0 ? l.second : l.main.darker(i * 0.06)).alpha(0.9), l.seed + 3 * i + arm);
    }
    glow(l.c, l.w / 2, l.h / 2, l.h * 0.16, kNight, 1);
}

void twinkle(Loop& l) {
    l.members(9, [&](Random& r, double age, int i) {
        drawBit(l.c, Bit::Spark, l.w * r.range(0.12, 0.88), l.h * r.range(0.15, 0.85),
                r.range(12, 26) * std::pow(std::sin(age * kPi), 2), 0, i % 2 ? l.main : l.second);
    });
}

// A bird that beats its wings once in a loop, seen from the side and a little below.
void bird(Loop& l) {
    const double lift = l.wave(1), x = l.w / 2, y = l.h * 0.52 - 3 * lift, r = l.w * 0.48;
    for (const double side : {-1.0, 1.0}) {
        const Way wing = bend({x, y}, {x + side * r * 0.42, y - r * (0.3 + 0.5 * lift)},
                              {x + side * r * (0.96 - 0.12 * std::abs(lift)), y - r * (0.12 + 0.62 * lift)});
        brushStroke(l.c, wing, {.width = r * 0.34, .dry = 0.25, .heavy = 0.35}, kInk, l.seed);
        brushStroke(l.c, wing, {.width = r * 0.22, .dry = 0.25, .heavy = 0.35}, l.main, l.seed + 1);
        brushStroke(l.c, wing, {.width = r * 0.1, .dry = 0.1, .heavy = 0.8, .from = 0.6}, l.second, l.seed + 2);
    }
    brushStroke(l.c, bend({x - r * 0.34, y + r * 0.1}, {x, y - r * 0.06}, {x + r * 0.42, y - r * 0.12}),
                {.width = r * 0.24, .dry = 0, .heavy = 0.55}, kInk, l.seed);
    brushStroke(l.c, bend({x - r * 0.32, y + r * 0.1}, {x, y - r * 0.06}, {x + r * 0.36, y - r * 0.11}),
                {.width = r * 0.16, .dry = 0, .heavy = 0.55}, l.main.lighter(0.2), l.seed);
}

// A wisp with eyes that sways.
void ghost(Loop& l) {
    const double x = l.w / 2, y = l.h * 0.36 + 3 * l.wave(1), r = l.w * 0.24;
    glow(l.c, x, y, l.w * 0.5, l.main, 0.7);
    const Way tail = [&](double t) {
        return Point{x + l.w * 0.16 * t * std::sin(t * 4 + l.time * 2 * kPi), y + t * l.h * 0.56};
    };
    brushStroke(l.c, tail, {.width = r * 1.9, .dry = 0.3, .heavy = 0.12}, l.main.mix(l.second, 0.3).alpha(0.9), l.seed);
    l.c.circle(x, y, r);
    l.c.fillRadial(l.second.lighter(0.7), l.main, x, y - r * 0.3, r * 1.2);
    for (const double side : {-0.36, 0.36}) {
        l.c.circle(x + side * r, y, r * 0.17);
        l.c.fill(kInk);
    }
}

// A mouse looks out of its hole, sniffs and hides again; the eighth frame shows only the hole.
void mouse(Loop& l) {
    const double out = swell(l.time, 0, 0.25, 0.38, 0.57), x = l.w / 2, low = l.h * 0.86;
    l.c.save();
    l.c.rect(0, 0, l.w, low);
    l.c.clip();
    const double y = low + l.h * 0.34 - out * l.h * 0.56, r = l.w * 0.22;
    for (const double side : {-1.0, 1.0}) {
        l.c.circle(x + side * r * 0.72, y - r * 0.82, r * 0.46);
        l.c.fill(l.main, true);
        l.c.stroke(kInk, 2);
        l.c.circle(x + side * r * 0.72, y - r * 0.82, r * 0.24);
        l.c.fill(rgb(0xf0a8a0));
    }
    l.c.circle(x, y, r);
    l.c.fillVertical(l.main.lighter(0.25), l.main.darker(0.2), y - r, y + r, true);
    l.c.stroke(kInk, 2);
    for (const double side : {-0.4, 0.4}) {
        l.c.circle(x + side * r, y - r * 0.1, r * 0.13);
        l.c.fill(kInk);
    }
    l.c.circle(x + l.wave(4) * out, y + r * 0.32, r * 0.13);
    l.c.fill(rgb(0xd87070));
    l.c.restore();
    brushStroke(l.c, arc({x, low}, l.w * 0.36, l.h * 0.09, 0, 0.5), {.width = 8, .dry = 0.2}, l.second.darker(0.3),
                l.seed);
}

const std::map<std::string, void (*)(Loop&)> looks = {
    {"flames", flames},   {"petals", petals},       {"fireflies", fireflies}, {"embers", embers}, {"bubbles", bubbles},
    {"rain", rain},       {"waterfall", waterfall}, {"cascade", cascade},     {"stream", stream}, {"whirl", whirl},
    {"twinkle", twinkle}, {"bird", bird},           {"ghost", ghost},         {"mouse", mouse}};

void drawAmbience(Canvas& c, const Args& a) {
    const auto look = looks.find(a.text("look"));
    if (look == looks.end()) throw std::runtime_error("no animation is called " + a.text("look"));
    const auto colour = [&](const char* key) {
        unsigned hex = 0xffffff;
        std::sscanf(a.text(key).c_str(), "%x", &hex);
        return rgb(hex);
    };
    Loop loop{c,
              a.number("phase"),
              double(c.width()),
              double(c.height()),
              colour("main"),
              colour("second"),
              Random(a.text("look")).next()};
    look->second(loop);
}
const Kind ambience("ambience", drawAmbience);

}  // namespace
