// What a blow or spell looks like at the one who is reached: one painter for each effect, one call for each frame.
#include <algorithm>
#include <cmath>
#include <map>

#include "../lib/kind.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

const Color kSun = rgb(0xffc83c), kSteel = rgb(0xf4ead0), kLeaf = rgb(0x6cc24a), kMoss = rgb(0x2c7a46),
            kSea = rgb(0x3f9ae0), kIce = rgb(0xa8e4ff), kEmber = rgb(0xff7a1e), kBlood = rgb(0xe0331a),
            kGhost = rgb(0x7b6cf0), kEarth = rgb(0xb98a4a), kBolt = rgb(0xb9a4ff), kVenom = rgb(0x9a4fc0);

// An ellipse of light on the ground.
void ring(Moment& s, double atY, double radius, double width, const Color& color) {
    if (radius < 2 || color.a < 0.02) return;
    brushStroke(s.light, arc({s.x, atY}, radius, radius * 0.32, 200, 1), {.width = width, .dry = 0.15, .heavy = 0.6},
                color, s.seed);
}

// A stroke of the blade: dark ink, coloured steel, white heat.
void blade(Moment& s, const Way& way, double width, double from, double to, const Color& color, double alpha,
           uint32_t seed) {
    brushStroke(s.ink, way,
                {.width = width * 1.5, .dry = 0.5, .heavy = 0.6, .from = std::max(0.0, from - 0.08), .to = to},
                kInk.alpha(0.75 * alpha), seed);
    brushStroke(s.light, way, {.width = width, .dry = 0.35, .heavy = 0.62, .from = from, .to = to}, color.alpha(alpha),
                seed + 1);
    brushStroke(s.light, way, {.width = width * 0.42, .dry = 0.1, .heavy = 0.65, .from = from + 0.04, .to = to},
                kSteel.lighter(0.7).alpha(alpha), seed + 2);
}

void slash(Moment& s) {
    const double w = s.light.width(), h = s.light.height();
    const Way way = bend({w * 0.92, h * 0.1}, {w * 0.16, h * 0.12}, {w * 0.14, h * 0.92});
    const double head = rise(s.time, -0.12, 0.4), tail = rise(s.time, 0.3, 1.05);
    blade(s, way, w * 0.2 * (1 - tail * 0.6), tail, head, kSun, 1 - tail * tail * 0.8, s.seed);
    const Point tip = way(head);
    if (s.time < 0.5) glow(s.light, tip.x, tip.y, w * 0.16, kSun);
    s.burst(Bit::Spark, 14, w * 0.4, h * 0.5, w * 0.5, 15, kSun, 0.28, 0.55);
}

void claw(Moment& s) {
    const double w = s.light.width(), h = s.light.height();
    for (int i = 0; i < 3; ++i) {
        const double shift = (i - 1) * w * 0.23, late = i * 0.09;
        const Way way = bend({w * 0.76 + shift, h * 0.1 + i * 7}, {w * 0.62 + shift, h * 0.55},
                             {w * 0.24 + shift, h * 0.92 - i * 6});
        const double tail = rise(s.time, 0.45 + late, 1.1);
        blade(s, way, w * 0.1 * (1 - tail * 0.5), tail * 0.8, rise(s.time, late - 0.1, 0.3 + late),
              kBlood.mix(kSun, 0.35), 1 - tail, s.seed + 10 * i);
    }
    s.burst(Bit::Drop, 10, w / 2, h * 0.5, w * 0.5, 11, kBlood, 0.3, 0.5);
}

void swordOfLight(Canvas& c, double x, double y, double length, const Color& color) {
    const double w = length * 0.085;
    c.polygon({{x, y},
               {x + w, y - length * 0.18},
               {x + w * 0.8, y - length * 0.72},
               {x - w * 0.8, y - length * 0.72},
               {x - w, y - length * 0.18}});
    c.fillVertical(color, color.lighter(0.8), y - length, y);
    c.rect(x - w * 1.9, y - length * 0.75, w * 3.8, length * 0.05, 2);
    c.fill(color.lighter(0.3));
    c.rect(x - w * 0.5, y - length * 0.95, w, length * 0.22, 2);
    c.fill(color);
}

void swords(Moment& s) {
    constexpr double places[] = {-0.04, 0.28, -0.34, 0.13, -0.2}, deep[] = {0, 26, 20, 8, 12};
    for (int i = 0; i < 5; ++i) {
        const double start = i * 0.09, fall = std::clamp((s.time - start) / 0.16, 0.0, 1.0);
        if (s.time < start) continue;
        const double x = s.x + places[i] * s.light.width() * 1.1, y = s.ground - 2 - deep[i];
        const double tip = y - (1 - fall * fall) * s.ground, fade = 1 - rise(s.time, 0.62 + start * 0.5, 1);
        swordOfLight(s.light, x, tip, 96, kSun.alpha(fade));
        if (fall >= 1) glow(s.light, x, y, 15 * fade, kSun.alpha(fade));
        if (fall < 1)
            brushStroke(s.light, bend({x, tip - 160}, {x, tip - 130}, {x, tip - 90}), {.width = 10}, kSteel.alpha(0.5),
                        s.seed + i);
    }
    s.burst(Bit::Spark, 12, s.x, s.ground - 10, 80, 13, kSun, 0.35, 0.55);
}

void lotus(Canvas& c, double x, double y, double size, double open, const Color& color) {
    for (int row = 0; row < 2; ++row) {
        for (int i = -3 + row; i <= 3 - row; ++i) {
            const double lean = i * 0.42 * open;
            cairo_save(c.cr());
            cairo_translate(c.cr(), x, y);
            cairo_rotate(c.cr(), lean);
            const double l = size * (row ? 0.62 : 0.8) * (1 - std::abs(i) * 0.05), w = size * 0.17;
            cairo_new_path(c.cr());
            cairo_move_to(c.cr(), 0, 0);
            cairo_curve_to(c.cr(), -w * 1.5, -l * 0.4, -w * 0.8, -l * 0.8, 0, -l);
            cairo_curve_to(c.cr(), w * 0.8, -l * 0.8, w * 1.5, -l * 0.4, 0, 0);
            c.fillVertical(color.lighter(0.65), color, -l, 0, true);
            c.stroke(color.darker(0.35), 1.4);
            cairo_restore(c.cr());
        }
    }
}

void light(Moment& s) {
    const double fade = 1 - rise(s.time, 0.7, 1);
    for (int i = 0; i < 3; ++i) {
        const double age = s.time * 1.25 - i * 0.2;
        if (age > 0 && age < 1)
            ring(s, s.ground - age * 110, 26 + 56 * std::sin(age * kPi * 0.7), 8, kSun.alpha(1 - age));
    }
    glow(s.light, s.x, s.heart, 92 * swell(s.time, 0, 0.4, 0.5, 1), kSun.alpha(0.6));
    lotus(s.light, s.x, s.ground - 6 - 26 * rise(s.time, 0.1, 1), 76 * rise(s.time, -0.1, 0.4), rise(s.time, 0.1, 0.55),
          kSun.mix(rgb(0xff9ab0), 0.25).alpha(fade));
    s.swarm(16, 0.1, 0.6, 0.5, [&](Random& r, double age, int) {
        drawBit(s.light, Bit::Spark, s.x + r.range(-75, 75), s.ground - r.range(0, 50) - 90 * age,
                14 * std::sin(age * kPi), 0, kSun);
    });
}

void blow(Moment& s) {
    const double size = s.light.width() * 0.47, grow = std::sqrt(rise(s.time, -0.15, 0.45)),
                 fade = 1 - rise(s.time, 0.35, 0.9);
    Random random(s.seed);
    for (int i = 0; i < 17; ++i) {
        const double angle = i * 2 * kPi / 17 + random.range(-0.2, 0.2), far = size * random.range(0.7, 1.05) * grow;
        const double near = size * 0.9 * rise(s.time, 0.25, 0.95) * grow;
        const auto way = bend({s.x + std::cos(angle) * near, s.heart + std::sin(angle) * near},
                              {s.x + std::cos(angle) * (near + far) / 2, s.heart + std::sin(angle) * (near + far) / 2},
                              {s.x + std::cos(angle) * far, s.heart + std::sin(angle) * far});
        if (far > near + 3) {
            brushStroke(s.ink, way, {.width = i % 2 ? 16.0 : 10.0, .dry = 0.7, .heavy = 0.2}, kInk.alpha(0.6 * fade),
                        s.seed + i);
            brushStroke(s.light, way, {.width = i % 2 ? 10.0 : 5.0, .dry = 0.4, .heavy = 0.2},
                        (i % 2 ? kSun : kSteel).alpha(fade), s.seed + 40 + i);
        }
    }
    const double core = swell(s.time, -0.2, 0.1, 0.15, 0.55);
    s.light.star(s.x, s.heart, size * 0.62 * core, size * 0.28 * core, 8, 0.3);
    s.light.fillRadial(rgb(0xffffff), kSun, s.x, s.heart, size * 0.6);
    s.burst(Bit::Stone, 7, s.x, s.heart, size * 1.2, 14, kEarth, 0.1, 0.6);
}

void rock(Moment& s) {
    constexpr double places[] = {0, -38, 36, -14, 22}, sizes[] = {62, 46, 42, 34, 30};
    for (int i = 0; i < 5; ++i) {
        const double start = i * 0.08, fall = (s.time - start) / 0.2;
        if (fall < 0) continue;
        const double x = s.x + places[i], y = s.ground - sizes[i] * 0.4 - i * 9;
        if (fall < 1) {
            drawBit(s.ink, Bit::Stone, x, y - (1 - fall * fall) * 190, sizes[i], i + fall, kEarth);
        } else {
            s.burst(Bit::Stone, 5, x, y, 62, sizes[i] * 0.42, kEarth, start + 0.2, 0.5);
        }
    }
    s.swarm(14, 0.2, 0.5, 0.5, [&](Random& r, double age, int) {
        drawBit(s.ink, Bit::Dust, s.x + r.range(-1, 1) * (30 + 50 * age), s.ground - 8 - 24 * age * r.unit(),
                30 + 40 * age, 0, rgb(0xd9bd8c).alpha(0.8 * (1 - age)));
    });
}

void quake(Moment& s) {
    const double open = rise(s.time, -0.1, 0.35), fade = 1 - rise(s.time, 0.65, 1);
    for (int arm = 0; arm < 5; ++arm) {
        Random random(s.seed + arm);
        const double angle = arm * 2 * kPi / 5 + 0.35;
        std::vector<std::pair<double, double>> upper, lower;
        for (int i = 0; i <= 6; ++i) {
            const double far = 88.0 * i / 6 * open, off = i % 2 ? random.range(3, 8) : random.range(-8, -3),
                         wide = (6 - i) * 1.1 * open;
            const double x = s.x + std::cos(angle) * far - std::sin(angle) * off,
                         y = s.ground - 6 + (std::sin(angle) * far + std::cos(angle) * off) * 0.3;
            upper.emplace_back(x, y - wide), lower.emplace_back(x, y + wide);
        }
        upper.insert(upper.end(), lower.rbegin(), lower.rend());
        s.ink.polygon(upper);
        s.ink.fill(rgb(0x2a1508).alpha(fade), true);
        s.ink.stroke(kInk.alpha(fade), 3);
        s.light.polygon(upper);
        s.light.fill(kEmber.lighter(0.3).alpha(0.8 * fade * rise(s.time, 0.1, 0.3)));
    }
    Random random(s.seed + 9);
    for (int i = 0; i < 9; ++i) {
        const double x = s.x + random.range(-66, 66),
                     tall = random.range(70, 150) * swell(s.time, 0.1, 0.4, 0.45, 0.95);
        if (tall > 8)
            brushStroke(s.light,
                        bend({x, s.ground - 4}, {x, s.ground - tall / 2}, {x + random.range(-8, 8), s.ground - tall}),
                        {.width = random.range(8, 17), .dry = 0.6, .heavy = 0.25}, (i % 2 ? kSun : kEmber).alpha(fade),
                        s.seed + 50 + i);
    }
    s.burst(Bit::Stone, 12, s.x, s.ground - 6, 120, 17, kEarth, 0.15, 0.7);
}

void thunder(Moment& s) {
    const double fade = 1 - rise(s.time, 0.5, 0.95);
    // The bolt finds a new way every second frame.
    Random random(s.seed + static_cast<uint32_t>(s.time * 5.5) * 31);
    const auto bolt = [&](double x, double y, double toX, double toY, double width, int depth, auto&& self) -> void {
        std::vector<std::pair<double, double>> line{{x, y}};
        const int steps = depth ? 4 : 9;
        for (int i = 1; i <= steps; ++i) {
            const double t = double(i) / steps, loose = i == steps ? 0 : 17.0 / (depth + 1);
            line.emplace_back(x + (toX - x) * t + random.range(-loose, loose), y + (toY - y) * t + random.range(-5, 5));
            if (!depth && i > 2 && i < steps && random.unit() < 0.5)
                self(line.back().first, line.back().second, line.back().first + random.range(-55, 55),
                     line.back().second + random.range(22, 60), width * 0.45, 1, self);
        }
        s.ink.polygon(line, false);
        s.ink.stroke(rgb(0x2c1f66).alpha(0.55 * fade), width * 2.6);
        s.light.polygon(line, false);
        s.light.stroke(kBolt.alpha(fade), width * 1.5);
        s.light.polygon(line, false);
        s.light.stroke(rgb(0xffffff).alpha(fade), width * 0.7);
    };
    if (fade > 0.05) bolt(s.x + 16, -10, s.x, s.ground - 4, 9, 0, bolt);
    glow(s.light, s.x, s.ground - 10, 80 * swell(s.time, -0.2, 0.05, 0.3, 0.9), kBolt);
    ring(s, s.ground - 4, 26 + 62 * rise(s.time, 0, 0.7), 7, kBolt.alpha(fade));
    s.burst(Bit::Spark, 14, s.x, s.ground - 8, 90, 15, kBolt, 0.1, 0.6);
}

void echo(Moment& s) {
    for (int i = 0; i < 4; ++i) {
        const double age = s.time * 1.3 - i * 0.17;
        if (age <= 0 || age >= 1) continue;
        const double radius = 12 + 84 * age;
        for (int part = 0; part < 3; ++part) {
            const Way way = arc({s.x, s.heart}, radius, radius * 0.92, part * 120 + i * 40 + age * 60, 0.26);
            brushStroke(s.ink, way, {.width = 13 * (1 - age * 0.5), .dry = 0.5}, kInk.alpha(0.6 * (1 - age)),
                        s.seed + i * 3 + part);
            brushStroke(s.light, way, {.width = 8 * (1 - age * 0.5), .dry = 0.3}, kIce.alpha(1 - age),
                        s.seed + i * 3 + part);
        }
    }
    glow(s.light, s.x, s.heart, 34 * (1 - s.time), kIce);
}

void ice(Moment& s) {
    const double shatter = rise(s.time, 0.62, 0.72);
    for (int i = 0; i < 9 && shatter < 1; ++i) {
        Random random(s.seed + i);
        const int order[] = {4, 3, 5, 2, 6, 1, 7, 0, 8};
        const double lean = (order[i] - 4) * 0.17 + random.range(-0.05, 0.05), start = std::abs(order[i] - 4) * 0.05;
        const double tall = (132 - std::abs(order[i] - 4) * 20) * random.range(0.85, 1.1) *
                            rise(s.time, start - 0.08, start + 0.16),
                     wide = random.range(11, 17);
        if (tall < 5) continue;
        const double x = s.x + (order[i] - 4) * 13;
        cairo_save(s.light.cr());
        cairo_translate(s.light.cr(), x, s.ground);
        cairo_rotate(s.light.cr(), lean);
        s.light.polygon({{-wide, 0}, {-wide * 0.8, -tall * 0.72}, {0, -tall}, {wide * 0.9, -tall * 0.66}, {wide, 0}});
        s.light.fillVertical(rgb(0xf2fcff).alpha(0.95), kSea.mix(kIce, 0.4).alpha(0.9), -tall, 0, true);
        s.light.stroke(rgb(0x1c4f86), 2);
        s.light.polygon({{-wide * 0.1, 0}, {0, -tall}, {wide * 0.9, -tall * 0.66}, {wide, 0}});
        s.light.fill(rgb(0x2f78b8).alpha(0.35));
        cairo_restore(s.light.cr());
    }
    s.burst(Bit::Shard, 26, s.x, s.heart + 20, 120, 24, kIce, 0.64, 0.5);
    s.swarm(8, 0.1, 0.6, 0.4, [&](Random& r, double age, int) {
        drawBit(s.light, Bit::Spark, s.x + r.range(-70, 70), s.ground - r.range(10, 130), 14 * std::sin(age * kPi), 0,
                rgb(0xffffff));
    });
}

const std::map<std::string, void (*)(Moment&)> looks = {
    {"slash", slash}, {"claw", claw},   {"swords", swords},   {"light", light}, {"blow", blow},
    {"rock", rock},   {"quake", quake}, {"thunder", thunder}, {"sound", echo},  {"ice", ice}};

void drawStrike(Canvas& c, const Args& a) {
    Moment moment(c, a);
    looks.at(a.text("look"))(moment);
    moment.finish();
}
const Kind strike("strike", drawStrike);

}  // namespace
