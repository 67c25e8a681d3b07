// What flies from one fighter to another. Pictures fly to the right, animations upwards.
#include <cmath>
#include <map>
#include <stdexcept>

#include "../lib/kind.h"
#include "../lib/pen.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

// What a look needs to draw itself: the canvas, the phase as time, and the size of the picture.
// The canvas is only referred to and must outlive the Flight. Positions are mostly fractions of w
// and h, so looks scale with the picture.
struct Flight {
    Canvas& c;
    double time, w, h;

    // The shading runs over the height of the whole picture, not of the part, so all parts share
    // one light: those near the top come out lighter than those near the bottom.
    void part(const std::vector<std::pair<double, double>>& edge, const Color& color, double line = 2.2) const {
        c.polygon(edge);
        c.fillVertical(color.lighter(0.35), color.darker(0.25), 0, h, true);
        c.stroke(kInk, line);
    }
    // Four dry strokes from the left edge, ending by turns at 0.5 w and 0.6 w. Call it before
    // drawing the body, which has to lie over them.
    void streaks(const Color& color) const {
        for (int i = 0; i < 4; ++i) {
            const double y = h * (0.26 + 0.16 * i);
            brushStroke(c, bend({0, y}, {w * 0.25, y}, {w * (0.5 + 0.1 * (i % 2)), y}),
                        {.width = h * 0.12, .dry = 0.7, .heavy = 0.8}, color.alpha(0.6), 3 + i);
        }
    }
};

void arrow(Flight& f) {
    const double y = f.h / 2;
    f.streaks(kGoldLight);
    f.part({{f.w * 0.14, y - 1.6}, {f.w * 0.82, y - 1.6}, {f.w * 0.82, y + 1.6}, {f.w * 0.14, y + 1.6}}, rgb(0xa87a4a),
           1.6);
    // The side mirrors one feather across the shaft. Both meet the axis at the same two points, so
    // they close over the shaft without a gap.
    for (const double side : {-1.0, 1.0})
        f.part({{f.w * 0.04, y + side * f.h * 0.34},
                {f.w * 0.16, y + side * f.h * 0.34},
                {f.w * 0.27, y},
                {f.w * 0.13, y}},
               kCinnabar, 1.6);
    f.part({{f.w * 0.79, y - f.h * 0.27}, {f.w - 2, y}, {f.w * 0.79, y + f.h * 0.27}, {f.w * 0.84, y}}, rgb(0xd8e0e8),
           1.8);
}

void sword(Flight& f) {
    const double y = f.h / 2, edge = f.h * 0.17;
    // The glow is drawn first and 1.6 times as wide as the blade, so that it shows around it.
    f.c.blurred(5, [&](Canvas& on) {
        on.polygon({{f.w * 0.1, y - edge * 1.6}, {f.w - 6, y}, {f.w * 0.1, y + edge * 1.6}});
        on.fill(rgb(0x9fd8ff));
    });
    f.part(
        {{f.w * 0.28, y - edge}, {f.w * 0.88, y - edge}, {f.w - 3, y}, {f.w * 0.88, y + edge}, {f.w * 0.28, y + edge}},
        rgb(0xe4f6ff), 1.6);
    // The false keeps the path open: two points make a single line, here the ridge of the blade.
    f.c.polygon({{f.w * 0.3, y}, {f.w * 0.95, y}}, false);
    f.c.stroke(rgb(0x6ab0e0), 1.6);
    // The guard comes after the blade and covers its blunt end: it spans 0.24 w to 0.29 w, and the
    // blade starts at 0.28 w. The grip then ends where the guard begins.
    f.part({{f.w * 0.24, y - f.h * 0.36},
            {f.w * 0.29, y - f.h * 0.3},
            {f.w * 0.29, y + f.h * 0.3},
            {f.w * 0.24, y + f.h * 0.36}},
           kGold, 1.6);
    f.part({{f.w * 0.06, y - edge * 0.6},
            {f.w * 0.24, y - edge * 0.6},
            {f.w * 0.24, y + edge * 0.6},
            {f.w * 0.06, y + edge * 0.6}},
           kCinnabarDark, 1.6);
}

void stone(Flight& f) {
    drawBit(f.c, Bit::Stone, f.w / 2, f.h / 2, f.w * 0.88, 0.4, rgb(0xb98a4a));
}

void staff(Flight& f) {
    const double y = f.h / 2, r = f.h * 0.2;
    f.streaks(kGoldLight);
    f.part({{f.w * 0.04, y - r}, {f.w * 0.97, y - r}, {f.w * 0.97, y + r}, {f.w * 0.04, y + r}}, rgb(0x4a4f5c));
    // The bands reach from 0.03 w to 0.17 w and from 0.84 w to 0.98 w, a little past both ends of
    // the rod, and are 1.3 times as thick, so they cap it.
    for (const double from : {0.03, 0.84})
        f.part({{f.w * from, y - r * 1.3},
                {f.w * (from + 0.14), y - r * 1.3},
                {f.w * (from + 0.14), y + r * 1.3},
                {f.w * from, y + r * 1.3}},
               kGold);
}

// The front of a wave, seen from above: it rolls to the right, or turned round to the left.
void wave(Flight& f) {
    // Eleven strokes from top to bottom form the front. The bulge is 0 at both ends and 1 in the
    // middle, which carries the crest from 0.34 w out to 0.7 w and makes its strokes thicker
    // there. Each has a dark, longer stroke beneath a lighter one.
    for (int i = 0; i < 11; ++i) {
        const double at = i / 10.0, y = f.h * (0.06 + 0.88 * at), bulge = std::sin(at * kPi),
                     x = f.w * (0.34 + 0.36 * bulge), size = f.h * (0.11 + 0.05 * bulge);
        brushStroke(f.c, bend({x - f.w * 0.42, y + size * 0.3}, {x - size, y - size * 0.2}, {x + size * 0.6, y}),
                    {.width = size * 1.7, .dry = 0.5, .heavy = 0.8}, rgb(0x1c5a94).alpha(0.9), 10 + i);
        brushStroke(f.c, bend({x - f.w * 0.3, y}, {x - size, y - size * 0.3}, {x + size * 0.6, y}),
                    {.width = size * 1.15, .dry = 0.4, .heavy = 0.8}, rgb(0x3f9ae0), 30 + i);
    }
    // Foam along the same curve, a little ahead of the crest: about 0.79 w in the middle. The
    // fixed seed gives the same drops every time.
    Random random(4);
    for (int i = 0; i < 120; ++i) {
        const double at = random.unit(), bulge = std::sin(at * kPi), r = random.range(3, 11);
        f.c.circle(f.w * (0.42 + 0.37 * bulge) + random.range(-16, 14), f.h * (0.05 + 0.9 * at), r);
        f.c.fill(rgb(0xf2fcff).darker(random.unit() * 0.12), true);
        f.c.stroke(rgb(0x6ab4e4).alpha(0.8), 1.3);
    }
}

void dragon(Flight& f) {
    // The line of the body, from the head at t = 0 to the tail at t = 1, which lies lower since
    // the dragon flies upwards. The sway grows from 0.4 to the full 0.22 w towards the tail. Time
    // goes through one whole period, so phase 1 looks like phase 0.
    const auto spine = [&](double t) {
        return Point{f.w / 2 + f.w * 0.22 * std::sin(t * 7 + f.time * 2 * kPi) * (0.4 + 0.6 * t),
                     f.h * (0.19 + 0.77 * t)};
    };
    const Color body = rgb(0x2f9e7c);
    // Ink first, then a narrower stroke on the same line: the difference leaves an outline of 0.04
    // w on each side. Legs, mane and whiskers are done in the same way.
    brushStroke(f.c, spine, {.width = f.w * 0.3, .dry = 0, .heavy = 0.25}, kInk, 1);
    brushStroke(f.c, spine, {.width = f.w * 0.22, .dry = 0, .heavy = 0.25}, body, 2);
    for (int i = 2; i < 15; ++i) {  // a comb along the back, legs at two places
        // A second point slightly further on gives the direction of the body, and turning it by a
        // quarter gives the way to the side for the legs. The length cannot be 0, as the line
        // keeps going down by 0.77 h over its whole run.
        const Point p = spine(i / 16.0), next = spine(i / 16.0 + 0.03);
        const double nx = -(next.y - p.y), ny = next.x - p.x, length = std::hypot(nx, ny),
                     size = f.w * 0.085 * (1.15 - i / 16.0);
        drawBit(f.c, Bit::Flame, p.x, p.y - size * 0.4, size * 2.3, 0, kGold);
        if (i == 5 || i == 10) {
            for (const double side : {-1.0, 1.0}) {
                const Point foot{p.x + side * nx / length * f.w * 0.3, p.y + side * ny / length * f.w * 0.3 + 9};
                brushStroke(f.c, bend(p, {foot.x, p.y - 4}, foot), {.width = f.w * 0.09, .dry = 0}, kInk, 3);
                brushStroke(f.c, bend(p, {foot.x, p.y - 4}, foot), {.width = f.w * 0.055, .dry = 0}, body.lighter(0.2),
                            3);
            }
        }
    }
    // The head comes after the body and so covers its upper end.
    const Point head = spine(0.0);
    const double r = f.w * 0.17;
    for (const double side : {-1.0, 1.0}) {
        // Points are given in head radii from the middle of the head, for the right side; side
        // mirrors them. That way hair, horns and whiskers move along with the head.
        const auto hair = [&](Point over, Point to, double width, const Color& color) {
            const Way way = bend({head.x + side * r * 0.45, head.y}, {head.x + side * over.x * r, head.y + over.y * r},
                                 {head.x + side * to.x * r, head.y + to.y * r});
            brushStroke(f.c, way, {.width = width + 4, .dry = 0, .heavy = 0.3}, kInk, 5);
            brushStroke(f.c, way, {.width = width, .dry = 0, .heavy = 0.3}, color, 5);
        };
        for (const double out : {1.5, 1.15, 0.7})
            hair({out * 0.9, 0.7}, {out, 2.5 - out * 0.5}, 11, kCinnabar.mix(kGold, out - 0.7));  // mane
        hair({0.9, 0.9}, {1.35, 2.4}, 6, kGoldLight);                                             // horns lie back
        hair({1.1, 1.3}, {1.75, 1.5}, 4, kGoldLight);
        // The end of a whisker swings between -0.1 and 0.9 radii in height, in one period like the
        // body, so it does not jump when the animation starts again.
        hair({1.5, -1.7}, {2.1, 0.4 + 0.5 * std::sin(f.time * 2 * kPi)}, 2.5, kGoldLight);  // whiskers
    }
    // The unit of this pen is the head radius. The snout points to negative y, which is up, the
    // direction of flight.
    Pen pen(f.c, head.x, head.y, r, 0.13);
    pen.curve({{0, -1.45},
               {0.42, -1.3},
               {0.4, -0.7},
               {0.85, -0.15},
               {0.72, 0.6},
               {0, 0.85},
               {-0.72, 0.6},
               {-0.85, -0.15},
               {-0.4, -0.7},
               {-0.42, -1.3}})
        .paint(body.lighter(0.18));
    pen.mirrored([&] {
        pen.curve({{0.2, -0.2}, {0.66, -0.42}, {0.74, 0.02}, {0.36, 0.12}}).paint(kGoldLight, 0.1);
        pen.oval(0.5, -0.12, 0.08, 0.17).flat(kInk);
        pen.oval(0.2, -1.14, 0.08, 0.06).flat(kInk);
    });
    pen.curve({{0, -0.85}, {0.14, -0.2}, {0, 0.6}, {-0.14, -0.2}}).paint(kGold, 0.2);
}

void bird(Flight& f) {
    // One full beat of the wings while the phase goes from 0 to 1.
    const double beat = std::sin(f.time * 2 * kPi), x = f.w / 2, y = f.h * 0.5;
    const Color feather = rgb(0xf0b040);
    // For i of -1 the remainder is -1, which counts as true like 1, so the colours of the five
    // tail feathers are the same on both sides.
    for (int i = -2; i <= 2; ++i)
        brushStroke(f.c, bend({x, y + f.h * 0.1}, {x + i * 5, y + f.h * 0.3}, {x + i * 14, y + f.h * 0.47}),
                    {.width = 11, .dry = 0.2, .heavy = 0.6}, i % 2 ? kCinnabar : feather, 9);
    for (const double side : {-1.0, 1.0}) {
        // The reach changes between 0.39 w and 0.47 w from the middle, so the wing tips stay
        // inside the picture.
        const double reach = f.w * (0.43 + 0.04 * beat);
        // The outermost feather is drawn first and the inner ones overlap it. The beat is
        // multiplied by at, so the feather at the body does not rise or fall while the outermost
        // moves by the full 0.09 h.
        for (int i = 7; i >= 0; --i) {
            const double at = i / 7.0;
            const Point root{x + side * reach * at * 0.62, y - f.h * 0.13 * std::sin(at * 2.4) + f.h * 0.02},
                tip{x + side * (reach * (0.32 + 0.68 * at)), y + f.h * (0.3 - 0.26 * at) + beat * f.h * 0.09 * at};
            const Way quill = bend(root, {(root.x + tip.x) / 2 + side * 8, (root.y + tip.y) / 2 - 10}, tip);
            brushStroke(f.c, quill, {.width = 21, .dry = 0.15, .heavy = 0.5}, kInk, 20 + i);
            brushStroke(f.c, quill, {.width = 15, .dry = 0.15, .heavy = 0.5}, feather.mix(kCinnabar, at * 0.7), 20 + i);
        }
    }
    // The dark stroke is wider than the light one after it and longer at both ends, so the outline
    // closes around the body too.
    brushStroke(f.c, bend({x, y + f.h * 0.22}, {x, y}, {x, y - f.h * 0.36}), {.width = 34, .dry = 0, .heavy = 0.45},
                kInk, 2);
    brushStroke(f.c, bend({x, y + f.h * 0.2}, {x, y}, {x, y - f.h * 0.33}), {.width = 25, .dry = 0, .heavy = 0.45},
                feather.lighter(0.25), 3);
    f.part({{x - 5, y - f.h * 0.34}, {x, y - f.h * 0.46}, {x + 5, y - f.h * 0.34}}, kGoldDark, 1.6);
}

// A crescent between two arcs that bend to the right.
void crescent(Canvas& c, double x, double y, double r, double thick, const Color& color, double opacity) {
    const auto shape = [&](Canvas& on, double width) {
        std::vector<std::pair<double, double>> edge;
        constexpr int steps = 24;
        constexpr double reach = 1.25;  // to either side, in radians
        for (int i = -steps; i <= steps; ++i)
            edge.emplace_back(x + r * std::cos(reach * i / steps), y + r * std::sin(reach * i / steps));
        for (int i = steps; i >= -steps; --i) {
            // The thickness is the full width in the middle, three quarters of it halfway out and
            // 0 at both ends, where the inner arc meets the outer one in a point. The inner arc
            // runs backwards so that the outline closes without crossing itself.
            const double at = double(i) / steps, in = r - width * (1 - at * at);
            edge.emplace_back(x + in * std::cos(reach * at), y + in * std::sin(reach * at));
        }
        on.polygon(edge);
    };
    c.blurred(
        thick * 0.35,
        [&](Canvas& on) {
            shape(on, thick * 1.5);
            on.fill(color);
        },
        opacity);
    shape(c, thick);
    c.fill(color.lighter(0.45).alpha(opacity));
    shape(c, thick * 0.45);
    c.fill(rgb(0xffffff).alpha(opacity));
}

// What a blow sends through the air: one large arc, or several behind or above each other.
void arc(Flight& f) {
    // The second, thinner arc has its centre further left and a smaller radius, so it trails
    // behind the first at half the opacity.
    crescent(f.c, f.w * 0.1, f.h / 2, f.h * 0.46, f.h * 0.17, rgb(0x8fd0ff), 1);
    crescent(f.c, -f.w * 0.12, f.h / 2, f.h * 0.4, f.h * 0.07, rgb(0x8fd0ff), 0.5);
}
void claws(Flight& f) {
    for (int i = 0; i < 3; ++i)
        crescent(f.c, f.w * (0.12 + 0.14 * (i % 2)), f.h * (0.27 + 0.23 * i), f.h * 0.24, f.h * 0.08, rgb(0xffa040), 1);
}
void shock(Flight& f) {
    // Each arc behind the first is smaller, thinner and weaker: the opacities are 1, 0.7 and 0.4.
    for (int i = 0; i < 3; ++i)
        crescent(f.c, f.w * (0.14 - 0.24 * i), f.h / 2, f.h * (0.46 - 0.07 * i), f.h * (0.2 - 0.05 * i), rgb(0xffcf5a),
                 1 - 0.3 * i);
}
void rings(Flight& f) {
    // All four share one centre left of the picture, with radii from 0.16 h to 0.46 h, and grow
    // stronger outwards, from 0.5 to 0.98.
    for (int i = 0; i < 4; ++i)
        crescent(f.c, -f.w * 0.1, f.h / 2, f.h * (0.16 + 0.1 * i), f.h * 0.055, rgb(0x9c8cff), 0.5 + 0.16 * i);
}
void gust(Flight& f) {
    for (int i = 0; i < 5; ++i) {
        // The middle line goes furthest, to 0.98 w, and the outer two end at 0.72 w, which gives
        // the gust a blunt point.
        const double y = f.h * (0.14 + 0.18 * i), tip = f.w * (0.98 - 0.13 * std::abs(i - 2));
        brushStroke(f.c, bend({f.w * 0.06 * i, y + 10}, {tip * 0.6, y - 16}, {tip, y + 6}),
                    {.width = f.h * 0.15, .dry = 0.6, .heavy = 0.9}, rgb(i % 2 ? 0xe8fff0 : 0x9fe0bc).alpha(0.9),
                    3 + i);
    }
}
void leaves(Flight& f) {
    f.streaks(rgb(0x8fd05a));
    for (int i = 0; i < 6; ++i)
        drawBit(f.c, Bit::Leaf, f.w * (0.3 + 0.13 * i), f.h * (0.5 + 0.27 * std::sin(i * 2.3)), f.h * 0.42,
                1.2 + i * 0.5, rgb(i % 2 ? 0x5fae3a : 0x9ad65a));
}
void spark(Flight& f) {
    const double x = f.w * 0.72, y = f.h / 2;
    f.c.blurred(7, [&](Canvas& on) {
        on.circle(x, y, f.h * 0.3);
        on.fill(rgb(0x6aa8ff));
    });
    Random random(7);
    for (int i = 0; i < 7; ++i) {
        // The first three bolts trail to the left, 0.3 radians apart and 1.1 h long. The other
        // four are short, 0.42 h, and spread around the centre.
        const double angle = i < 3 ? kPi + (i - 1) * 0.3 : i * 1.4, length = f.h * (i < 3 ? 1.1 : 0.42);
        std::vector<std::pair<double, double>> bolt;
        for (int k = 0; k <= 5; ++k) {
            // The offset is taken across the bolt, which makes it jagged without changing its
            // length. At k = 0 it is 0, so that the bolts all start at the centre.
            const double at = k / 5.0, off = k == 0 ? 0 : random.range(-0.09, 0.09) * f.h;
            bolt.emplace_back(x + length * at * std::cos(angle) - off * std::sin(angle),
                              y + length * at * std::sin(angle) + off * std::cos(angle));
        }
        f.c.polygon(bolt, false);
        f.c.stroke(rgb(0x8cc0ff), 5, true);
        f.c.stroke(rgb(0xffffff), 2);
    }
    f.c.circle(x, y, f.h * 0.13);
    f.c.fill(rgb(0xffffff));
}
// The light of a weapon that is swung from behind the shoulder, around the middle of the picture.
void swing(Flight& f) {
    // The centre of the arc is the middle of the picture, so turning the picture about its middle
    // moves the light along its own circle.
    crescent(f.c, f.w / 2, f.h / 2, f.h * 0.46, f.h * 0.15, rgb(0xbfe0ff), 1);
}

// The words accepted for "look". A new look needs its function above and an entry here.
const std::map<std::string, void (*)(Flight&)> looks = {
    {"arc", arc},       {"claws", claws}, {"shock", shock}, {"rings", rings},   {"gust", gust},
    {"leaves", leaves}, {"spark", spark}, {"swing", swing}, {"arrow", arrow},   {"sword", sword},
    {"stone", stone},   {"staff", staff}, {"wave", wave},   {"dragon", dragon}, {"bird", bird}};

void drawMissile(Canvas& c, const Args& a) {
    // An unknown look throws before anything is drawn. The phase becomes the time of the flight,
    // which only dragon and bird read; the other looks come out the same for each phase.
    const auto look = looks.find(a.text("look"));
    if (look == looks.end()) throw std::runtime_error("nothing that flies is called " + a.text("look"));
    Flight flight{c, a.number("phase"), double(c.width()), double(c.height())};
    look->second(flight);
}
const Kind missile("missile", drawMissile);

}  // namespace
