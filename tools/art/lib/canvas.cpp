/*
 * Paints pictures in the house style on a cairo image surface. A shape method of Canvas starts a
 * fresh path on the shared context, and a paint method then colours that path and clears it unless
 * told to keep it, so shape comes first and paint second. Plain colours and gradients both end in
 * one helper that strokes or fills. Text is laid out by Pango, turned into a path around the
 * middle of its ink and painted like a shape. Beside the canvas stand seeded random numbers and
 * lattice noise, which depend on their inputs alone, and two colour tables.
 */
#include "canvas.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace art {
namespace {

constexpr double kPi = 3.14159265358979323846;

void source(cairo_t* cr, const Color& c) {
    cairo_set_source_rgba(cr, c.r, c.g, c.b, c.a);
}

// Both cairo calls leave the path standing, so `keep` alone decides whether it is cleared.
void finish(cairo_t* cr, bool keep, bool stroke) {
    if (stroke) {
        cairo_stroke_preserve(cr);
    } else {
        cairo_fill_preserve(cr);
    }
    if (!keep) cairo_new_path(cr);
}

void stop(cairo_pattern_t* pattern, double at, const Color& c) {
    cairo_pattern_add_color_stop_rgba(pattern, at, c.r, c.g, c.b, c.a);
}

// Takes over the caller's pattern: cairo_set_source holds a reference of its own, so the one
// passed in is dropped here and must not be used again.
void paintWith(cairo_t* cr, cairo_pattern_t* pattern, bool keep, bool stroke) {
    cairo_set_source(cr, pattern);
    cairo_pattern_destroy(pattern);
    finish(cr, keep, stroke);
}

// The sheen of gold across the path's box.
cairo_pattern_t* goldSheen(cairo_t* cr, double slant) {
    double x0, y0, x1, y1;
    // The path must stand before this call, as the box comes from it. With a slant of 0.6, a box
    // 100 wide gets a gradient line from its upper left corner to a point 60 along its lower edge.
    cairo_path_extents(cr, &x0, &y0, &x1, &y1);
    cairo_pattern_t* sheen = cairo_pattern_create_linear(x0, y0, x0 + (x1 - x0) * slant, y1);
    stop(sheen, 0, kGoldLight);
    stop(sheen, 0.28, kGold);
    stop(sheen, 0.5, kGoldDark.mix(kGold, 0.45));
    stop(sheen, 0.68, kGold.lighter(0.25));
    stop(sheen, 1, kGoldDark);
    return sheen;
}

double hash(int x, int y, uint32_t seed) {
    // Unsigned arithmetic lets negative cells and overflow wrap in a defined way.
    uint32_t h = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u + seed * 2246822519u;
    h = (h ^ (h >> 13)) * 1274126177u;
    h ^= h >> 16;
    return h / 4294967296.0;
}

double smoothNoise(double x, double y, uint32_t seed) {
    // Rounding down, not towards zero, keeps the cells even across zero: x = -0.25 lies in cell -1
    // at 0.75.
    const double fx = std::floor(x), fy = std::floor(y);
    const int ix = static_cast<int>(fx), iy = static_cast<int>(fy);
    double tx = x - fx, ty = y - fy;
    // Eases the blend to a slope of zero at the cell borders, so that no creases show there: 0.25
    // becomes 0.15625, 0.5 stays.
    tx = tx * tx * (3 - 2 * tx);
    ty = ty * ty * (3 - 2 * ty);
    const double top = hash(ix, iy, seed) * (1 - tx) + hash(ix + 1, iy, seed) * tx;
    const double bottom = hash(ix, iy + 1, seed) * (1 - tx) + hash(ix + 1, iy + 1, seed) * tx;
    return top * (1 - ty) + bottom * ty;
}

struct LayoutCloser {
    void operator()(PangoLayout* layout) const { g_object_unref(layout); }
};
using Layout = std::unique_ptr<PangoLayout, LayoutCloser>;

Layout layoutFor(cairo_t* cr, const std::string& text, double size, bool bold, double spacing) {
    Layout layout(pango_cairo_create_layout(cr));
    PangoFontDescription* font = pango_font_description_from_string(bold ? "LXGW WenKai Bold" : "LXGW WenKai");
    // An absolute size is in device units, not points, so the resolution does not change it.
    pango_font_description_set_absolute_size(font, size * PANGO_SCALE);
    pango_layout_set_font_description(layout.get(), font);
    pango_font_description_free(font);
    pango_layout_set_alignment(layout.get(), PANGO_ALIGN_CENTER);
    pango_layout_set_text(layout.get(), text.c_str(), -1);
    if (spacing != 0) {
        PangoAttrList* list = pango_attr_list_new();
        pango_attr_list_insert(list, pango_attr_letter_spacing_new(static_cast<int>(spacing * PANGO_SCALE)));
        pango_layout_set_attributes(layout.get(), list);
        pango_attr_list_unref(list);
    }
    return layout;
}

// Adds the outline with the middle of its ink at (x, y), so that signs sit true in seals and buttons.
void outline(cairo_t* cr, PangoLayout* layout, double x, double y) {
    PangoRectangle ink, logical;
    pango_layout_get_pixel_extents(layout, &ink, &logical);
    // The layout is placed by its origin, from which the ink is offset. With ink.x = 2, a width of
    // 20 and x = 50 the origin goes to 38, and the ink runs from 40 to 60.
    cairo_move_to(cr, x - ink.x - ink.width / 2.0, y - ink.y - ink.height / 2.0);
    pango_cairo_layout_path(cr, layout);
}

std::string oneBelowTheOther(const std::string& text) {
    std::string lines;
    for (const char byte : text) {
        // In UTF-8 the later bytes of a character have the form 10xxxxxx, so a break goes only
        // before a byte that begins one.
        if ((byte & 0xc0) != 0x80 && !lines.empty()) lines += '\n';
        lines += byte;
    }
    return lines;
}

}  // namespace

Color elementColor(int element) {
    static constexpr Color kColors[] = {rgb(0x8b8578), rgb(0xe2c98b), rgb(0x3f9d57),
                                        rgb(0x2f78c4), rgb(0xd8432a), rgb(0xa9713a)};
    return kColors[element >= 1 && element <= 5 ? element : 0];
}

Color qualityColor(int quality) {
    static constexpr Color kColors[] = {rgb(0x8b8578), rgb(0xdfe3e0), rgb(0x4fc05a),
                                        rgb(0x3f9cf0), rgb(0xb45cf0), rgb(0xff9a1f)};
    return kColors[quality >= 1 && quality <= 5 ? quality : 0];
}

Random::Random(const std::string& seed) : Random(0) {
    // The cast to unsigned char keeps bytes above 127 from being sign-extended, which would make
    // the seed depend on the platform's char.
    for (const char byte : seed) _state = (_state ^ static_cast<unsigned char>(byte)) * 0x100000001b3ull;
    next();
}

// Steps the state by a fixed odd number and mixes a copy of it, returning bits 16 to 47. A change
// to any constant here changes every picture drawn from a seed.
uint32_t Random::next() {
    _state += 0x9e3779b97f4a7c15ull;
    uint64_t z = _state;
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ull;
    z = (z ^ (z >> 27)) * 0x94d049bb133111ebull;
    return static_cast<uint32_t>((z ^ (z >> 31)) >> 16);
}

// Each octave has half the weight and twice the frequency of the one before, and its own seed.
// Three octaves weigh 1 + 0.5 + 0.25 = 1.75, and dividing by that keeps the sum within 0 to 1;
// `octaves` must be at least 1.
double noise(double x, double y, uint32_t seed, int octaves) {
    double sum = 0, weight = 1, total = 0;
    for (int i = 0; i < octaves; ++i) {
        sum += weight * smoothNoise(x, y, seed + static_cast<uint32_t>(i) * 101);
        total += weight;
        weight /= 2;
        x *= 2;
        y *= 2;
    }
    return sum / total;
}

Canvas::Canvas(int width, int height)
    : _width(width),
      _height(height),
      _surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)),
      _cr(cairo_create(_surface.get())) {
    // A context made on a failed surface carries the error too, so this one check covers both.
    if (cairo_status(cr()) != CAIRO_STATUS_SUCCESS) throw std::runtime_error("no room for a picture");
    cairo_set_line_join(cr(), CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(cr(), CAIRO_LINE_CAP_ROUND);
}

uint32_t* Canvas::row(int y) {
    // The stride counts bytes, so the step to the row is made before the cast to pixels. `y` is
    // not checked.
    return reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(surface()) +
                                       static_cast<ptrdiff_t>(y) * cairo_image_surface_get_stride(surface()));
}

void Canvas::rect(double x, double y, double w, double h, double radius) {
    cairo_new_path(cr());
    // At most half the shorter side, or the arcs would overlap: a box of 100 by 20 with radius 30
    // gets 10 and round ends.
    radius = std::min({radius, w / 2, h / 2});
    if (radius <= 0) {
        cairo_rectangle(cr(), x, y, w, h);
        return;
    }
    cairo_arc(cr(), x + w - radius, y + radius, radius, -kPi / 2, 0);
    cairo_arc(cr(), x + w - radius, y + h - radius, radius, 0, kPi / 2);
    cairo_arc(cr(), x + radius, y + h - radius, radius, kPi / 2, kPi);
    cairo_arc(cr(), x + radius, y + radius, radius, kPi, kPi * 1.5);
    cairo_close_path(cr());
}

void Canvas::notched(double x, double y, double w, double h, double notch) {
    cairo_new_path(cr());
    // Each arc is centred on a corner of the box and runs backwards, which takes it through the
    // inside. The notch is not limited as the radius is in rect().
    cairo_arc_negative(cr(), x + w, y, notch, kPi, kPi / 2);
    cairo_arc_negative(cr(), x + w, y + h, notch, -kPi / 2, -kPi);
    cairo_arc_negative(cr(), x, y + h, notch, 0, -kPi / 2);
    cairo_arc_negative(cr(), x, y, notch, kPi / 2, 0);
    cairo_close_path(cr());
}

void Canvas::circle(double x, double y, double radius) {
    cairo_new_path(cr());
    cairo_arc(cr(), x, y, radius, 0, 2 * kPi);
    cairo_close_path(cr());
}

void Canvas::polygon(const std::vector<std::pair<double, double>>& points, bool close) {
    cairo_new_path(cr());
    // Without a current point the first cairo_line_to acts as a move.
    for (const auto& [x, y] : points) cairo_line_to(cr(), x, y);
    if (close) cairo_close_path(cr());
}

void Canvas::star(double x, double y, double outer, double inner, int points, double turn) {
    cairo_new_path(cr());
    for (int i = 0; i < points * 2; ++i) {
        // Y points down, so -kPi / 2 sets the first tip straight up. Five points give ten corners
        // 36 degrees apart, the odd ones on the inner radius.
        const double angle = turn - kPi / 2 + i * kPi / points, radius = i % 2 ? inner : outer;
        cairo_line_to(cr(), x + radius * std::cos(angle), y + radius * std::sin(angle));
    }
    cairo_close_path(cr());
}

void Canvas::cloud(double x, double y, double size) {
    const double u = size / 10;
    cairo_new_path(cr());
    cairo_move_to(cr(), x - 5 * u, y + 1.2 * u);
    cairo_curve_to(cr(), x - 5 * u, y - 0.6 * u, x - 3.4 * u, y - 1.2 * u, x - 2.7 * u, y - 0.4 * u);
    cairo_curve_to(cr(), x - 2.8 * u, y - 2.9 * u, x + 0.3 * u, y - 3.3 * u, x + 0.9 * u, y - 1.2 * u);
    cairo_curve_to(cr(), x + 1.8 * u, y - 2.3 * u, x + 3.4 * u, y - 1.5 * u, x + 3 * u, y - 0.1 * u);
    cairo_curve_to(cr(), x + 4.6 * u, y - 0.6 * u, x + 5 * u, y + 0.8 * u, x + 6.5 * u, y + 1.2 * u);
    cairo_curve_to(cr(), x + 3 * u, y + 1.7 * u, x - 3 * u, y + 1.9 * u, x - 5 * u, y + 1.2 * u);
    cairo_close_path(cr());
}

// Runs from the foot up the left side to the tip, 10 * u above, and down the right past a smaller
// tongue.
void Canvas::flame(double x, double y, double size) {
    const double u = size / 10;
    cairo_new_path(cr());
    cairo_move_to(cr(), x, y);
    cairo_curve_to(cr(), x - 4.6 * u, y - 0.4 * u, x - 4.4 * u, y - 4.6 * u, x - 2.2 * u, y - 6.2 * u);
    cairo_curve_to(cr(), x - 2.3 * u, y - 4.9 * u, x - 1.4 * u, y - 4.4 * u, x - 1 * u, y - 4.8 * u);
    cairo_curve_to(cr(), x - 1.7 * u, y - 7.2 * u, x + 0.4 * u, y - 8.4 * u, x + 0.2 * u, y - 10 * u);
    cairo_curve_to(cr(), x + 2.2 * u, y - 8.6 * u, x + 2.1 * u, y - 6.4 * u, x + 1.9 * u, y - 5.2 * u);
    cairo_curve_to(cr(), x + 2.6 * u, y - 5.4 * u, x + 2.9 * u, y - 6.2 * u, x + 2.7 * u, y - 6.9 * u);
    cairo_curve_to(cr(), x + 4.9 * u, y - 4.4 * u, x + 4.4 * u, y - 0.4 * u, x, y);
    cairo_close_path(cr());
}

void Canvas::textPath(const std::string& text, double x, double y, double size, bool bold) {
    cairo_new_path(cr());
    outline(cr(), layoutFor(cr(), text, size, bold, 0).get(), x, y);
}

void Canvas::fill(const Color& color, bool keep) {
    source(cr(), color);
    finish(cr(), keep, false);
}

void Canvas::fillVertical(const Color& top, const Color& bottom, double y0, double y1, bool keep) {
    // Beyond y0 and y1 the end colours simply continue, as is cairo's default for gradients.
    cairo_pattern_t* pattern = cairo_pattern_create_linear(0, y0, 0, y1);
    stop(pattern, 0, top);
    stop(pattern, 1, bottom);
    paintWith(cr(), pattern, keep, false);
}

void Canvas::fillRadial(const Color& inner, const Color& outer, double x, double y, double radius, bool keep) {
    cairo_pattern_t* pattern = cairo_pattern_create_radial(x, y, 0, x, y, radius);
    stop(pattern, 0, inner);
    stop(pattern, 1, outer);
    paintWith(cr(), pattern, keep, false);
}

void Canvas::stroke(const Color& color, double width, bool keep) {
    source(cr(), color);
    cairo_set_line_width(cr(), width);
    finish(cr(), keep, true);
}

// Three strokes on one path, each narrower than the last, so the path is kept until the end. At
// width 10 they measure 12, 10 and 2.2; rims up to 3 go without the highlight.
void Canvas::goldStroke(double width, bool keep) {
    stroke(kInk.mix(kGoldDark, 0.3), width + 2, true);
    cairo_set_line_width(cr(), width);
    paintWith(cr(), goldSheen(cr(), 0.6), true, true);
    if (width > 3) stroke(kGoldLight.alpha(0.55), std::max(0.8, width * 0.22), true);
    if (!keep) cairo_new_path(cr());
}

void Canvas::goldFill(bool keep) {
    paintWith(cr(), goldSheen(cr(), 0.3), keep, false);
}

void Canvas::text(const std::string& text, double x, double y, const TextStyle& style) {
    const std::string shown = style.vertical ? oneBelowTheOther(text) : text;
    double size = style.size;
    Layout layout = layoutFor(cr(), shown, size, true, style.spacing);
    if (style.maxWidth > 0) {
        int width = 0;
        pango_layout_get_pixel_size(layout.get(), &width, nullptr);
        if (width > style.maxWidth) {
            // Shrinks in proportion: size 40 measured at 160 for a maxWidth of 100 becomes 25. The
            // letter spacing is not scaled along.
            size *= style.maxWidth / width;
            layout = layoutFor(cr(), shown, size, true, style.spacing);
        }
    }
    // Pulls the lines of a column together, by 11 pixels at size 50. It has to follow the fitting,
    // which replaces the layout and changes the size.
    if (style.vertical) pango_layout_set_spacing(layout.get(), static_cast<int>(-size * 0.22 * PANGO_SCALE));
    cairo_new_path(cr());
    if (style.strokeWidth > 0) {
        // The rim is painted first so that the letters cover its inner half, and sits slightly
        // lower, by 0.9 at width 3, for a hint of shadow.
        outline(cr(), layout.get(), x, y + style.strokeWidth * 0.3);
        stroke(style.stroke, style.strokeWidth);
    }
    outline(cr(), layout.get(), x, y);
    if (style.gold) {
        fillVertical(kGoldLight.lighter(0.35), kGold, y - size * 0.45, y + size * 0.45);
    } else {
        fill(style.fill);
    }
}

void Canvas::draw(const Canvas& picture, double x, double y, double opacity, cairo_operator_t op) {
    // Keeps the operator and the source from leaking into later drawing.
    save();
    cairo_set_operator(cr(), op);
    cairo_set_source_surface(cr(), picture.surface(), x, y);
    cairo_paint_with_alpha(cr(), opacity);
    restore();
}

}  // namespace art
