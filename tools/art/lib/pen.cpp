#include "pen.h"

#include <algorithm>

namespace art {

Pen::Pen(Canvas& canvas, double x, double y, double scale, double inkWidth, double angle) : c(canvas), ink(inkWidth) {
    cairo_save(c.cr());
    cairo_translate(c.cr(), x, y);
    cairo_rotate(c.cr(), angle);
    cairo_scale(c.cr(), scale, scale);
}

Pen::~Pen() {
    cairo_restore(c.cr());
}

Pen& Pen::curve(std::initializer_list<Spot> spots, bool close) {
    return curve(std::vector<Spot>(spots), close);
}

Pen& Pen::curve(const std::vector<Spot>& spots, bool close) {
    cairo_t* cr = c.cr();
    const int count = static_cast<int>(spots.size());
    const auto spot = [&](int i) {
        return close ? spots[static_cast<size_t>((i + count) % count)]
                     : spots[static_cast<size_t>(std::clamp(i, 0, count - 1))];
    };
    cairo_new_path(cr);
    cairo_move_to(cr, spots[0].x, spots[0].y);
    for (int i = 0; i < (close ? count : count - 1); ++i) {
        const Spot before = spot(i - 1), from = spot(i), to = spot(i + 1), after = spot(i + 2);
        const double k = 1 / 6.0, k1 = from.corner ? 0 : k, k2 = to.corner ? 0 : k;
        cairo_curve_to(cr, from.x + (to.x - before.x) * k1, from.y + (to.y - before.y) * k1,
                       to.x - (after.x - from.x) * k2, to.y - (after.y - from.y) * k2, to.x, to.y);
    }
    if (close) cairo_close_path(cr);
    return *this;
}

Pen& Pen::poly(std::initializer_list<Spot> spots, bool close) {
    cairo_new_path(c.cr());
    for (const Spot& spot : spots) cairo_line_to(c.cr(), spot.x, spot.y);
    if (close) cairo_close_path(c.cr());
    return *this;
}

Pen& Pen::circle(double x, double y, double radius) {
    c.circle(x, y, radius);
    return *this;
}

Pen& Pen::oval(double x, double y, double rx, double ry) {
    cairo_save(c.cr());
    cairo_translate(c.cr(), x, y);
    cairo_scale(c.cr(), rx, ry);
    c.circle(0, 0, 1);
    cairo_restore(c.cr());
    return *this;
}

Pen& Pen::rect(double x, double y, double w, double h, double radius) {
    c.rect(x, y, w, h, radius);
    return *this;
}

void Pen::paint(const Color& color, double shade) {
    cairo_t* cr = c.cr();
    double x0, y0, x1, y1;
    cairo_fill_extents(cr, &x0, &y0, &x1, &y1);
    const double shift = std::min(x1 - x0, y1 - y0) * 0.13;
    cairo_path_t* path = cairo_copy_path(cr);
    c.fill(color.darker(shade), true);
    cairo_save(cr);
    cairo_clip(cr);
    cairo_translate(cr, -shift * 0.8, -shift);
    cairo_append_path(cr, path);
    c.fillVertical(color.lighter(0.24), color, y0, y1);
    cairo_restore(cr);
    cairo_new_path(cr);
    cairo_append_path(cr, path);
    cairo_path_destroy(path);
    c.stroke(inkColor, ink);
}

void Pen::flat(const Color& color) {
    c.fill(color);
}

void Pen::line(const Color& color, double width) {
    c.stroke(inkColor, width + ink * 1.6, true);
    c.stroke(color.darker(0.25), width, true);
    cairo_path_t* path = cairo_copy_path(c.cr());
    cairo_save(c.cr());
    cairo_translate(c.cr(), -width * 0.14, -width * 0.14);
    cairo_new_path(c.cr());
    cairo_append_path(c.cr(), path);
    cairo_path_destroy(path);
    c.stroke(color.lighter(0.2), width * 0.5);
    cairo_restore(c.cr());
}

void Pen::detail(double width) {
    c.stroke(inkColor, width > 0 ? width : ink * 0.75);
}

void Pen::thin(const Color& color, double width) {
    c.stroke(color, width);
}

}  // namespace art
