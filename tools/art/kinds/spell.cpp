// Spells of wood, water and fire, what gathers before a strike, and landings.
#include <algorithm>
#include <cmath>
#include <map>

#include "../lib/kind.h"
#include "../lib/pen.h"
#include "../lib/strokes.h"
#include "../lib/style.h"

using namespace art;

namespace {

// Paints single moments of spell effects. drawSpell builds a Moment from canvas and arguments,
// picks an effect by its look, lets it draw and then finishes the Moment. An effect keeps nothing
// between calls: it works out the whole picture from the Moment's time, place and seed, so moments
// can be drawn in any order. It draws on two layers, ink mostly for dark or solid shapes and light
// for bright ones. Time runs roughly from 0 to 1, and many spans begin below 0 so that the effect
// is already under way at the start.
constexpr double kPi = 3.14159265358979323846;

const Color kLeaf = rgb(0x7fd04f), kMoss = rgb(0x2e8a4a), kSea = rgb(0x3a92dc), kFoam = rgb(0xe8fbff),
            kEmber = rgb(0xff7a1e), kSun = rgb(0xffd050), kCoal = rgb(0xd0301a), kGhost = rgb(0x6f63f2),
            kVenom = rgb(0x9a4fc0), kWind = rgb(0xc6f2cf), kDust = rgb(0xd9bd8c);

void vine(Moment& s) {
    const double fade = 1 - rise(s.time, 0.66, 0.9);
    // Once faded out, the strands are skipped altogether. Each further strand is narrower, shorter
    // and later: the first is 54 wide and 150 tall, the fourth 30 and 102.
    for (int i = 0; i < 4 && fade > 0; ++i) {
        const double side = i % 2 ? 1 : -1, wide = 54 - i * 8, tall = 150 - i * 16,
                     grown = rise(s.time, i * 0.06 - 0.1, 0.5 + i * 0.05);
        // Runs from the ground at t = 0 to the top at t = 1, swinging from side to side while the
        // swing narrows to 0.55. Strokes and leaves both use it, which keeps the leaves on the
        // vine.
        const Way way = [&](double t) {
            return Point{s.x + side * wide * std::cos(t * 6.5 + i) * (1 - t * 0.45),
                         s.ground - t * tall - 6 * std::sin(t * 6.5)};
        };
        brushStroke(s.ink, way, {.width = 20, .dry = 0.1, .heavy = 0.3, .to = grown}, kInk.alpha(0.8 * fade),
                    s.seed + i);
        // The same path and seed as the dark stroke below it, but 6 narrower, which leaves a rim
        // of about 3 on either side.
        brushStroke(s.ink, way, {.width = 14, .dry = 0.1, .heavy = 0.3, .to = grown}, kMoss.lighter(0.12).alpha(fade),
                    s.seed + i);
        for (int leaf = 1; leaf < 9; ++leaf) {
            const double at = leaf / 9.0;
            // Places rise with the count, so the first one beyond the growing tip ends the loop.
            // With 0.5 grown, leaves 1 to 4 show, the fourth at 0.44. The size depends on how far
            // the tip has passed, so leaves unfold instead of popping up.
            if (at > grown) break;
            const Point p = way(at);
            drawBit(s.ink, Bit::Leaf, p.x + (leaf % 2 ? 9 : -9), p.y - 3, 27 * rise(grown - at, 0, 0.2),
                    leaf % 2 ? -0.6 : -2.5, kLeaf.alpha(fade));
        }
    }
    s.swarm(30, 0.6, 0.68, 0.42, [&](Random& r, double age, int) {
        // The root makes the leaves burst out fast and then slow down, while the term with age
        // squared lets them sink.
        const double angle = r.range(0, 2 * kPi), far = 95 * std::sqrt(age);
        drawBit(s.ink, Bit::Leaf, s.x + std::cos(angle) * far,
                s.heart - 10 + std::sin(angle) * far * 0.8 + 30 * age * age, r.range(15, 27) * (1 - age * 0.5),
                angle + 5 * age, kLeaf.alpha(1 - age * age));
    });
    glow(s.light, s.x, s.heart - 10, 70 * swell(s.time, 0.55, 0.64, 0.66, 0.9), kLeaf);
}

void wind(Moment& s) {
    const double fade = swell(s.time, -0.1, 0.15, 0.7, 1);
    for (int i = 0; i < 11; ++i) {
        // Rings are stacked from 6 to 171 above the ground. Squaring the height keeps the foot
        // slim and flares the top, from 18 to 80 before the wobble.
        const double up = i / 10.0, wide = 18 + 62 * up * up + 6 * std::sin(i * 2.1 + s.time * 9);
        const double x = s.x + 11 * std::sin(up * 4 + s.time * 10);
        const Way way = arc({x, s.ground - 6 - up * 165}, wide, wide * 0.27, i * 77 + s.time * 900, 0.62);
        brushStroke(s.ink, way, {.width = 15 + 5 * up, .dry = 0.7, .heavy = 0.6}, rgb(0x24503a).alpha(0.5 * fade),
                    s.seed + i);
        brushStroke(s.light, way, {.width = 9 + 4 * up, .dry = 0.6, .heavy = 0.65}, kWind.alpha(0.9 * fade),
                    s.seed + i);
    }
    s.swarm(14, 0, 0.6, 0.45, [&](Random& r, double age, int i) {
        // Steps of 2.4 radians are close to the golden angle, so leaves that follow one another
        // spread round the funnel without lining up.
        const double angle = i * 2.4 + age * 9, wide = 22 + 66 * age;
        drawBit(s.ink, Bit::Leaf, s.x + std::cos(angle) * wide, s.ground - 170 * age + std::sin(angle) * wide * 0.25,
                r.range(12, 20), angle * 2, kLeaf);
    });
}

void poison(Moment& s) {
    s.swarm(34, -0.25, 0.5, 0.55, [&](Random& r, double age, int i) {
        const double x = s.x + r.range(-52, 52) * (0.6 + age * 0.7), y = s.heart + 52 - age * 105 * r.range(0.5, 1);
        // Every third puff is moss green, and the odd ones are mixed darker, so the cloud doesn't
        // look like one flat colour.
        const Color color = (i % 3 ? kVenom : kMoss).mix(kInk, i % 2 ? 0.3 : 0.05);
        // The power shifts the peak of the sine forward: a puff is largest at about 0.31 of its
        // life, not halfway, and then shrinks while it thins out.
        drawBit(s.ink, Bit::Dust, x, y, r.range(58, 88) * std::sin(std::pow(age, 0.6) * kPi), 0,
                color.alpha(0.85 * (1 - age)));
    });
    s.swarm(12, 0.1, 0.6, 0.4, [&](Random& r, double age, int) {
        const double x = s.x + r.range(-55, 55), y = s.heart + 55 - age * 110,
                     size = r.range(5, 12) * rise(age, 0, 0.4);
        s.light.circle(x, y, size);
        // Keeps the path, as the rim below is stroked on the same circle.
        s.light.fill(kLeaf.alpha(0.35), true);
        s.light.stroke(kLeaf.lighter(0.35).alpha(1 - age * 0.4), 2);
        s.light.circle(x - size * 0.3, y - size * 0.35, size * 0.25);
        s.light.fill(rgb(0xffffff).alpha(0.9));
    });
}

void heal(Moment& s) {
    glow(s.light, s.x, s.heart + 25, 88 * swell(s.time, -0.2, 0.3, 0.5, 1), kLeaf.alpha(0.5));
    for (int i = 0; i < 2; ++i) {
        // The two strands mirror each other and cross where the cosine is zero, at t of about 0.22
        // and 0.67, that is 34 and 101 above the ground.
        const Way way = [&](double t) { return Point{s.x + (i ? 1 : -1) * 50 * std::cos(t * 7), s.ground - t * 150}; };
        brushStroke(
            s.light, way,
            {.width = 12, .dry = 0.4, .heavy = 0.75, .from = rise(s.time, 0.25, 1), .to = rise(s.time, -0.1, 0.7)},
            kLeaf.lighter(0.3), s.seed + i);
    }
    s.swarm(26, -0.1, 0.6, 0.5, [&](Random& r, double age, int i) {
        const double x = s.x + r.range(-66, 66) + 9 * std::sin(age * 7 + i), y = s.ground - r.range(0, 40) - 120 * age;
        const double size = 21 * std::sin(age * kPi);
        drawBit(s.light, i % 3 ? Bit::Spark : Bit::Leaf, x, y, size, i % 3 ? 0 : age * 4 + i,
                i % 3 ? kSun.mix(kLeaf, 0.5) : kLeaf);
    });
}

// A wave that rises and rolls over, with foam on its crest. Its foot stands on (x, y).
void wave(Moment& s, double x, double y, double size, double side, double alpha, uint32_t seed) {
    // Skips waves too small or faint to be seen; at the start and end of the water effect the size
    // comes down to nothing.
    if (size < 6 || alpha < 0.03) return;
    cairo_t* cr = s.light.cr();
    // The wave is painted as a group and blended once at the end. With alpha on each part, the
    // body would show through the streaks and foam.
    cairo_push_group(cr);
    {
        // The inner braces end the Pen's life before the group is popped, so whatever it undoes
        // when destroyed still falls inside the group.
        Pen pen(s.light, x, y, size, 0.05);
        // A side of -1 mirrors the wave. This follows the Pen, which has taken the foot as its
        // place, so the wave flips about its own foot. Popping the group restores the former
        // scale.
        cairo_scale(cr, side, 1);
        pen.inkColor = rgb(0x0e2f58);
        pen.curve({{-1.05, 0.04, true},
                   {-0.72, -0.3},
                   {-0.42, -0.86},
                   {0.04, -1.14},
                   {0.46, -1.02},
                   {0.66, -0.66, true},
                   {0.4, -0.8},
                   {0.16, -0.7},
                   {0.02, -0.42},
                   {0.16, -0.12},
                   {0.62, 0.04, true}})
            .paint(rgb(0x2f7fc8));
        // Water is drawn up into the crest.
        for (int i = 0; i < 5; ++i) {
            const double in = i * 0.13;
            pen.curve({{-0.82 + in * 1.5, 0},
                       {-0.52 + in * 0.8, -0.42 + in * 0.3},
                       {-0.24 + in * 0.45, -0.8 + in * 0.35},
                       {0.16 + in * 0.1, -0.98 + in * 0.32}},
                      false)
                .thin(i % 2 ? rgb(0x1c5a9c) : rgb(0xbfe6ff), 0.045);
        }
        // A generator of its own, started from the seed, gives the same foam each time the wave is
        // drawn with that seed.
        Random random(seed);
        for (int i = 0; i < 26; ++i) {
            // The foam follows an oval from the back of the crest over the top to the curling lip,
            // near (0.7, -0.62), and its blobs grow along the way from 0.7 to 1.2 of their size.
            const double at = i / 25.0, angle = -2.75 + at * 2.75;
            const double fx = 0.1 + 0.6 * std::cos(angle) + random.range(-0.05, 0.05),
                         fy = -0.62 + 0.52 * std::sin(angle) + random.range(-0.05, 0.05);
            pen.circle(fx, fy, random.range(0.045, 0.11) * (0.7 + 0.5 * at)).paint(rgb(0xeafaff), 0.12);
        }
    }
    cairo_pop_group_to_source(cr);
    cairo_paint_with_alpha(cr, alpha);
}

void water(Moment& s) {
    // Both waves reach full height by 0.32, sink from 0.5 and fade from 0.6. Roll carries the
    // smaller one left and the larger one right, from 34 and -20 off the middle to 8 and 6 at time
    // 1, so they close over the same spot.
    const double up = swell(s.time, -0.15, 0.32, 0.5, 0.9), fade = 1 - rise(s.time, 0.6, 0.88), roll = 26 * s.time;
    wave(s, s.x + 34 - roll, s.ground - 6, 70 * up, -1, fade, s.seed);
    wave(s, s.x - 20 + roll, s.ground + 2, 100 * up, 1, fade, s.seed + 9);
    s.swarm(30, 0.25, 0.5, 0.45, [&](Random& r, double age, int) {
        // These angles all point upwards, as y grows downwards. A drop sent straight up is 22.5
        // above its start at half its life, and the growing pull has it 15 below at the end.
        const double angle = r.range(-2.8, -0.35), far = 105 * age;
        drawBit(s.light, Bit::Drop, s.x + std::cos(angle) * far, s.heart + 15 + std::sin(angle) * far + 120 * age * age,
                r.range(9, 19), 0.3 * std::cos(angle), kSea.lighter(0.3).alpha(1 - age * age));
    });
    for (int i = 0; i < 2; ++i) {
        const double wide = 90 * rise(s.time, 0.2 + i * 0.2, 1.1);
        // Leaves out a ring that has barely opened, which would be a mere blot.
        if (wide > 5)
            brushStroke(s.light, arc({s.x, s.ground - 2}, wide, wide * 0.16, 0, 1), {.width = 7, .dry = 0.2},
                        kFoam.alpha(0.8 * (1 - s.time)), s.seed + 20 + i);
    }
}

void fireTongue(Moment& s, double x, double y, double size, double lean, const Color& outer, const Color& inner,
                double alpha) {
    // Draws one flame with its foot at (x, y), so lean and stretching leave the foot where it is.
    // The fill comes before the restore, which lets the shading from tip to foot lean with the
    // flame.
    const auto tongue = [&](Canvas& on, double scale, const Color& low, const Color& high) {
        cairo_save(on.cr());
        cairo_translate(on.cr(), x, y);
        cairo_rotate(on.cr(), lean);
        cairo_scale(on.cr(), 0.72, 1.15);
        on.flame(0, 0, size * scale);
        on.fillVertical(high.alpha(alpha), low.alpha(alpha), -size * scale, 0);
        cairo_restore(on.cr());
    };
    // Three flames on one foot, from large to small: a dark one on the ink layer that shows as a
    // rim, the body, and a pale core of 0.62.
    tongue(s.ink, 1.14, kInk.mix(outer, 0.3), kInk.mix(outer, 0.5));
    tongue(s.light, 1, inner, outer);
    tongue(s.light, 0.62, inner.lighter(0.75), inner);
}

void fire(Moment& s) {
    const double up = swell(s.time, -0.15, 0.28, 0.6, 1.02);
    s.swarm(30, -0.3, 0.62, 0.42, [&](Random& r, double age, int i) {
        // The factor up scales both height and size, so the whole fire grows out of the ground and
        // sinks back into it.
        const double x = s.x + r.range(-40, 40) * (1 - age * 0.6), y = s.ground - 130 * age * up;
        fireTongue(s, x, y, r.range(52, 84) * (1 - age * 0.65) * up, 0.22 * std::sin(i + s.time * 14),
                   i % 2 ? kCoal : kEmber, kSun, 1 - age * age);
    });
    s.swarm(22, 0, 0.6, 0.5, [&](Random& r, double age, int i) {
        drawBit(s.light, Bit::Spark, s.x + r.range(-60, 60) + 10 * std::sin(i + age * 8), s.ground - 190 * age,
                13 * (1 - age), 0, kSun);
    });
    glow(s.light, s.x, s.ground - 30, 42 * up, kEmber.alpha(0.6));
}

void soul(Moment& s) {
    const double inward = 1 - rise(s.time, 0.1, 0.85), fade = swell(s.time, -0.1, 0.15, 0.85, 1);
    for (int i = 0; i < 6; ++i) {
        const double angle = i * kPi / 3 + s.time * 5;
        // The spirits circle 86 from the heart at first and are drawn in to 12 by time 0.85; the
        // glow below peaks just after that.
        const double far = 12 + 74 * inward, x = s.x + std::cos(angle) * far,
                     y = s.heart + std::sin(angle) * far * 0.75;
        const Way tail = [&](double t) {
            // At t = 1 the tail ends exactly at the spirit; at t = 0 it lies 1.3 radians behind
            // and slightly further out.
            const double a = angle - (1 - t) * 1.3;
            return Point{s.x + std::cos(a) * far * (1.08 - t * 0.08), s.heart + std::sin(a) * far * 0.75};
        };
        brushStroke(s.ink, tail, {.width = 20, .dry = 0.6, .heavy = 0.85}, rgb(0x1c1450).alpha(0.7 * fade), s.seed + i);
        brushStroke(s.light, tail, {.width = 13, .dry = 0.6, .heavy = 0.85}, kGhost.alpha(0.9 * fade), s.seed + i);
        fireTongue(s, x, y + 16, 42, angle * 0 + 0.15 * std::sin(i + s.time * 9), kGhost, rgb(0x9fd8ff), fade);
    }
    glow(s.light, s.x, s.heart, 74 * swell(s.time, 0.6, 0.86, 0.88, 1.1), kGhost.lighter(0.3));
}

void gather(Moment& s) {
    struct Look {
        Bit bit;
        Color color;
        // Size before the random factor of 0.6 to 1.2 is applied.
        double size;
    };
    const Look looks[] = {{Bit::Spark, kSun, 17},   {Bit::Spark, kSun, 17},
                          {Bit::Leaf, kLeaf, 24},   {Bit::Drop, kSea.lighter(0.3), 19},
                          {Bit::Flame, kEmber, 24}, {Bit::Stone, rgb(0xc59a5a), 18}};
    // Elements 0 and 1 look alike, and the clamp lets a number above 5 fall back to the stones
    // instead of reading past the table.
    const Look& look = looks[std::clamp(s.element, 0, 5)];
    s.swarm(36, -0.3, 0.55, 0.42, [&](Random& r, double age, int i) {
        // Bits start 96 out and fall inwards ever faster: at half their life they are still 72
        // away, at the end they are at the heart.
        const double angle = i * 2.4 + age * 2.2, far = 96 * (1 - age * age);
        const double px = s.x + std::cos(angle) * far, py = s.heart + std::sin(angle) * far * 0.85;
        Canvas& on = look.bit == Bit::Stone || look.bit == Bit::Leaf ? s.ink : s.light;
        drawBit(on, look.bit, px, py, look.size * r.range(0.6, 1.2) * rise(age, 0, 0.25),
                look.bit == Bit::Flame ? 0 : angle, look.color.alpha(1 - age * 0.3));
    });
    for (int i = 0; i < 3; ++i) {
        // The rings close one after another, the first by 0.75 and the third by 0.95, and each is
        // dropped once its radius is 6 or less.
        const double far = 92 * (1 - rise(s.time, i * 0.15 - 0.1, 0.75 + i * 0.1));
        if (far > 6)
            brushStroke(s.light, arc({s.x, s.heart}, far, far * 0.85, i * 120 + s.time * 300, 0.4),
                        {.width = 9, .dry = 0.5, .heavy = 0.7}, look.color.lighter(0.3).alpha(0.8), s.seed + i);
    }
    glow(s.light, s.x, s.heart, 60 * swell(s.time, 0.2, 0.8, 0.85, 1.1), look.color);
}

// Dust in two wings at the feet of one who lands.
void landing(Moment& s) {
    const double y = s.ground, fade = 1 - rise(s.time, 0.4, 1);
    // The root makes the ring shoot out at once and then slow down, like dust pushed aside by the
    // landing.
    const double wide = 88 * std::sqrt(rise(s.time, -0.2, 0.9));
    brushStroke(s.ink, arc({s.x, y}, wide, wide * 0.26, 10, 1), {.width = 12, .dry = 0.7},
                rgb(0x3a2d20).alpha(0.4 * fade), s.seed);
    brushStroke(s.ink, arc({s.x, y}, wide, wide * 0.26, 200, 1), {.width = 7, .dry = 0.6},
                kDust.lighter(0.3).alpha(fade), s.seed + 1);
    s.swarm(22, -0.25, 0, 0.95, [&](Random& r, double age, int i) {
        // Even and odd bits go to opposite sides, which makes the two wings.
        const double side = i % 2 ? 1 : -1, far = (16 + 70 * std::sqrt(age)) * r.range(0.6, 1.1);
        drawBit(s.ink, Bit::Dust, s.x + side * far, y - 4 - 26 * age * r.unit(), (20 + 36 * age) * r.range(0.7, 1.2), 0,
                kDust.lighter(0.25).alpha(1 - age));
    });
}

// A formation wakes: its sign flares up in a ring of brush strokes.
void flash(Moment& s) {
    // The signs and the colours below share one index. A new sign needs an entry in both, and a
    // higher upper bound in the clamp.
    constexpr const char* signs[] = {"", "金", "木", "水", "火", "土", "天", "地", "风", "雷"};
    const Color colors[] = {kSun,          kSun,          kLeaf,         kSea,  kEmber,
                            rgb(0xd09a4a), rgb(0xf4e6b0), rgb(0xa77a52), kWind, rgb(0xb9a4ff)};
    const int number = std::clamp(s.element, 0, 9);
    // The radius comes from the centre's own x, so unlike the other effects, which use fixed
    // pixels, this one grows with the picture.
    const double radius = s.x * 0.78, fade = swell(s.time, -0.1, 0.2, 0.6, 1);
    for (int i = 0; i < 3; ++i)
        brushStroke(s.light,
                    arc({s.x, s.heart}, radius * (0.8 + 0.2 * s.time), radius * (0.8 + 0.2 * s.time),
                        i * 120 + s.time * 200, 0.28),
                    {.width = radius * 0.16, .dry = 0.5, .heavy = 0.7}, colors[number].alpha(fade), s.seed + i);
    glow(s.light, s.x, s.heart, radius * 1.1, colors[number].alpha(0.6 * fade));
    s.light.textPath(signs[number], s.x, s.heart, radius * (0.8 + 0.35 * s.time));
    // Keeps the path of the sign for the dark outline stroked next.
    s.light.fill(colors[number].lighter(0.7).alpha(fade), true);
    s.light.stroke(colors[number].darker(0.5).alpha(fade), 2.5);
}

// The keys are the values that the argument "look" may take; an effect that isn't entered here
// can't be reached from outside.
const std::map<std::string, void (*)(Moment&)> looks = {
    {"vine", vine}, {"wind", wind}, {"poison", poison}, {"heal", heal},       {"water", water},
    {"fire", fire}, {"soul", soul}, {"gather", gather}, {"landing", landing}, {"flash", flash}};

void drawSpell(Canvas& c, const Args& a) {
    Moment moment(c, a);
    // An unknown look makes at() throw std::out_of_range, so a misspelt name stops the drawing
    // instead of leaving an empty picture.
    looks.at(a.text("look"))(moment);
    // Has to follow the effect, which has drawn only on the Moment's ink and light layers and not
    // on the canvas itself.
    moment.finish();
}
const Kind spell("spell", drawSpell);

}  // namespace
