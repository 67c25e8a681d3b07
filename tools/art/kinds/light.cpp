// Things that shine: halos, stages and other light behind figures.
#include <algorithm>
#include <cmath>

#include "../lib/kind.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

// Rays that turn and breathe: phase= tone=
void drawHalo(Canvas& c, const Args& a) {
    const double x = c.width() / 2.0, y = c.height() / 2.0, r = std::min(x, y) - 1, phase = a.number("phase");
    const Color color = toneColor(toneOf(a.text("tone", "gold"))).lighter(0.35);
    const int rays = a.integer("rays", 12);
    for (int i = 0; i < rays; ++i) {
        // Phase 1 moves a ray on by one step, 30 degrees with 12 rays. Breath runs from 0.64 to 1,
        // shifted from ray to ray so that they do not pulse together.
        const double angle = (i + phase) * 2 * kPi / rays, breath = 0.82 + 0.18 * std::sin(2 * kPi * phase + i * 1.7);
        const double half = 0.11 + 0.05 * (i % 2);
        // The wedge itself keeps its length r; the breathing comes from the gradient, which fades
        // to nothing at r * breath. The pattern belongs to this loop: cairo_set_source takes its
        // own reference, so it is destroyed here after the fill, once per ray.
        cairo_pattern_t* ray = cairo_pattern_create_radial(x, y, r * 0.15, x, y, r * breath);
        cairo_pattern_add_color_stop_rgba(ray, 0, color.r, color.g, color.b, 0.75);
        cairo_pattern_add_color_stop_rgba(ray, 0.5, color.r, color.g, color.b, 0.3);
        cairo_pattern_add_color_stop_rgba(ray, 0.8, color.r, color.g, color.b, 0.06);
        cairo_pattern_add_color_stop_rgba(ray, 1, color.r, color.g, color.b, 0);
        c.polygon({{x, y},
                   {x + r * std::cos(angle - half), y + r * std::sin(angle - half)},
                   {x + r * std::cos(angle + half), y + r * std::sin(angle + half)}});
        cairo_set_source(c.cr(), ray);
        cairo_fill(c.cr());
        cairo_pattern_destroy(ray);
    }
    glow(c, x, y, r * 0.62, color, 0.8);
}
const Kind halo("halo", drawHalo);

// A round terrace on clouds for figures to stand on.
void drawStage(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height(), x = w / 2, y = h * 0.48;
    const Color color = toneColor(toneOf(a.text("tone", "lacquer")));
    // Lays an oval path only. The scale is undone before the stroke so that the line keeps an even
    // width.
    const auto disc = [&](double rx, double ry, double dy) {
        c.save();
        cairo_translate(c.cr(), x, y + dy);
        cairo_scale(c.cr(), rx, ry);
        c.circle(0, 0, 1);
        c.restore();
    };
    const double rx = w * 0.44, ry = h * 0.34;
    // The lower disc is the side of the terrace, and the upper one covers all but its front.
    disc(rx, ry, h * 0.12);
    c.fill(color.darker(0.6), true);
    c.goldStroke(2.5);
    disc(rx, ry, 0);
    c.fillVertical(color.lighter(0.12), color.darker(0.35), y - ry, y + ry, true);
    c.goldStroke(4);
    disc(rx * 0.86, ry * 0.82, 0);
    c.stroke(kGold.alpha(0.5), 1.5);
    for (int i = 0; i < 16; ++i) {
        const double angle = i * kPi / 8;
        // At 0.93 and 0.91 of the radii the gems sit between the rim and the thin inner line.
        gem(c, x + rx * 0.93 * std::cos(angle), y + ry * 0.91 * std::sin(angle), h * 0.016 + 1, kJade);
    }
    Random random = a.random();
    for (int i = 0; i < 9; ++i) {
        // The clouds run from 0.12 w to 0.88 w. Each takes its size first and its height second
        // from the same random series, so an extra draw changes all clouds after it.
        const double cx = w * (0.12 + 0.095 * i), size = h * random.range(0.5, 0.72);
        c.cloud(cx, y + ry * 0.95 + h * 0.06 + random.range(-0.03, 0.05) * h, size);
        c.fillVertical(rgb(0xfbf3e2), rgb(0xb9c4c9), y + ry * 0.7, h, true);
        c.stroke(kInk.alpha(0.7), 1.6);
    }
}
const Kind stage("stage", drawStage);

}  // namespace
