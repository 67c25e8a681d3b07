// Canvas: a picture to draw on. Vector drawing goes through cairo (`c.cr()`), the house style through the methods.
#pragma once

#include <cairo.h>

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace art {

struct Color {
    double r = 0, g = 0, b = 0, a = 1;

    Color alpha(double value) const { return {r, g, b, value}; }
    Color mix(const Color& other, double t) const {
        return {r + (other.r - r) * t, g + (other.g - g) * t, b + (other.b - b) * t, a + (other.a - a) * t};
    }
    Color lighter(double t) const { return mix({1, 1, 1, a}, t); }
    Color darker(double t) const { return mix({0, 0, 0, a}, t); }
};

constexpr Color rgb(uint32_t hex) {
    return {(hex >> 16 & 255) / 255.0, (hex >> 8 & 255) / 255.0, (hex & 255) / 255.0, 1};
}

// The palette. Everything the player sees is mixed from these.
inline constexpr Color kNight = rgb(0x0f1316), kLacquer = rgb(0x2a1713), kLacquerLight = rgb(0x5a2a20),
                       kInk = rgb(0x1b1a1d), kPaper = rgb(0xf1e4c6), kPaperDark = rgb(0xcdb48a), kGold = rgb(0xd9a441),
                       kGoldLight = rgb(0xffeeb0), kGoldDark = rgb(0x7a4a14), kJade = rgb(0x2f9e7c),
                       kJadeDark = rgb(0x0f4a40), kCinnabar = rgb(0xc93a25), kCinnabarDark = rgb(0x6d150f);

Color elementColor(int element);  // 1 to 5: metal, wood, water, fire, earth; others grey
Color qualityColor(int quality);  // 1 to 5: white, green, blue, purple, orange

// Small steady random numbers: the same seed gives the same picture on every machine.
class Random {
public:
    explicit Random(uint64_t seed) : _state(seed * 0x9e3779b97f4a7c15ull + 0x632be59bd9b4e019ull) {}
    explicit Random(const std::string& seed);
    uint32_t next();
    double unit() { return next() / 4294967296.0; }
    double range(double low, double high) { return low + (high - low) * unit(); }
    int below(int count) { return count > 0 ? static_cast<int>(next() % static_cast<uint32_t>(count)) : 0; }

private:
    uint64_t _state;
};

// Smooth noise in 0 to 1 with features of one unit; `octaves` adds finer grain.
double noise(double x, double y, uint32_t seed = 0, int octaves = 3);

struct TextStyle {
    double size = 24;
    Color fill = kPaper;
    Color stroke = kInk.alpha(0.9);
    double strokeWidth = 3;  // 0: none
    bool gold = false;       // gilded: a vertical sheen of gold in place of `fill`
    bool vertical = false;   // one character below the other
    double spacing = 0;      // added between characters
    double maxWidth = 0;     // above 0: set smaller until it fits
};

class Canvas {
public:
    Canvas(int width, int height);
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;
    Canvas(Canvas&&) = default;
    Canvas& operator=(Canvas&&) = default;

    int width() const { return _width; }
    int height() const { return _height; }
    cairo_t* cr() const { return _cr.get(); }
    cairo_surface_t* surface() const { return _surface.get(); }
    uint32_t* row(int y);  // premultiplied ARGB; call flush() before reading and touched() after writing
    void flush() { cairo_surface_flush(surface()); }
    void touched() { cairo_surface_mark_dirty(surface()); }

    // Paths. They begin a new path; fill or stroke it with the calls below.
    void rect(double x, double y, double w, double h, double radius = 0);
    void notched(double x, double y, double w, double h, double notch);  // corners cut inwards by small arcs
    void circle(double x, double y, double radius);
    void polygon(const std::vector<std::pair<double, double>>& points, bool close = true);
    void star(double x, double y, double outer, double inner, int points, double turn = 0);
    void cloud(double x, double y, double size);  // a lucky cloud with curled ends, `size` wide
    void flame(double x, double y, double size);  // stands on (x, y)
    void textPath(const std::string& text, double x, double y, double size, bool bold = true);  // middle at (x, y)

    // Paint. `keep` leaves the path for a further call.
    void fill(const Color& color, bool keep = false);
    void fillVertical(const Color& top, const Color& bottom, double y0, double y1, bool keep = false);
    void fillRadial(const Color& inner, const Color& outer, double x, double y, double radius, bool keep = false);
    void stroke(const Color& color, double width, bool keep = false);
    void goldStroke(double width, bool keep = false);  // a rim of metal: dark edge, sheen from the upper left
    void goldFill(bool keep = false);
    void clip() { cairo_clip(cr()); }
    void save() { cairo_save(cr()); }
    void restore() { cairo_restore(cr()); }

    void text(const std::string& text, double x, double y, const TextStyle& style);  // middle at (x, y)

    // Pictures as layers: draw `picture` at its place with an opacity and an operator (ADD for light).
    void draw(const Canvas& picture, double x = 0, double y = 0, double opacity = 1,
              cairo_operator_t op = CAIRO_OPERATOR_OVER);
    // Draws `paint` on a layer of this size, blurs it and puts it here: shadows, glows, mist.
    void blurred(double radius, const std::function<void(Canvas&)>& paint, double opacity = 1,
                 cairo_operator_t op = CAIRO_OPERATOR_OVER);
    // Draws `paint` on a layer and gives it the torn edge and the uneven ink of a brush on paper.
    void brushed(double roughness, uint32_t seed, const std::function<void(Canvas&)>& paint, double dryness = 0.3);
    // Ink that ran on wet paper: a soft cloud of `color` around (x, y), stronger where the noise is.
    void wash(const Color& color, double x, double y, double radiusX, double radiusY, uint32_t seed);

    // Whole-picture steps.
    void blur(double radius);
    void grain(double amount, uint32_t seed);         // soft mottling of paper and lacquer, cheap to compress
    void grey(double amount, double brightness = 1);  // 1: no colour left
    void multiply(const Color& color);                // tint
    void cover(const std::function<Color(double, double)>& colorAt, int step = 1);  // colour for each pixel

private:
    struct Closer {
        void operator()(cairo_t* cr) const { cairo_destroy(cr); }
        void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    };
    int _width, _height;
    std::unique_ptr<cairo_surface_t, Closer> _surface;
    std::unique_ptr<cairo_t, Closer> _cr;
};

}  // namespace art
