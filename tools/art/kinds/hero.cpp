// Pictures of heroes: the standing figure, its head for icons, the big card.
#include "hero.h"

#include <algorithm>
#include <cmath>

#include "../lib/landscape.h"
#include "../lib/style.h"

using namespace art;
using namespace art::hero;

namespace {

// Puts the figure together from back to front, each part covering those before it. Hair at the
// back goes under the body, the head over the collar, and whatever is held comes last so that it
// passes in front of everything. A change in this order changes what hides what.
void figure(Canvas& c, const Look& look, double x, double feet, double unit) {
    const double wide = look.build == "giant" ? 1.14 : look.build == "child" || look.build == "girl" ? 0.92 : 1;
    const double headSize = look.child ? 1.14 : look.build == "giant" ? 0.94 : 1.04;
    Pen p(c, x, feet, unit, 1.15);
    drawRankBehind(p, look);
    drawBehind(p, look);
    // Heights grow more negative upwards, so adding 6 lowers a child's head from -69 to -63, to
    // meet a body that is squeezed to 0.9 of its height.
    const double headY = look.child ? kHeadHeight + 6 : kHeadHeight;
    p.at(0, headY, headSize, 0, [&] { drawHairBehind(p, look); });
    // The stretching is meant for the body and its rank ornaments alone. Restoring the context
    // before the head keeps the face and the held things in their true proportions.
    cairo_save(c.cr());
    cairo_scale(c.cr(), wide, look.child ? 0.9 : 1);
    drawBody(p, look);
    drawRank(p, look);
    cairo_restore(c.cr());
    p.at(0, headY, headSize, 0, [&] { drawHead(p, look); });
    drawInHand(p, look);
}

// An edge of ink around everything that `paint` draws, so that it stands out on any ground.
void edged(Canvas& c, double width, const std::function<void(Canvas&)>& paint) {
    // The picture is painted only once, on a layer of its own. A darkened copy of it makes the
    // edge, so `paint` must draw on the canvas it is given and not on the target.
    Canvas layer(c.width(), c.height()), edge(c.width(), c.height());
    paint(layer);
    layer.flush();
    edge.draw(layer);
    edge.grey(1, 0);
    // Twelve copies are shifted around a circle in steps of 0.5236, or 30 degrees. Together they
    // stick out by `width` on every side, and the picture itself then covers their middle.
    for (int i = 0; i < 12; ++i) c.draw(edge, width * std::cos(i * 0.5236), width * std::sin(i * 0.5236), 0.9);
    c.draw(layer);
}

void drawFigure(Canvas& c, const Args& a) {
    const Look look(a);
    // The smaller side holds 130 units. With the feet 54 below the middle, a figure of 100 has 19
    // units left above its hair and 11 below its feet on a square canvas.
    const double unit = std::min(c.width(), c.height()) / 130.0;
    edged(c, unit * 0.5, [&](Canvas& on) { figure(on, look, c.width() / 2.0, c.height() / 2.0 + 54 * unit, unit); });
}
const Kind figureKind("hero_figure", drawFigure);

std::string signOf(const Args& a) {  // the last character of the name
    const std::string name = a.text("name", "仙");
    size_t at = name.size();
    // Steps back over UTF-8 continuation bytes, whose top bits are 10, until it stands on the byte
    // that begins the character. For a last character of three bytes it skips two and stops at the
    // third. An empty name ends at 0 and gives an empty sign.
    while (at > 0 && (name[--at] & 0xc0) == 0x80) {
    }
    return a.text("sign", name.substr(at));
}

// The ground of element: its colour and its pattern, darker towards the rim.
void elementGround(Canvas& c, int element, uint32_t seed) {
    const double w = c.width(), h = c.height();
    const Color color = elementColor(element);
    c.rect(0, 0, w, h);
    c.fillRadial(color.lighter(0.42), color.darker(0.5), w * 0.45, h * 0.36, std::max(w, h) * 0.8);
    // The pattern depends on the seed alone, so the same seed scatters the shapes the same way
    // again.
    Random random(seed);
    const double unit = std::max(w, h);
    for (int i = 0; i < 7; ++i) {
        elementShape(c, element, random.range(0, w), random.range(0, h), unit * random.range(0.06, 0.16));
        c.stroke(color.lighter(0.7).alpha(0.28), unit * 0.008 + 0.5);
    }
}

void drawHeadIcon(Canvas& c, const Args& a) {
    const Look look(a);
    const double w = c.width(), h = c.height();
    elementGround(c, look.element, a.seed());
    c.textPath(signOf(a), w * 0.25, h * 0.26, h * 0.45);
    c.stroke(kInk.alpha(0.55), h * 0.05, true);
    c.fill(kPaper.alpha(0.95));
    const double unit = h / 66;
    // The feet lie 69 units below 0.64 of the height, which puts the middle of a grown-up's head
    // exactly at 0.64. Only 66 units fit into the picture, so most of the body falls below the
    // edge.
    edged(c, unit * 0.55, [&](Canvas& on) { figure(on, look, w * 0.57, h * 0.64 + 69 * unit, unit); });
    c.rect(0, 0, w, h);
    c.stroke(kInk.alpha(0.7), 3);
}
const Kind headIcon("hero_head", drawHeadIcon);

// A soul: the head in a flame of its element.
void drawSoul(Canvas& c, const Args& a) {
    const Look look(a);
    const double w = c.width(), h = c.height();
    const Color color = elementColor(look.element);
    c.rect(0, 0, w, h);
    c.fillRadial(rgb(0x4a4560), rgb(0x14111f), w / 2, h / 2, w * 0.75);
    c.flame(w / 2, h * 0.99, h * 1.02);
    c.fillVertical(color.lighter(0.6), color.darker(0.1), 0, h, true);
    c.stroke(kInk, 2.5);
    c.flame(w / 2, h * 0.97, h * 0.82);
    c.fill(color.lighter(0.75).alpha(0.6));
    const double unit = h / 92;
    // Head and hair are finished on a canvas of their own and then laid on as one, so the slight
    // transparency doesn't show the parts through each other.
    Canvas ghost(c.width(), c.height());
    edged(ghost, unit * 0.6, [&](Canvas& on) {
        // The origin is the middle of the head here and not the feet, because drawHead and
        // drawHairBehind draw around (0, 0).
        Pen p(on, w / 2, h * 0.66, unit * 1.12, 1.3);
        drawHairBehind(p, look);
        drawHead(p, look);
    });
    c.draw(ghost, 0, 0, 0.96);
    c.rect(0, 0, w, h);
    c.stroke(kInk.alpha(0.7), 3);
}
const Kind soul("hero_soul", drawSoul);

// The first column from the right in which anything is drawn.
int rightEnd(Canvas& c) {
    // Pending drawing has to reach the pixels before they are read directly.
    c.flush();
    int end = 0;
    // Each row is searched only to the right of the best column so far. The top byte of a pixel is
    // its opacity. The result counts columns, so it is one more than the last index used, and 0
    // for an empty canvas.
    for (int y = 0; y < c.height(); ++y)
        for (int x = c.width(); x > end; --x)
            if (c.row(y)[x - 1] >> 24) end = x;
    return end;
}

// Whoever speaks: seen from the knees up, standing on the lower edge, or "fading" towards it. The left edge lies where
// the window ends, so wide ones step back over it and keep clear of the text.
void drawSpeaker(Canvas& c, const Args& a) {
    const Look look(a);
    const double unit = c.height() / 108.0;
    // Twice the width leaves room for long weapons and wings, so that their real right end can be
    // measured before the figure is moved.
    Canvas wide(2 * c.width(), c.height());
    edged(wide, unit * 0.45, [&](Canvas& on) { figure(on, look, c.width() * 0.46, c.height() + 9 * unit, unit); });
    // Moves only to the left: on a canvas 100 wide, a figure ending at 120 is shifted by -22 and
    // ends at 98, while one ending at 80 stays where it is.
    c.draw(wide, std::min(0, c.width() - 2 - rightEnd(wide)), 0);
    if (!a.flag("fading")) return;
    cairo_pattern_t* mist = cairo_pattern_create_linear(0, c.height() * 0.8, 0, c.height() * 0.98);
    cairo_pattern_add_color_stop_rgba(mist, 0, 0, 0, 0, 1);
    cairo_pattern_add_color_stop_rgba(mist, 1, 0, 0, 0, 0);
    // This operator keeps what is already drawn and multiplies it by the opacity of the mist:
    // untouched down to 0.8 of the height, gone from 0.98. The usual operator must be set again
    // afterwards, or later drawing on this canvas would act as a mask too.
    cairo_set_operator(c.cr(), CAIRO_OPERATOR_DEST_IN);
    cairo_set_source(c.cr(), mist);
    cairo_paint(c.cr());
    cairo_set_operator(c.cr(), CAIRO_OPERATOR_OVER);
    cairo_pattern_destroy(mist);
}
const Kind speaker("hero_speaker", drawSpeaker);

// The big picture: a hanging scroll with the character, its landscape and the hero before them.
void drawCard(Canvas& c, const Args& a) {
    const Look look(a);
    const double w = c.width(), h = c.height(), rim = w * 0.025;
    const Color color = elementColor(look.element);
    const uint32_t seed = a.seed() % 1000;
    // Everything goes onto a separate canvas first, so that the rounded corners are cut once, at
    // the end.
    Canvas scroll(c.width(), c.height());
    scroll.rect(0, 0, w, h);
    scroll.fillVertical(rgb(0xf8ecd2), color.mix(kPaper, 0.45), 0, h);
    scroll.wash(color.lighter(0.12).alpha(0.95), w * 0.52, h * 0.36, w * 0.54, h * 0.34, seed);
    scroll.circle(w * 0.5, h * 0.33, w * 0.35);
    scroll.fill(kPaper.alpha(0.62));
    const Scenery land{.far = color.mix(kPaper, 0.45),
                       .near = color.darker(0.62),
                       .mist = kPaper.mix(color, 0.25),
                       .ranges = 3,
                       .top = 0.56,
                       .bottom = 0.84,
                       .steep = 1.2,
                       .pines = true,
                       .seed = seed};
    const std::string sign = signOf(a);
    scroll.brushed(
        w * 0.006, seed,
        [&](Canvas& ink) {
            ink.textPath(sign, w * 0.47, h * 0.26, w * 0.7);
            ink.fill(color.darker(0.68).alpha(0.86));
        },
        0.28);
    // The mountains come after the character and before the hero, so they rise in front of its
    // lower part and stay behind the figure.
    mountains(scroll, land);
    const double unit = w / 116;
    edged(scroll, unit * 0.5, [&](Canvas& on) { figure(on, look, w * 0.5, h * 0.93, unit); });
    // Lies around 0.95 of the height, just under the feet at 0.93, and is drawn after the figure
    // so that it veils them.
    mistBand(scroll, h * 0.95, h * 0.05, kPaper.alpha(0.9), seed + 3);
    // Name on a slip, signed with the element.
    const std::string name = a.text("title", a.text("name"));
    // Bytes that don't continue a UTF-8 character are counted, which gives characters and not
    // bytes. Three characters make the slip 0.5 + 3 * 0.86 = 3.08 times `slip` long.
    const double slip = w * 0.115, length = slip * (0.5 + 0.86 * std::count_if(name.begin(), name.end(), [](char b) {
                                                              return (b & 0xc0) != 0x80;
                                                          }));
    scroll.rect(w - slip * 1.62, h * 0.05, slip * 1.12, length, 4);
    scroll.fillVertical(kCinnabar, kCinnabarDark, h * 0.05, h * 0.05 + length, true);
    scroll.goldStroke(1.6);
    scroll.text(name, w - slip * 1.06, h * 0.05 + length / 2,
                {.size = slip * 0.8, .strokeWidth = 1.5, .gold = true, .vertical = true});
    elementSign(scroll, look.element, w * 0.115, h * 0.08, w * 0.058);
    c.rect(rim, rim, w - 2 * rim, h - 2 * rim, w * 0.035);
    c.save();
    cairo_clip_preserve(c.cr());
    c.draw(scroll);
    // The clip has to end before the gold line, which runs along the middle of this edge and would
    // lose its outer half.
    c.restore();
    c.rect(rim, rim, w - 2 * rim, h - 2 * rim, w * 0.035);
    c.goldStroke(rim * 1.1);
    // Only the two lower corners get an ornament, 2 at the right and 3 at the left; the upper ones
    // hold the name slip and the element's sign.
    for (int i = 2; i < 4; ++i) {
        const double in = rim * 2.1;
        cornerOrnament(c, i == 0 || i == 3 ? in : w - in, i < 2 ? in : h - in, w * 0.075, i);
    }
}
const Kind card("hero_card", drawCard);

}  // namespace
