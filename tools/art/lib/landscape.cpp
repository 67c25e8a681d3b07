#include "landscape.h"

#include <algorithm>
#include <cmath>

#include "pen.h"
#include "style.h"

namespace art {
namespace {

uint32_t pixelOf(const Color& c, double alpha) {
    const auto byte = [&](double v) { return static_cast<uint32_t>(std::clamp(v, 0.0, 1.0) * alpha * 255 + 0.5); };
    return static_cast<uint32_t>(alpha * 255 + 0.5) << 24 | byte(c.r) << 16 | byte(c.g) << 8 | byte(c.b);
}

// Peaks whose flanks fall steeply and whose tops are uneven, 0 to 1.
double ridge(double x, double steep, uint32_t seed) {
    const double wide = noise(x, 0.5, seed, 2), fine = noise(x * 5, 9.5, seed + 3, 4);
    const double away = 2 * noise(x * 1.7, 4.5, seed + 1, 2) - 1;
    const double peak = 1.08 - std::sqrt(away * away + 0.02);
    const double body = std::pow(std::clamp(0.35 * wide + 0.75 * peak - 0.1, 0.0, 1.0), 1 + steep * 0.8);
    return body + (fine - 0.5) * 0.1 * steep;
}

}  // namespace

void heavenlyBody(Canvas& c, double x, double y, double radius, const Color& color) {
    glow(c, x, y, radius * 3.4, color, 0.55);
    c.circle(x, y, radius);
    c.fillVertical(color.lighter(0.5), color, y - radius, y + radius);
}

void mountains(Canvas& c, const Scenery& s) {
    const int w = c.width(), h = c.height();
    Random random(s.seed * 77);
    for (int range = 0; range < s.ranges; ++range) {
        const double depth = s.ranges > 1 ? range / (s.ranges - 1.0) : 1;  // 0 far, 1 near
        const uint32_t seed = s.seed * 31 + static_cast<uint32_t>(range) * 7;
        const double base = h * (s.top + (s.bottom - s.top) * depth + 0.16), rise = h * (0.34 - 0.1 * depth);
        const double scale = (3.2 - 1.4 * depth) / w;
        const Color body = s.far.mix(s.near, std::pow(depth, 1.25));
        std::vector<double> tops(static_cast<size_t>(w));
        for (int x = 0; x < w; ++x)
            tops[static_cast<size_t>(x)] = base - rise * ridge(x * scale + range * 13.7, s.steep, seed);
        Canvas layer(w, h);
        layer.flush();
        for (int x = 0; x < w; ++x) {
            const double top = tops[static_cast<size_t>(x)];
            const double slope =
                tops[static_cast<size_t>(std::min(w - 1, x + 6))] - tops[static_cast<size_t>(std::max(0, x - 6))];
            const double lit = std::clamp(-slope / 26, -1.0, 1.0);  // flanks towards the left catch the light
            for (int y = std::max(0, static_cast<int>(top)); y < h; ++y) {
                const double below = y - top, edge = std::min(1.0, below + 1);
                // Strokes of the brush run down the flanks.
                const double stroke = noise(x / 10.0 + below * 0.008 * slope, y / 60.0, seed + 5, 3);
                const double fade = std::clamp(below / (rise * 1.15), 0.0, 1.0);
                Color color = body.mix(s.mist, std::pow(fade, 1.5) * (0.92 - 0.35 * depth));
                const double ink = (stroke - 0.5) * 0.7 * (1 - fade) * (0.45 + 0.55 * depth) + lit * 0.13 * (1 - fade);
                color = ink > 0 ? color.lighter(ink * 0.7) : color.darker(-ink * 1.1);
                layer.row(y)[x] = pixelOf(color, edge);
            }
        }
        layer.touched();
        c.draw(layer);
        if (s.pines && depth > 0.3) {
            const int count = static_cast<int>(w / 90.0 * (0.6 + depth));
            for (int i = 0; i < count; ++i) {
                const int x = random.below(w);
                const double y = tops[static_cast<size_t>(x)];
                if (ridge(x * scale + range * 13.7, s.steep, seed) < 0.16) continue;
                pine(c, x, y + 3, h * (0.02 + 0.035 * depth) * random.range(0.7, 1.3), body.darker(0.35),
                     random.next());
            }
        }
        if (range + 1 < s.ranges) mistBand(c, base - rise * 0.05, h * 0.13, s.mist.alpha(0.5), seed + 11);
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
    const double lean = random.range(-0.25, 0.25) * size;
    brushLine(c, x, y, x + lean * 0.2, y - size * 0.5, x + lean, y - size, size * 0.08, size * 0.06, size * 0.03,
              color);
    for (int i = 0; i < 5; ++i) {  // flat cushions of needles
        const double t = 0.42 + i * 0.145, side = (i % 2 ? 1 : -1) * random.range(0.1, 0.26) * size * (1.25 - t);
        const double cx = x + lean * t * t + side, cy = y - size * t, rx = size * random.range(0.2, 0.3) * (1.35 - t),
                     ry = size * 0.055;
        c.save();
        cairo_translate(c.cr(), cx, cy);
        cairo_scale(c.cr(), rx, ry);
        c.circle(0, 0, 1);
        c.restore();
        c.fill(color);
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
