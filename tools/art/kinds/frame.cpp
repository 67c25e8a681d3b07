// Frames of cards and the small signs on them.
#include <algorithm>
#include <cmath>

#include "../lib/emblem.h"
#include "../lib/kind.h"
#include "../lib/style.h"

using namespace art;

namespace {

constexpr double kPi = 3.14159265358979323846;

// The whole card frame. Qualities differ in colour, in the number of gems at the foot and in their ornaments: plain,
// studs, clouds, wings, crown of flames.
void wholeFrame(Canvas& c, int quality, double w, double h) {
    const Color color = qualityColor(quality);
    const double rim = 5;
    const double l = 5, t = 6, r = w - 5, b = h - 6;
    c.rect(l, t, r - l, b - t, 9);
    // The ink is 8.5 wide and the metal over it 5, which leaves 1.75 of ink showing on either
    // side. The path must be kept here, because the metal is stroked along the same one.
    c.stroke(kInk, rim + 3.5, true);
    cairo_pattern_t* metal = cairo_pattern_create_linear(l, t, r, b);
    const Color stops[] = {color.lighter(0.6), color, color.darker(0.4), color.lighter(0.25), color.darker(0.5)};
    // Dividing by 4.0 spreads the five stops evenly at 0, 0.25, 0.5, 0.75 and 1.
    for (int i = 0; i < 5; ++i) cairo_pattern_add_color_stop_rgb(metal, i / 4.0, stops[i].r, stops[i].g, stops[i].b);
    cairo_set_source(c.cr(), metal);
    cairo_set_line_width(c.cr(), rim);
    cairo_stroke(c.cr());
    // The context holds a reference of its own to the pattern, so this only gives up ours.
    cairo_pattern_destroy(metal);
    c.rect(l + 4, t + 4, r - l - 8, b - t - 8, 6);
    c.stroke(quality >= 3 ? kGoldLight.alpha(0.9) : color.lighter(0.5).alpha(0.6), 1.2);
    for (const double x : {l, r}) {
        for (const double y : {t, b}) {
            // Both signs point from the corner towards the inside, so one set of offsets serves
            // all four corners. The exact comparison of doubles holds because x and y are plain
            // copies of the edges. Quality 1 passes through without an ornament.
            const double sx = x == l ? 1 : -1, sy = y == t ? 1 : -1;
            if (quality == 2) {
                c.circle(x + sx * 2.5, y + sy * 2.5, 4.5);
                c.fill(color.lighter(0.4), true);
                c.stroke(kInk, 1.4);
            } else if (quality >= 3) {
                const double reach = quality == 3 ? 17 : quality == 4 ? 22 : 26;
                c.polygon({{x - sx * 3, y - sy * 3},
                           {x + sx * reach, y - sy * 3},
                           {x + sx * reach * 0.55, y + sy * 4},
                           {x + sx * 4, y + sy * reach * 0.55},
                           {x - sx * 3, y + sy * reach}});
                c.fillRadial(color.lighter(0.65), color.darker(0.25), x, y, reach, true);
                c.stroke(kInk, 1.4);
            }
        }
    }
    if (quality == 5) {
        // The middle flame is the tallest and comes last, so that it lies over its two neighbours.
        for (const double dx : {-15.0, 15.0, 0.0}) {
            c.flame(w / 2 + dx, t + 7, dx == 0 ? 22 : 15);
            c.fillVertical(kGoldLight, color.darker(0.1), t - 12, t + 5, true);
            c.stroke(kInk, 1.3);
        }
    } else if (quality == 4) {
        for (const double sx : {-1.0, 1.0}) {
            c.polygon({{w / 2, t + 6}, {w / 2 + sx * 24, t - 5}, {w / 2 + sx * 15, t + 6}});
            c.fill(color.lighter(0.45), true);
            c.stroke(kInk, 1.2);
        }
    }
    // Gems stand 12 apart around the middle: quality 3 gives offsets of -12, 0 and 12, quality 4
    // gives -18, -6, 6 and 18.
    for (int i = 0; i < quality; ++i) gem(c, w / 2 + (i - (quality - 1) / 2.0) * 12, b - 1.5, 5.4, color.lighter(0.15));
}

// half=up or down: the two meet in the middle.
void drawCardFrame(Canvas& c, const Args& a) {
    const bool lower = a.text("half") == "down";
    // With a half given, the frame is laid out twice as high as the canvas, and the canvas shows
    // one part of it. On a canvas 200 high the frame measures 400, and "down" moves it up by 200
    // to show its lower part. Without a half the whole frame fits the canvas.
    const double h = a.text("half").empty() ? c.height() : c.height() * 2;
    if (lower) cairo_translate(c.cr(), 0, -c.height());
    wholeFrame(c, a.integer("quality", 1), c.width(), h);
}
const Kind cardFrame("card_frame", drawCardFrame);

void drawElement(Canvas& c, const Args& a) {
    elementSign(c, a.integer("element"), c.width() / 2.0, c.height() / 2.0, std::min(c.width(), c.height()) * 0.36);
}
const Kind element("element", drawElement);

// Guard, fighter, assassin, sorcerer, healer, counsellor: each a ground of its own under its emblem.
void drawClass(Canvas& c, const Args& a) {
    static constexpr struct {
        Color ground;
        const char* emblem;
        double size, degrees;
    } kClasses[] = {{rgb(0x2f6f9a), "shield", 1.3, 0}, {rgb(0xa8321f), "saber", 1.7, 40},
                    {rgb(0x45484f), "dagger", 1.6, 0}, {rgb(0x7445b0), "flame", 1.42, 0},
                    {rgb(0x2f8a4c), "gourd", 1.4, 0},  {rgb(0xb8862c), "featherfan", 1.46, 0}};
    const double x = c.width() / 2.0, y = c.height() / 2.0, r = std::min(x, y) - 2;
    // The job is an index into the table, so the order of its rows matters. Numbers outside 0 to 5
    // fall to the first or last row and never read past the table.
    const auto& job = kClasses[std::clamp(a.integer("job"), 0, 5)];
    c.circle(x, y, r);
    c.fillRadial(job.ground.lighter(0.2), job.ground.darker(0.5), x, y - r * 0.3, r * 1.5, true);
    c.goldStroke(std::max(1.5, r * 0.12));
    emblem(c, job.emblem, x, y, r * job.size, {kCinnabar, kPaper, kGold}, job.degrees);
}
const Kind classKind("class", drawClass);

// Round emblem of a formation: a disc of trigram bars around its character; 1 to 5 carry the element's outline.
void drawFormation(Canvas& c, const Args& a) {
    const int number = a.integer("number");
    const std::string state = a.text("state", "z");
    const double x = c.width() / 2.0, y = c.height() / 2.0, r = std::min(x, y) - 3;
    // From 6 up the remainder by 4 picks the colour: 6 takes the third, 7 the fourth, 8 the first
    // and 9 the second.
    const Color color = number <= 5
                            ? elementColor(number)
                            : std::array{rgb(0x55a6a0), rgb(0x8a6ad0), rgb(0xc05a8c), rgb(0xc9a24a)}[number % 4];
    c.circle(x, y, r);
    c.fillRadial(kLacquerLight, kLacquer.darker(0.4), x, y, r, true);
    c.goldStroke(r * 0.07 + 0.8);
    for (int i = 0; i < 8; ++i) {  // the eight trigrams; the formation's own glows
        c.save();
        cairo_translate(c.cr(), x, y);
        cairo_rotate(c.cr(), i * kPi / 4);
        // The remainder makes formation 8 light the bars at the top, where i is 0; formation 9
        // lights all of them.
        const bool own = i == number % 8 || number == 9;
        for (int line = 0; line < 3; ++line) {
            const double top = -r * (0.88 - line * 0.08), half = r * (0.2 - line * 0.02);
            const bool broken = i >> line & 1;
            for (const double side : {-1.0, 1.0}) {
                // Each line is drawn as two halves. With no gap they meet in the middle and look
                // like one bar.
                const double gap = broken ? r * 0.035 : 0;
                c.rect(side > 0 ? gap : -half, top, half - gap, r * 0.045);
                c.fill(own ? kGoldLight : kGold.alpha(0.5));
            }
        }
        c.restore();
    }
    if (number >= 1 && number <= 5) {
        elementShape(c, number, x, y, r * 0.47);
    } else {
        // From 6 up the formation's number shapes the star; numbers below 1 use 8 instead.
        c.star(x, y, r * 0.58, r * 0.46, number >= 6 ? number : 8);
    }
    c.fillRadial(color.lighter(0.25), color.darker(0.45), x, y, r * 0.7, true);
    c.goldStroke(std::max(1.2, r * 0.04));
    const std::string text = a.text("text", elementName(number));
    c.text(text, x, y + (number == 4 ? r * 0.1 : 0), {.size = r * 0.58, .fill = rgb(0xfff8e4), .strokeWidth = r * 0.1});
    if (state == "d") {
        c.circle(x, y, r);
        c.fill(kGoldLight.alpha(0.22));
        c.circle(x, y, r - 1);
        c.goldStroke(r * 0.11);
    }
    // Comes last, so that it takes in everything drawn before it.
    if (state == "s") c.grey(1, 0.5);
}
const Kind formation("formation", drawFormation);

void drawLock(Canvas& c, const Args& a) {
    const double w = c.width(), h = c.height(), s = std::min(w, h);
    const bool open = a.flag("open");
    c.save();
    cairo_translate(c.cr(), w / 2, h / 2);
    // From here on the lock is drawn in a box of 100 by 100 around the origin, whatever the size
    // of the canvas.
    cairo_scale(c.cr(), s / 100, s / 100);
    cairo_new_path(c.cr());
    cairo_move_to(c.cr(), -20, 0);
    cairo_line_to(c.cr(), -20, open ? -26 : -14);
    // In cairo, where y grows downwards, this arc runs over the top from left to right. Opening
    // the lock lifts it by 12 and leaves out the right leg, so that side ends at -26, clear of the
    // body whose top is at -7.
    cairo_arc(c.cr(), 0, open ? -26 : -14, 20, kPi, 2 * kPi);
    if (!open) cairo_line_to(c.cr(), 20, 0);
    c.stroke(kInk, 15, true);
    c.stroke(rgb(0xc9ced2), 9);
    // The body follows the shackle because it has to hide the lower ends of its legs.
    c.rect(-33, -7, 66, 48, 8);
    c.goldFill(true);
    c.stroke(kInk, 3);
    c.circle(0, 12, 7);
    c.fill(kInk);
    c.polygon({{-4, 12}, {4, 12}, {6, 30}, {-6, 30}});
    c.fill(kInk);
    c.restore();
    if (a.text("state") == "d") c.multiply(rgb(0xa09080));
}
const Kind lock("lock", drawLock);

}  // namespace
