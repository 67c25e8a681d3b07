#include "landscape.h"

#include <algorithm>
#include <cmath>

#include "pen.h"
#include "style.h"

namespace art {
namespace {

constexpr double kPi = 3.14159265358979323846;

}  // namespace

void heavenlyBody(Canvas& c, double x, double y, double radius, const Color& color) {
    glow(c, x, y, radius * 3.4, color, 0.55);
    c.circle(x, y, radius);
    c.fillVertical(color.lighter(0.5), color, y - radius, y + radius);
}

void peak(Canvas& c, double x, double y, double wide, double high, const Rock& rock, Random& random) {
    constexpr int steps = 26;
    const double summit = random.range(0.4, 0.6), second = summit + (random.unit() < 0.5 ? -0.22 : 0.22);
    const uint32_t seed = random.next();
    std::vector<std::pair<double, double>> edge;
    int top = 0;
    for (int i = 0; i <= steps; ++i) {
        const double t = static_cast<double>(i) / steps;
        const double main =
            std::pow(std::max(0.0, 1 - std::abs(t - summit) / (t < summit ? summit : 1 - summit)), 1.25);
        const double side = 0.62 * std::pow(std::max(0.0, 1 - std::abs(t - second) / 0.26), 1.1);
        const double rough = (noise(t * 9, 0.5, seed, 2) - 0.5) * 0.14 * std::sin(t * kPi);
        edge.emplace_back(x + (t - 0.5) * wide, y - high * std::max(0.0, std::max(main, side) + rough));
        if (edge.back().second < edge[static_cast<size_t>(top)].second) top = i;
    }
    const auto [topX, topY] = edge[static_cast<size_t>(top)];
    cairo_t* cr = c.cr();
    cairo_push_group(cr);
    c.polygon(edge);
    const double snow = rock.snow, line = std::sqrt(high) * 0.18 + 0.2;
    c.fillVertical(rock.top, rock.foot, topY, y - high * 0.12, true);
    c.save();
    c.clip();
    c.polygon({{topX, topY},
               {topX + wide * 0.07, topY + high * 0.3},
               {topX - wide * 0.03, topY + high * 0.55},
               {topX + wide * 0.09, y},
               {x + wide, y},
               {x + wide, topY}});
    c.fill(rock.shade.alpha(0.34 * rock.contrast));
    for (int i = 0; i < 9; ++i) {  // folds of the rock
        const double away = random.range(-0.42, 0.42) * wide,
                     start = topY + high * (0.12 + 1.3 * std::abs(away) / wide);
        brushLine(c, topX + away * 0.35, start, topX + away * 0.8, start + high * 0.2, topX + away * 1.25,
                  start + high * random.range(0.3, 0.55), 0.6, high * 0.022, 0.3,
                  (away < 0 ? rock.light : rock.shade).alpha((away < 0 ? 0.34 : 0.3) * rock.contrast));
    }
    if (snow > 0) {
        std::vector<std::pair<double, double>> cap{{topX - wide, topY - 5}, {topX + wide, topY - 5}};
        for (int i = 10; i >= 0; --i)
            cap.emplace_back(topX + (i - 5) * wide * 0.09,
                             topY + high * snow * (i % 2 ? 0.62 : 0.3) * random.range(0.8, 1.2));
        c.polygon(cap);
        c.fillVertical(rgb(0xffffff), rgb(0xcfe2ee), topY, topY + high * snow, false);
    }
    c.restore();
    c.polygon(edge, false);
    c.stroke(rock.ink.alpha(0.9 * rock.contrast), line);
    c.polygon({edge.begin() + 2, edge.begin() + top + 1}, false);
    cairo_translate(cr, 1.4, 1.6);
    c.stroke(rock.rim.alpha(0.75 * rock.contrast), line * 0.6);
    cairo_translate(cr, -1.4, -1.6);
    cairo_pop_group_to_source(cr);
    cairo_pattern_t* foot = cairo_pattern_create_linear(0, topY, 0, y);
    cairo_pattern_add_color_stop_rgba(foot, 0, 0, 0, 0, 1);
    cairo_pattern_add_color_stop_rgba(foot, 0.62, 0, 0, 0, 1);
    cairo_pattern_add_color_stop_rgba(foot, 0.95, 0, 0, 0, 0);
    cairo_mask(cr, foot);
    cairo_pattern_destroy(foot);
}

void mountains(Canvas& c, const Scenery& s) {
    const double w = c.width(), h = c.height();
    Random random(s.seed * 77);
    for (int range = 0; range < s.ranges; ++range) {
        const double depth = s.ranges > 1 ? range / (s.ranges - 1.0) : 1;  // 0 far, 1 near
        const double base = h * (s.top + (s.bottom - s.top) * depth + 0.16), rise = h * (0.34 - 0.1 * depth);
        const Color body = s.far.mix(s.near, std::pow(depth, 1.4));
        // What lies behind sinks into mist.
        c.rect(0, base - rise, w, h - base + rise);
        c.fillVertical(s.mist.alpha(0), s.mist.alpha(0.85), base - rise, base);

        struct Summit {
            double x, high, wide;
        };
        std::vector<Summit> summits;
        const double usual = rise * (2.7 - 0.75 * s.steep);
        for (double x = -usual * random.unit(); x < w + usual / 2; x += usual * random.range(0.28, 0.95)) {
            // Groups of high ones with valleys between them.
            const double group = noise(x / w * 3.1 + range * 5.3, 0.5, s.seed * 31 + static_cast<uint32_t>(range), 2);
            const double high = rise * std::clamp(1.9 * group - 0.15, 0.22, 1.2) * random.range(0.8, 1.15);
            summits.push_back({x, high, usual * (0.45 + 0.55 * high / rise) * random.range(0.9, 1.2)});
        }
        std::sort(summits.begin(), summits.end(), [](const Summit& a, const Summit& b) { return a.high > b.high; });
        const Rock rock{.top = body,
                        .foot = body.mix(s.mist, 0.62),
                        .shade = body.darker(0.55),
                        .light = s.mist.lighter(0.3),
                        .ink = body.darker(0.5),
                        .rim = s.skyBottom.lighter(0.4),
                        .contrast = 0.35 + 0.5 * depth};
        for (const Summit& summit : summits) peak(c, summit.x, base, summit.wide, summit.high, rock, random);
        if (s.pines && depth > 0.9) {
            for (const Summit& summit : summits) {
                const double size = h * 0.075 * depth * random.range(0.7, 1.2), side = random.range(-0.3, 0.3);
                pine(c, summit.x + side * summit.wide, base - summit.high * (0.5 - std::abs(side)), size,
                     body.mix(rgb(0x3f7a5c), 0.3), random.next());
            }
        }
        if (range + 1 < s.ranges)
            mistBand(c, base - rise * 0.05, h * 0.13, s.mist.alpha(0.5), s.seed * 31 + static_cast<uint32_t>(range));
    }
}

void mistBand(Canvas& c, double y, double height, const Color& color, uint32_t seed) {
    Canvas band(c.width(), static_cast<int>(height * 2) + 2);
    band.cover(
        [&](double x, double py) {
            const double middle = height + (noise(x / 260, 1.5, seed, 2) - 0.5) * height * 0.8;
            const double away = std::abs(py - middle) / (height * 0.8), thick = noise(x / 190, py / 38, seed + 1, 3);
            return color.alpha(color.a * std::clamp((1 - away) * 1.5, 0.0, 1.0) *
                               std::clamp(thick * 2.2 - 0.5, 0.0, 1.0));
        },
        3);
    c.draw(band, 0, y - height);
}

void pine(Canvas& c, double x, double y, double size, const Color& color, uint32_t seed) {
    Random random(seed);
    const double lean = random.range(-0.22, 0.22) * size, line = 0.6 + size * 0.012;
    const Color ink = color.darker(0.5);
    brushLine(c, x, y, x + lean * 0.1, y - size * 0.5, x + lean, y - size * 0.94, size * 0.09, size * 0.07, size * 0.03,
              ink.mix(rgb(0x5a4034), 0.35));
    for (int i = 0; i < 5; ++i) {  // cushions of needles, broad below and small above
        const double t = 0.4 + i * 0.15, side = (i % 2 ? 1 : -1) * random.range(0.12, 0.24) * size * (1.3 - t);
        const double wide = size * random.range(0.5, 0.62) * (1.45 - t), cx = x + lean * t * t + side,
                     cy = y - size * t;
        c.cloud(cx - wide * 0.07, cy, wide);
        c.fillVertical(color.lighter(0.22), color.darker(0.2), cy - wide * 0.28, cy + wide * 0.16, true);
        c.stroke(ink, line);
    }
}

void hall(Canvas& c, double x, double y, double size, const Color& color, int storeys, const Color& light) {
    Pen p(c, x, y, size, 0.006);
    const Color roof = color, wall = color.mix(light, 0.22);
    double base = 0;
    for (int i = 0; i < storeys; ++i) {
        const double w = 0.42 - i * 0.085, h = 0.2 - i * 0.015;
        p.rect(-w * 0.76, base - h, w * 1.52, h).flat(wall);
        for (double column = -w * 0.7; column <= w * 0.7; column += w * 0.28) {
            p.rect(column - 0.008, base - h, 0.016, h).flat(roof);
            p.rect(column + 0.02, base - h * 0.72, w * 0.28 - 0.04, h * 0.5).flat(light.alpha(0.85 * light.a));
        }
        p.curve({{-w * 1.28, base - h - 0.045, true},
                 {-w * 0.8, base - h - 0.035},
                 {-w * 0.3, base - h - 0.13, true},
                 {w * 0.3, base - h - 0.13, true},
                 {w * 0.8, base - h - 0.035},
                 {w * 1.28, base - h - 0.045, true},
                 {w * 0.9, base - h + 0.02},
                 {-w * 0.9, base - h + 0.02}})
            .flat(roof);
        base -= h + 0.1;
    }
    p.curve({{-0.02, base - 0.02, true}, {0, base - 0.1, true}, {0.02, base - 0.02, true}}).flat(roof);
}

void crane(Canvas& c, double x, double y, double size, const Color& color) {
    brushLine(c, x, y, x - size * 0.25, y - size * 0.4, x - size * 0.7, y - size * 0.28, size * 0.1, size * 0.12, 0,
              color);
    brushLine(c, x, y, x + size * 0.15, y - size * 0.5, x + size * 0.55, y - size * 0.55, size * 0.1, size * 0.12, 0,
              color);
    brushLine(c, x - size * 0.3, y + size * 0.08, x, y - size * 0.02, x + size * 0.42, y - size * 0.08, 0, size * 0.11,
              size * 0.03, color);
}

}  // namespace art
