// The world map: a blue-green landscape seen from above, its places, and what moves on it.
#include <algorithm>
#include <cmath>

#include "../lib/emblem.h"
#include "../lib/kind.h"
#include "../lib/landscape.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

// Where the thirteen places stand, in pixels of the picture from its top left.
struct Place {
    double x, y;
    Color tint;
};
constexpr Place kPlaces[] = {{190, 420, rgb(0x7fb8c4)},  {300, 660, rgb(0x8fc07a)},  {560, 810, rgb(0x6fb0a0)},
                             {830, 720, rgb(0xc9a060)},  {1060, 830, rgb(0xe0895a)}, {1290, 790, rgb(0x8088a8)},
                             {1560, 730, rgb(0x6ab4c0)}, {1270, 550, rgb(0xb8786a)}, {1520, 430, rgb(0x70a8b8)},
                             {960, 490, rgb(0xd8b06a)},  {560, 480, rgb(0x5a5f78)},  {690, 220, rgb(0xf0e4c0)},
                             {1590, 180, rgb(0x3a3f66)}};

double landAt(double x, double y, double w, double h) {
    // Sea in the east and south-east, a coast of noise, islands where places need them.
    double land = 0.8 - 2.9 * std::max(0.0, x / w - 0.64) - 0.2 * std::max(0.0, y / h - 0.8);
    land += (noise(x / 210, y / 190, 5, 4) - 0.5) * 0.6;
    for (const int i : {6, 8}) {
        const double away = std::hypot(x - kPlaces[i].x, (y - kPlaces[i].y) * 1.35);
        land = std::max(land, 0.8 - away / 290 + (noise(x / 60, y / 50, 9, 2) - 0.5) * 0.3);
    }
    const double lake = std::hypot(x - kPlaces[2].x - 60, (y - kPlaces[2].y) * 1.5);
    return std::min(land, 0.15 + lake / 260 + (noise(x / 60, y / 50, 3, 2) - 0.5) * 0.3);
}

void peak(Canvas& c, double x, double y, double size, const Color& tint, Random& random) {
    const double lean = random.range(-0.12, 0.12) * size, shoulder = random.range(0.3, 0.6);
    Pen p(c, x, y, size, 0.022);
    const Color top = rgb(0x2f8f88).mix(tint, 0.4).mix(rgb(0x2b6cae), random.range(0, 0.55)),
                foot = rgb(0xdcc08a).mix(tint, 0.25);
    const auto outline = [&] {
        p.curve({{-0.62, 0, true},
                 {-0.42, -0.28},
                 {-0.26, -0.3 - shoulder * 0.5},
                 {-0.1 + lean / size, -0.92},
                 {0.1 + lean / size, -0.94},
                 {0.26, -0.42 - shoulder * 0.3},
                 {0.44, -0.26},
                 {0.64, 0, true},
                 {0, 0.05}});
    };
    outline();
    c.fillVertical(top.lighter(0.08), foot, -0.95, 0.02, true);
    c.save();
    c.clip();
    for (int i = 0; i < 5; ++i) {  // strokes down the flanks, darker on the right
        const double sx = -0.1 + lean / size + i * 0.06;
        brushLine(c, sx, -0.9 + i * 0.08, sx + 0.1 + i * 0.03, -0.5, sx + 0.16 + i * 0.08, -0.08, 0.01, 0.05, 0.01,
                  top.darker(0.5).alpha(0.4));
        brushLine(c, sx - 0.1, -0.84 + i * 0.1, sx - 0.2, -0.5, sx - 0.34, -0.12, 0.01, 0.03, 0,
                  top.lighter(0.6).alpha(0.4));
    }
    c.restore();
    outline();
    c.stroke(rgb(0x1f3a3c).alpha(0.85), 0.024);
}

void drawWorld(Canvas& c, const Args&) {
    const double w = c.width(), h = c.height();
    Random random(44);
    c.cover([&](double x, double y) {
        const double land = landAt(x, y, w, h);
        const double deep = std::clamp((0.36 - land) * 2.2, 0.0, 1.0),
                     cloth = (noise(x / 90, y / 60, 21, 3) - 0.5) * 0.16;
        Color sea = rgb(0x8cc7bd).mix(rgb(0x1f5f7c), deep),
              ground = rgb(0xd9c794).mix(rgb(0x8fae74), std::clamp((land - 0.4) * 1.6, 0.0, 1.0));
        for (const Place& place : kPlaces) {
            const double away = std::hypot(x - place.x, (y - place.y) * 1.3);
            if (away < 190) ground = ground.mix(place.tint, (1 - away / 190) * 0.85);
        }
        const Place& end = kPlaces[12];
        sea = sea.mix(rgb(0x14142e), std::clamp(1.15 - std::hypot(x - end.x, y - end.y) / 330, 0.0, 0.9));
        const Color color = land > 0.36 ? ground : land > 0.345 ? rgb(0xf4e8c4) : sea;
        return cloth > 0 ? color.lighter(cloth) : color.darker(-cloth);
    });
    for (int i = 0; i < 240; ++i) {  // waves
        const double x = random.range(0, w), y = random.range(0, h);
        if (landAt(x, y, w, h) > 0.27) continue;
        for (const double dx : {0.0, 15.0}) {
            cairo_new_path(c.cr());
            cairo_arc(c.cr(), x + dx, y, 8, kPi * 1.1, kPi * 1.9);
            c.stroke(rgb(0xe6f6ee).alpha(0.45), 1.6);
        }
    }
    for (int i = 0; i < 12; ++i) {  // the road of the journey
        const Place &a = kPlaces[i], &b = kPlaces[i + 1];
        const double bend = (i % 2 ? 1 : -1) * 46;
        const double dashes[] = {2, 13};
        cairo_new_path(c.cr());
        cairo_move_to(c.cr(), a.x, a.y + 26);
        cairo_curve_to(c.cr(), a.x + (b.x - a.x) * 0.3, a.y + 26 + bend, a.x + (b.x - a.x) * 0.7, b.y + 26 + bend, b.x,
                       b.y + 26);
        cairo_set_dash(c.cr(), dashes, 2, 0);
        c.stroke(kLacquer.alpha(0.6), 7.5, true);
        c.stroke(rgb(0xffe9ad), 4.5);
        cairo_set_dash(c.cr(), nullptr, 0, 0);
    }
    std::vector<std::pair<double, double>> spots;
    for (double y = 40; y < h + 40; y += 34) {
        for (double x = 0; x < w; x += 78) spots.emplace_back(x + random.range(-32, 32), y + random.range(-12, 12));
    }
    for (const auto& [x, y] : spots) {
        double away = 1e9;
        const Place* nearest = kPlaces;
        for (const Place& place : kPlaces) {
            const double distance = std::hypot(x - place.x, (y - place.y - 30) * 1.35);
            if (distance < away) nearest = &place;
            away = std::min(away, distance);
        }
        const double land = landAt(x, y, w, h), chance = random.unit();
        if (land < 0.42 || away < 108) continue;
        if (noise(x / 170, y / 130, 33, 2) > 0.47 + 0.1 * chance) {
            peak(c, x, y, random.range(62, 128) * (0.75 + 0.4 * y / h), nearest->tint, random);
        } else if (chance < 0.5) {
            pine(c, x, y, random.range(18, 30), rgb(0x2c5a44), random.next());
        }
    }
    for (int i = 0; i < 6; ++i)
        mistBand(c, random.range(80, h - 60), 40, rgb(0xfaf2dc).alpha(0.55), static_cast<uint32_t>(i) + 70);
    for (int i = 0; i < 16; ++i) {  // clouds under the court of heaven
        const double angle = i * kPi / 8;
        c.cloud(kPlaces[11].x + 96 * std::cos(angle), kPlaces[11].y + 34 + 34 * std::sin(angle), random.range(70, 120));
        c.fillVertical(rgb(0xfffdf4), rgb(0xc4d6dc), kPlaces[11].y - 30, kPlaces[11].y + 90, true);
        c.stroke(rgb(0x6f8f98), 1.6);
    }
    const double abyss = 96;
    for (int i = 0; i < 5; ++i) {
        c.save();
        cairo_translate(c.cr(), kPlaces[12].x, kPlaces[12].y + 26);
        cairo_scale(c.cr(), 1, 0.46);
        cairo_new_path(c.cr());
        cairo_arc(c.cr(), 0, 0, abyss * (1.55 - i * 0.22), i * 0.9, i * 0.9 + 4.6);
        c.restore();
        c.stroke(rgb(0xa8a4e0).alpha(0.6), 3);
    }
}
const Kind world("world_map", drawWorld);

// what= name= state=z, d or s: an emblem on a small island with its name.
void drawPlace(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height();
    const std::string state = a.text("state", "z");
    const double scale = state == "d" ? 0.94 : 1;
    c.save();
    cairo_translate(c.cr(), w / 2 * (1 - scale), h / 2 * (1 - scale));
    cairo_scale(c.cr(), scale, scale);
    c.save();
    cairo_translate(c.cr(), w / 2, h * 0.66);
    cairo_scale(c.cr(), w * 0.36, h * 0.13);
    c.circle(0, 0, 1);
    c.restore();
    c.fillVertical(rgb(0xfff4d0), rgb(0xc8a868), h * 0.5, h * 0.8, true);
    c.stroke(kInk, 3);
    emblem(c, a.text("what"), w / 2, h * 0.37, h * 0.66, emblemColors(a), a.number("turn"));
    const double size = h * 0.17, plate = size * 1.7;
    c.notched(w * 0.1, h - plate - 2, w * 0.8, plate, 5);
    lacquer(c, state == "s" ? Tone::Ink : Tone::Cinnabar, h - plate, h);
    c.goldStroke(2);
    c.text(a.text("name"), w / 2, h - plate / 2 - 2,
           {.size = size, .strokeWidth = 2.5, .gold = true, .maxWidth = w * 0.7});
    c.restore();
    if (state == "d") c.multiply(rgb(0xc8b8a8));
    if (state == "s") c.grey(0.85, 0.72);
}
const Kind place("map_place", drawPlace);

void drawHere(Canvas& c, const Args& a) {  // a pointer that hops over the current place
    const double w = c.width(), h = c.height(), hop = std::abs(std::sin(a.number("phase") * kPi)) * h * 0.12;
    c.save();
    cairo_translate(c.cr(), w / 2, h * 0.92);
    cairo_scale(c.cr(), w * (0.3 - hop / h * 0.6), h * 0.05);
    c.circle(0, 0, 1);
    c.restore();
    c.fill({0, 0, 0, 0.4});
    Pen p(c, w / 2, h * 0.46 - hop + h * 0.04, w * 0.44, 0.08);
    p.curve({{0, 0.98, true},
             {-0.36, 0.36},
             {-0.74, -0.1},
             {-0.5, -0.7},
             {0, -0.88},
             {0.5, -0.7},
             {0.74, -0.1},
             {0.36, 0.36}})
        .paint(kCinnabar);
    p.circle(0, -0.18, 0.4).paint(kGold);
    p.c.star(0, -0.16, 0.28, 0.12, 5);
    p.flat(rgb(0xfffbe6));
}
const Kind here("map_here", drawHere);

void drawCloud(Canvas& c, const Args& a) {
    Random random = a.random();
    const double w = c.width(), h = c.height();
    c.blurred(2.2, [&](Canvas& soft) {
        for (int i = 0; i < 7; ++i) {
            const double size = random.range(0.36, 0.6) * w;
            soft.cloud(w * random.range(0.34, 0.56), h * random.range(0.5, 0.8), size);
            soft.fillVertical(rgb(0xffffff).alpha(0.96), rgb(0xd2e2e6).alpha(0.85), 0, h, true);
            soft.stroke(rgb(0x9ab4bc).alpha(0.5), 2);
        }
    });
}
const Kind cloud("map_cloud", drawCloud);

}  // namespace
