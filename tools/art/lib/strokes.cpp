#include "strokes.h"

#include <algorithm>
#include <cmath>

#include "style.h"

namespace art {

constexpr double kPi = 3.14159265358979323846;

Way bend(Point from, Point over, Point to) {
    return [=](double t) {
        const double s = 1 - t;
        return Point{s * s * from.x + 2 * s * t * over.x + t * t * to.x,
                     s * s * from.y + 2 * s * t * over.y + t * t * to.y};
    };
}

Way arc(Point middle, double radiusX, double radiusY, double degrees, double turns) {
    return [=](double t) {
        const double angle = degrees * kPi / 180 + t * turns * 2 * kPi;
        return Point{middle.x + radiusX * std::cos(angle), middle.y + radiusY * std::sin(angle)};
    };
}

double rise(double time, double from, double to) {
    const double t = std::clamp((time - from) / (to - from), 0.0, 1.0);
    return t * t * (3 - 2 * t);
}

double swell(double time, double from, double full, double fade, double to) {
    return rise(time, from, full) * (1 - rise(time, fade, to));
}

void brushStroke(Canvas& c, const Way& way, const Brush& brush, const Color& color, uint32_t seed) {
    if (brush.to - brush.from < 0.01 || brush.width <= 0 || color.a <= 0) return;
    constexpr int steps = 28;
    std::vector<Point> spine(steps + 1), side(steps + 1);
    for (int i = 0; i <= steps; ++i) spine[i] = way(brush.from + (brush.to - brush.from) * i / steps);
    const double bias = std::log(0.5) / std::log(std::clamp(brush.heavy, 0.05, 0.95));
    for (int i = 0; i <= steps; ++i) {
        const Point a = spine[std::max(0, i - 1)], b = spine[std::min(steps, i + 1)];
        const double length = std::max(1e-6, std::hypot(b.x - a.x, b.y - a.y));
        const double wide = std::pow(std::sin(kPi * std::pow(double(i) / steps, bias)), 0.75) * brush.width / 2;
        side[i] = {-(b.y - a.y) / length * wide, (b.x - a.x) / length * wide};
    }
    Random random(seed);
    const int hairs = std::clamp(static_cast<int>(brush.width / 1.6), 3, 26);
    cairo_t* cr = c.cr();
    cairo_set_line_cap(cr, CAIRO_LINE_CAP_ROUND);
    cairo_set_line_join(cr, CAIRO_LINE_JOIN_ROUND);
    for (int hair = 0; hair < hairs; ++hair) {
        const double at = hairs == 1 ? 0 : 2.0 * hair / (hairs - 1) - 1;
        const int first = static_cast<int>(random.unit() * random.unit() * brush.dry * steps * 0.5);
        const int last = steps - static_cast<int>(random.unit() * brush.dry * steps * 0.6);
        const double thick = brush.width / hairs * random.range(1.1, 2.1);
        const Color shade =
            color.mix(random.unit() < 0.5 ? color.lighter(0.25) : color.darker(0.25), random.unit()).alpha(color.a);
        if (last - first < 2) continue;
        // A hair gets thinner where it leaves the paper: three pieces are enough for the eye.
        const int cut = first + (last - first) * 3 / 4;
        for (const auto& [from, to, width] : {std::tuple{first, cut, thick}, std::tuple{cut, last, thick * 0.6}}) {
            cairo_new_path(cr);
            for (int i = from; i <= to; ++i)
                cairo_line_to(cr, spine[i].x + side[i].x * at, spine[i].y + side[i].y * at);
            c.stroke(shade, width);
        }
    }
}

void drawBit(Canvas& c, Bit bit, double x, double y, double size, double angle, const Color& color) {
    if (size < 0.5 || color.a < 0.02) return;
    if (bit == Bit::Dust) {  // a puff, lit from above
        for (const double part : {1.0, 0.62}) {
            const double radius = size / 2 * part, up = part < 1 ? size * 0.1 : 0;
            const Color shade = part < 1 ? color.lighter(0.3).alpha(color.a * 0.6) : color.darker(0.1);
            cairo_pattern_t* soft = cairo_pattern_create_radial(x, y - up, radius * 0.35, x, y - up, radius);
            cairo_pattern_add_color_stop_rgba(soft, 0, shade.r, shade.g, shade.b, shade.a * 0.85);
            cairo_pattern_add_color_stop_rgba(soft, 0.6, shade.r, shade.g, shade.b, shade.a * 0.45);
            cairo_pattern_add_color_stop_rgba(soft, 1, shade.r, shade.g, shade.b, 0);
            c.circle(x, y - up, radius);
            cairo_set_source(c.cr(), soft);
            cairo_fill(c.cr());
            cairo_pattern_destroy(soft);
        }
        return;
    }
    cairo_t* cr = c.cr();
    cairo_save(cr);
    cairo_translate(cr, x, y);
    cairo_rotate(cr, angle);
    const double r = size / 2;
    const Color bright = color.lighter(0.5), dark = color.darker(0.45);
    switch (bit) {
        case Bit::Spark:
            c.star(0, 0, r, r * 0.22, 4);
            c.fill(bright);
            break;
        case Bit::Leaf:
        case Bit::Petal:
            cairo_new_path(cr);
            cairo_move_to(cr, -r, 0);
            cairo_curve_to(cr, -r * 0.3, -r * 0.8, r * 0.5, -r * (bit == Bit::Leaf ? 0.5 : 0.9), r, 0);
            cairo_curve_to(cr, r * 0.4, r * 0.6, -r * 0.4, r * 0.6, -r, 0);
            cairo_close_path(cr);
            c.fillVertical(bright, color, -r * 0.6, r * 0.5, true);
            c.stroke(dark.alpha(color.a * 0.7), std::max(0.6, r * 0.12));
            if (bit == Bit::Leaf) {
                c.polygon({{-r * 0.9, 0}, {r * 0.8, 0}}, false);
                c.stroke(dark.alpha(color.a * 0.8), std::max(0.6, r * 0.1));
            }
            break;
        case Bit::Drop:
            cairo_new_path(cr);
            cairo_arc(cr, 0, 0, r * 0.55, -0.6, kPi + 0.6);
            cairo_line_to(cr, 0, -r * 1.3);
            cairo_close_path(cr);
            c.fillVertical(bright, color, -r, r * 0.5, true);
            c.stroke(dark.alpha(color.a * 0.5), std::max(0.5, r * 0.1));
            break;
        case Bit::Shard:
            c.polygon({{0, -r}, {r * 0.45, -r * 0.1}, {r * 0.15, r}, {-r * 0.4, r * 0.2}});
            c.fill(color, true);
            c.stroke(dark.alpha(color.a * 0.6), std::max(0.5, r * 0.1));
            c.polygon({{0, -r}, {r * 0.45, -r * 0.1}, {0, r * 0.1}});
            c.fill(bright);
            break;
        case Bit::Stone:
            c.polygon({{-r * 0.98, r * 0.2},
                       {-r * 0.72, -r * 0.52},
                       {-r * 0.2, -r * 0.72},
                       {r * 0.22, -r},
                       {r * 0.8, -r * 0.5},
                       {r * 0.95, r * 0.28},
                       {r * 0.35, r * 0.78},
                       {-r * 0.5, r * 0.66}});
            c.fill(dark, true);
            c.stroke(kInk.alpha(color.a * 0.9), std::max(0.8, r * 0.13));
            c.polygon({{-r * 0.85, r * 0.1},
                       {-r * 0.66, -r * 0.46},
                       {-r * 0.18, -r * 0.64},
                       {r * 0.2, -r * 0.9},
                       {r * 0.3, -r * 0.3},
                       {-r * 0.25, r * 0.12}});
            c.fill(color);
            c.polygon({{r * 0.2, -r * 0.9}, {r * 0.72, -r * 0.46}, {r * 0.55, r * 0.05}, {r * 0.3, -r * 0.3}});
            c.fill(color.darker(0.22));
            break;
        case Bit::Flame:
            c.flame(0, r, size);
            c.fillVertical(color, bright, -r, r);
            break;
        case Bit::Dust:
            break;
    }
    cairo_restore(cr);
}

Moment::Moment(Canvas& canvas, const Args& args)
    : time(args.number("phase")),
      x(canvas.width() / 2.0),
      heart(canvas.height() * (1 - args.number("anchor", 0.35))),
      ground(std::min(heart + 78, canvas.height() - 14.0)),
      element(args.integer("element")),
      seed(Random(args.text("look") + args.text("element")).next()),
      ink(canvas.width(), canvas.height()),
      light(canvas.width(), canvas.height()),
      _canvas(canvas) {}

void Moment::burst(Bit bit, int count, double fromX, double fromY, double reach, double size, const Color& color,
                   double start, double life) {
    swarm(count, start, start + 0.04, life, [&](Random& r, double age, int) {
        const double angle = r.range(-kPi * 0.97, -0.03 * kPi),
                     far = reach * r.range(0.4, 1) * (1 - std::pow(1 - age, 2));
        Canvas& on = bit == Bit::Stone || bit == Bit::Leaf ? ink : light;
        drawBit(on, bit, fromX + std::cos(angle) * far, fromY + std::sin(angle) * far + reach * 0.7 * age * age,
                size * r.range(0.6, 1.3) * (1 - age * 0.5), r.range(0, 6) + age * 5, color.alpha(1 - std::pow(age, 3)));
    });
}

void Moment::finish(double glow, double strength) {
    _canvas.draw(ink);
    if (glow > 0) {
        Canvas halo(light.width(), light.height());
        halo.draw(light);
        halo.blur(glow);
        _canvas.draw(halo, 0, 0, strength);
        _canvas.draw(halo, 0, 0, strength * 0.6);
    }
    _canvas.draw(light);
}

}  // namespace art
