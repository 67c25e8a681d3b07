// Icons of items, equipment, skills and destinies, and the pedestals of heroes.
#include <algorithm>
#include <cmath>

#include "../lib/emblem.h"
#include "../lib/kind.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

// Wedges from the centre, each as wide as the gap after it: with 12 rays the step is 30 degrees
// and a wedge covers 15. A count of 0 draws nothing.
void rays(Canvas& c, double x, double y, double reach, int count, const Color& color) {
    for (int i = 0; i < count; ++i) {
        const double angle = i * 2 * kPi / count, half = kPi / count / 2;
        c.polygon({{x, y},
                   {x + reach * std::cos(angle - half), y + reach * std::sin(angle - half)},
                   {x + reach * std::cos(angle + half), y + reach * std::sin(angle + half)}});
        c.fill(color);
    }
}

// A tile in the colour of the quality, with more light for better ones. "broken" leaves a shard of it.
void drawItemIcon(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height();
    const int quality = a.integer("quality", 1);
    const Color color = qualityColor(quality);
    // The picture is made on a canvas of its own because a broken item shows it twice, once weakly
    // over the whole square and once within the shard.
    Canvas tile(c.width(), c.height());
    tile.rect(0, 0, w, h);
    tile.fillRadial(color.mix(kLacquer, 0.3), color.mix(kNight, 0.82), w / 2, h * 0.45, w * 0.72);
    // Quality 3 gets 10 rays at opacity 0.14, quality 5 gets 14 at 0.2. Their reach of w goes past
    // the corners of a square tile, about 0.71 w away, so the ray ends stay out of sight.
    if (quality >= 3) rays(tile, w / 2, h / 2, w, 4 + quality * 2, color.lighter(0.4).alpha(0.05 + 0.03 * quality));
    castEmblem(tile, a, w / 2, h / 2, w * 0.84);
    tile.rect(0, 0, w, h);
    tile.stroke(kInk.alpha(0.8), 4);
    if (!a.flag("broken")) {
        c.draw(tile);
        return;
    }
    c.rect(0, 0, w, h);
    c.fillVertical(rgb(0x3d4248), rgb(0x17191c), 0, h);
    c.draw(tile, 0, 0, 0.16);
    const std::vector<std::pair<double, double>> shard{
        {w * 0.1, h * 0.2},  {w * 0.48, h * 0.05}, {w * 0.62, h * 0.2}, {w * 0.93, h * 0.24}, {w * 0.82, h * 0.52},
        {w * 0.92, h * 0.7}, {w * 0.6, h * 0.94},  {w * 0.44, h * 0.8}, {w * 0.16, h * 0.86}, {w * 0.22, h * 0.55}};
    c.polygon(shard);
    // The clip has to be lifted before the gold edge is drawn, or the outer half of that line
    // would be cut away. Hence the save here and the second laying of the shard's path after the
    // restore.
    c.save();
    cairo_clip_preserve(c.cr());
    c.draw(tile);
    c.restore();
    c.polygon(shard);
    c.goldStroke(2.4);
}
const Kind itemIcon("item_icon", drawItemIcon);

// type 0 heals (round leaf edge), 1 strikes (square), 2 casts (octagon), 3 always works (circle of gold)
void drawSkillIcon(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height(), x = w / 2, y = h / 2, r = w / 2 - 3;
    static const char* const kGrounds[] = {"jade", "cinnabar", "azure", "gold"};
    // The clamp keeps the index inside kGrounds, so type 7 is drawn as 3. An argument "ground"
    // replaces the tone of the type but leaves the shape as it is.
    const int type = std::clamp(a.integer("type", 1), 0, 3);
    const Color ground = toneColor(toneOf(a.text("ground", kGrounds[type])));
    // Only lays the path around the centre; the caller then clips or strokes it. The factor "by"
    // scales the shape, and 1 is full size.
    const auto shape = [&](double by) {
        if (type == 1) {
            c.rect(x - r * by, y - r * by, 2 * r * by, 2 * r * by, r * 0.2);
        } else if (type == 2) {
            // The corners lie half a step off the axes, so the octagon stands on a flat side. They
            // are pushed out to 1.06 r, which puts the flat sides at 1.06 * cos(22.5 degrees),
            // about 0.98 r.
            std::vector<std::pair<double, double>> corners;
            for (int i = 0; i < 8; ++i)
                corners.emplace_back(x + r * by * 1.06 * std::cos((i + 0.5) * kPi / 4),
                                     y + r * by * 1.06 * std::sin((i + 0.5) * kPi / 4));
            c.polygon(corners);
        } else if (type == 0) {
            // Four lobes; each arc ends where the next begins.
            const double d = r * by, out = d * 0.34, from = kPi * 0.828;
            cairo_new_path(c.cr());
            for (int i = 0; i < 4; ++i) {
                const double angle = kPi * 1.25 + i * kPi / 2;
                cairo_arc(c.cr(), x + out * 1.414 * std::cos(angle), y + out * 1.414 * std::sin(angle), d * 0.66,
                          from + i * kPi / 2, from + i * kPi / 2 + kPi * 0.844);
            }
            cairo_close_path(c.cr());
        } else {
            c.circle(x, y, r * by);
        }
    };
    shape(1);
    // Ground, rays and arcs are held inside the shape by this clip. It ends before the emblem,
    // which may therefore stand over the edge.
    c.save();
    cairo_clip_preserve(c.cr());
    c.fillRadial(ground.lighter(0.22), ground.darker(0.72), x, y * 0.85, r * 1.35);
    if (a.flag("rare")) rays(c, x, y, w, 12, kGoldLight.alpha(0.16));
    for (int i = 0; i < 3; ++i) {
        // cairo_arc draws a line from the current point to its start, so each arc needs a fresh
        // path. The radii are 0.55, 0.75 and 0.95 r.
        cairo_new_path(c.cr());
        cairo_arc(c.cr(), x, y, r * (0.55 + 0.2 * i), i * 1.9, i * 1.9 + 2.4);
        c.stroke(ground.lighter(0.6).alpha(0.22), r * 0.06);
    }
    c.restore();
    castEmblem(c, a, x, y, w * (type == 0 || type == 3 ? 0.7 : 0.76) * (a.number("turn") != 0 ? 1.12 : 1));
    // The path has been replaced by the arcs since the clip was set, so the outline is laid once
    // more. It comes last and lies over the emblem.
    shape(1);
    c.goldStroke(a.flag("rare") ? 4 : 2.6);
}
const Kind skillIcon("skill_icon", drawSkillIcon);

void drawDestiny(Canvas& c, const Args& a) {
    // Phase 1 is one full turn, which brings the glow and the inner clouds back to where they were
    // at phase 0.
    const double w = c.width(), x = w / 2, y = c.height() / 2.0, r = w * 0.36, phase = a.number("phase"),
                 turn = 2 * kPi * phase;
    const Color color = toneColor(toneOf(a.text("tone")));
    glow(c, x, y, w * 0.5, color.lighter(0.35), 0.75 + 0.2 * std::sin(turn));
    c.circle(x, y, r);
    c.save();
    cairo_clip_preserve(c.cr());
    c.fillRadial(color.lighter(0.35), color.darker(0.68), x - r * 0.25, y - r * 0.35, r * 1.5);
    for (int i = 0; i < 3; ++i) {  // clouds of light turn inside
        // 2.094 is a third of a turn in radians, so the three clouds stay evenly spread.
        const double angle = turn + i * 2.094;
        glow(c, x + r * 0.55 * std::cos(angle), y + r * 0.55 * std::sin(angle), r * 0.6, color.lighter(0.65), 0.45);
    }
    c.restore();
    castEmblem(c, a, x, y, r * 1.42);
    // The wide dark line goes first and keeps its path, then the lighter one of half the width
    // covers its middle and leaves a dark rim on both sides.
    c.circle(x, y, r);
    c.stroke(kInk, 3.4, true);
    c.stroke(color.lighter(0.55), 1.7);
    cairo_new_path(c.cr());
    cairo_arc(c.cr(), x, y, r * 0.84, -kPi * 0.85, -kPi * 0.4);
    c.stroke(Color{1, 1, 1, 0.75}, r * 0.09);
    for (int i = 0; i < 4; ++i) {  // sparks on their way around
        const double angle = turn / 4 + i * kPi / 2, size = w * (0.035 + 0.02 * std::sin(turn + i * 2));
        c.star(x + r * 1.2 * std::cos(angle), y + r * 1.2 * std::sin(angle), size, size * 0.3, 4);
        c.fill(rgb(0xfffbe0));
    }
}
const Kind destiny("destiny", drawDestiny);

// Rings tell the quality by their gems and points.
void drawRing(Canvas& c, const Args& a) {
    const double x = c.width() / 2.0, y = c.height() / 2.0, r = std::min(x, y) * 0.78;
    const int quality = a.integer("quality", 1);
    const Color color = qualityColor(quality);
    // The ring comes in two layers: without "front" the glow and the points, with it the band and
    // the gems. A caller can so put a picture between them.
    if (!a.flag("front")) {
        glow(c, x, y, r * 1.25, color, 0.35 + 0.1 * quality);
        for (int i = 0; i < quality * 4; ++i) {
            // Quality 5 has 20 points that reach 1.23 r, and as r is 0.78 of the half size they
            // end at 0.96 of it. From quality 7 on they would cross the edge of the picture.
            const double angle = i * 2 * kPi / (quality * 4), half = 0.09;
            c.polygon(
                {{x + r * std::cos(angle - half), y + r * std::sin(angle - half)},
                 {x + r * (1.08 + 0.03 * quality) * std::cos(angle), y + r * (1.08 + 0.03 * quality) * std::sin(angle)},
                 {x + r * std::cos(angle + half), y + r * std::sin(angle + half)}});
            c.fill(color.lighter(0.3), true);
            c.stroke(kInk, 1.2);
        }
        return;
    }
    c.circle(x, y, r);
    c.stroke(kInk, 8.5, true);
    c.stroke(color.darker(0.25), 6, true);
    c.stroke(color.lighter(0.4), 2.2);
    for (int i = 0; i < quality; ++i) {
        // y grows downwards, so kPi / 2 is the bottom of the ring. The gems spread evenly from
        // there: four of them sit at -0.51, -0.17, 0.17 and 0.51 radians.
        const double angle = kPi / 2 + (i - (quality - 1) / 2.0) * 0.34;
        gem(c, x + r * std::cos(angle), y + r * std::sin(angle), 6.4, color);
    }
}
const Kind ring("ring", drawRing);

// quality 1 a slab of stone, 2 with jade, 3 on waves, 4 a lotus, 5 a lotus in flames
void drawPedestal(Canvas& c, const Args& a) {
    // The centre of the top lies far below the middle, under the feet of a figure. In a square
    // picture it is at 0.905 of the height, and the slab ends 1.5 ry lower, at about 0.998.
    const double w = c.width(), x = w / 2, y = c.height() / 2.0 + w * 0.405, rx = w * 0.27, ry = w * 0.062;
    const int quality = a.integer("quality", 1);
    const Color color = quality == 1 ? rgb(0x9a958a) : qualityColor(quality);
    // A unit circle stretched to an oval. The restore comes before the caller strokes, since cairo
    // shapes the pen by the current scale and the line would otherwise be stretched too.
    const auto oval = [&](double bx, double by, double dy) {
        c.save();
        cairo_translate(c.cr(), x, y + dy);
        cairo_scale(c.cr(), bx, by);
        c.circle(0, 0, 1);
        c.restore();
    };
    c.blurred(5, [&](Canvas& shadow) {
        shadow.save();
        cairo_translate(shadow.cr(), x, y + ry * 0.7);
        cairo_scale(shadow.cr(), rx * 1.15, ry * 1.1);
        shadow.circle(0, 0, 1);
        shadow.restore();
        shadow.fill({0, 0, 0, 0.55});
    });
    if (quality == 5) {
        // From the outside inwards, so that the middle flame lies on top. It is also the tallest,
        // with 0.2 w against 0.125 w for the outermost.
        for (const int i : {-3, 3, -2, 2, -1, 1, 0}) {
            c.flame(x + i * rx * 0.3, y - ry * 0.1, w * (0.2 - std::abs(i) * 0.025));
            c.fillVertical(rgb(0xffe890), rgb(0xf06a1c), y - w * 0.2, y, true);
            c.stroke(kInk.alpha(0.8), 2);
        }
    }
    if (quality >= 4) {
        oval(rx * 0.8, ry * 0.8, -ry * 0.2);
        c.fillVertical(kGoldLight, kGold, y - ry, y + ry, true);
        c.stroke(kInk, 2.2);
        Pen p(c, x, y, w / 350, 2.6);
        for (const double s : {-1.0, 1.0}) {
            // Outer petals first, at 90 units from the middle, and the inner ones at 18 last, so
            // each overlaps its outer neighbour. The sign s mirrors them to the other side.
            for (int i = 3; i >= 0; --i) {
                const double px = s * (18 + i * 24), lift = 15 - i * 2;
                p.curve({{px - 17, 12 - i * 2.0, true},
                         {px - 16 + s * 4, -2},
                         {px + s * 12, -lift, true},
                         {px + 17 + s * 3, 0},
                         {px + 17, 12 - i * 2.0, true},
                         {px, 21 - i * 3.0}})
                    .paint(color.mix(rgb(0xffd9e4), 0.35 - i * 0.05));
            }
        }
        // A lotus stands by itself: qualities 4 and 5 do not get the slab below.
        return;
    }
    // A darker oval half a ry lower shows beneath the top and gives the slab its thickness, so it
    // has to be drawn first.
    oval(rx, ry, ry * 0.5);
    c.fill(color.darker(0.6), true);
    c.stroke(kInk, 3);
    oval(rx, ry, 0);
    c.fillVertical(color.lighter(0.3), color.darker(0.25), y - ry, y + ry, true);
    c.stroke(kInk, 2.6);
    oval(rx * 0.82, ry * 0.78, 0);
    c.stroke(color.darker(0.4).alpha(0.8), 2);
    if (quality == 2) {
        for (int i = 0; i < 12; ++i)
            gem(c, x + rx * 0.91 * std::cos(i * kPi / 6), y + ry * 0.9 * std::sin(i * kPi / 6), 3.4, kJade);
    } else if (quality == 3) {
        for (int i = -3; i <= 3; ++i) {
            // The clouds follow the curve of the front edge: the middle one sits 1.2 ry below the
            // centre, the outer ones only 0.81 ry.
            Pen p(c, x + i * rx * 0.3, y + ry * (1.2 - std::abs(i) * 0.13), w * 0.07, 0.08);
            findEmblem("cloud")(p, {color.lighter(0.5), kPaper, color});
        }
    }
}
const Kind pedestal("pedestal", drawPedestal);

}  // namespace
